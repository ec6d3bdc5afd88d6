/*
 * Answers a tap on a building with a panel, a bubble or a message. Update calls OnBuilding for a
 * selected building that has no BaseFieldGui yet, so a pass has to end with a panel attached or
 * Select removed, or the same answer would come again on the next update. RefuseBuilding goes
 * first, then a growing garden gets its bubble, then ChoosePanel decides. ShowPanel attaches the
 * panel, and ClosePanel takes it off once Select is gone. Building stages that can't begin yet are
 * explained by OnBuildStage.
 */
namespace VazuZududuv;

// A tap on a building opens its panel, or says why there is none.
public static partial class SelectSystem
{
    static void OnBuilding(Entity entity)
    {
        if (RefuseBuilding(entity))
            return;
        // A running Timer on a finished garden means a crop is growing. Without it the garden goes
        // on to ChoosePanel and gets its GardenFieldGui.
        if (entity.Has<GardenFieldSettings>() && entity.Has<Timer>() && !entity.Has<BuildStage>())
        {
            OnGrowingGarden(entity);
            return;
        }

        if (ChoosePanel(entity) is { } panel)
            ShowPanel(entity, panel);
        else
        {
            // Without this the building would still match in Update, and TellLevel would repeat
            // its message.
            entity.Remove<Select>();
            TellLevel(entity);
        }
        if (entity.Match(out PrefabView view))
            SelectionAnimation(view.Object);
    }

    /// <summary>
    /// True means the tap is dealt with and Select is gone. Under fog that happens without a word.
    /// </summary>
    static bool RefuseBuilding(Entity entity)
    {
        if (entity.Has<ComingSoon>())
            ShowPopup(Strings.Get("common/coming_soon"));
        else if (!Field.IsUnderFog(entity))
        {
            // With a way to the building, only an uncompleted quest can still refuse it, and
            // RefuseForQuest then removes Select itself.
            if (Field.IsReachable(entity))
                return RefuseForQuest(entity);
            FlyNoPath(entity);
        }
        entity.Remove<Select>();
        return true;
    }

    /// <summary>Null also for the merchants' buildings, whose dialogs don't belong to the building.</summary>
    static IFieldGui? ChoosePanel(Entity entity)
    {
        // The count check guards the index: with 3 build levels, index 2 is the last that can give
        // a panel and 3 gives null. TellLevel keeps silent about stages.
        if (entity.Has<BuildStage>() && entity.Match(out Level stage, out BuildingBalance site))
            return stage.LevelIndex < site.BuildLevelsCount && CanBegin(site.BuildLevels![stage.LevelIndex]) ? UpgradeWindow.FieldGui : null;
        if (entity.Has<QueueSettings>())
            return TakeDialog<ProductionWindow>();
        // While the haste bubble hangs there, null leads to TellLevel, which is silent for it too.
        if (entity.Has<PandoraBoxBalance>())
            return entity.Has<HasteBubble>() ? null : TakeDialog<PandoraBoxWindow>();
        if (entity.Has<Match3Building>())
            return TakeDialog<FriendsDialog>();
        if (entity.Has<LibraryBuilding>())
            return TakeDialog<LibraryDialog>();
        if (entity.Has<GardenFieldSettings>())
            return TakeDialog<GardenFieldGui>();
        if (entity.Has<AltarSettings>())
            return TakeDialog<AltarDialog>();

        // Merchants' dialogs are shown right here and null is returned, so the caller drops the
        // selection and TellLevel flies the building's name, trading or not.
        var merchants = Game.MerchantSystem;
        if (entity.Has<TiaHouse>())
        {
            if (IsTrading(merchants.MerchantTia))
                TakeDialog<MerchantTiaDialog>().Show(merchants.MerchantTia);
        }
        else if (entity.Has<Port>())
        {
            if (IsTrading(merchants.MerchantShip))
                TakeDialog<MerchantDialog>().Show(merchants.MerchantShip);
        }
        else if ((entity.Has<UpgradeCompletedGoal>() || entity.Has<GenerateEnergyBalance>() && entity.Has<Timer>())
                 && entity.Match(out Level level, out BuildingBalance building))
        {
            // Removing the goal at the top level lets TellLevel go on to its maximum level popup.
            // When RefuseForLevel has spoken instead, a goal that is still there keeps TellLevel
            // from adding a second message.
            if (level >= building.Levels.Count)
                entity.Remove<UpgradeCompletedGoal>();
            else if (!RefuseForLevel(building.Levels[level.LevelIndex], NextUpgradeKey))
                return UpgradeWindow.FieldGui;
        }
        return null;
    }

    /// <summary>
    /// Tests without telling the player anything. The quest needs only to be started, not
    /// completed.
    /// </summary>
    static bool CanBegin(FieldObjectLevel step) =>
        Game.PlayerProfile.GetPlayerLevel() >= step.NeedLevelForUpgrade && Game.Quests.IsQuestStartedOrComplated(step.RequiredQuest);

    static bool IsTrading(Entity merchant) => Game.CurrentWorldType == WorldType.Home && MerchantSystem.IsTrading(merchant);

    static T TakeDialog<T>() where T : WindowBehaviour => SingletonWindowBehaviour.GetInstance<T>();

    /// <summary>The panel stays for as long as the object is selected.</summary>
    public static void ShowPanel(Entity entity, IFieldGui gui)
    {
        var panel = new BaseFieldGui(gui);
        panel.Show(entity);
        // The attached panel takes the building out of the query for OnBuilding, so it is opened
        // once per selection.
        entity.Add(panel);
    }

    /// <summary>
    /// Runs when Select is gone but the panel is still attached. Removing the component lets the
    /// next tap open a panel again.
    /// </summary>
    static void ClosePanel(Entity entity, BaseFieldGui panel)
    {
        panel.Hide();
        entity.Remove<BaseFieldGui>();
    }

    /// <summary>For a building that has nothing to open.</summary>
    static void TellLevel(Entity entity)
    {
        // A stage gets its message from OnBuildStage, and a haste bubble already shows the player
        // something.
        if (entity.Has<BuildStage>() || entity.Has<HasteBubble>())
            return;
        if (entity.Has<TiaHouse>() || entity.Has<Port>())
            FlyName(entity);
        else if (entity.Has<UpgradeCompletedGoal>())
            return;
        else if (entity.Match(out Level level, out BuildingBalance building) && level < building.Levels.Count)
            FlyName(entity);
        else
            ShowPopup($"{(entity.Has<ID>() ? Strings.Name(entity) : "")}: {Strings.Get("common/maximumlevel")}");
    }

    /// <summary>One tap shows how long the crop still takes, the next one puts that away.</summary>
    static void OnGrowingGarden(Entity entity)
    {
        // Has to go at once: a garden left selected would come back on the next update and have
        // its bubble toggled again.
        entity.Remove<Select>();
        // A bubble that is already on its way out counts as gone, so a tap during that time shows
        // a new one.
        if (entity.Match(out HasteBubble shown) && !shown.IsHiding)
        {
            shown.Hide();
            return;
        }
        var bubble = HasteBubble.ShowOver(entity);
        if (entity.Match(out GardenFieldSession crop))
            bubble.SetName(Strings.Resources.Name(crop.Resource));
    }

    /// <summary>Its bubble says all there is to say. Left selected, it would open its panel by itself once the work is done.</summary>
    static void OnBuildingSite(Entity entity, PrefabView view)
    {
        SelectionAnimation(view.Object);
        entity.Remove<Select>();
    }

    /// <summary>Says what a stage still waits for.</summary>
    static void OnBuildStage(Entity entity, Level stage, BuildingBalance building)
    {
        // The silent checks stand before RefuseForQuest, which speaks to the player. The count
        // check also guards the index below.
        if (Field.IsUnderFog(entity) || stage.LevelIndex >= building.BuildLevelsCount || RefuseForQuest(entity))
            return;
        var step = building.BuildLevels![stage.LevelIndex];
        if (RefuseForLevel(step))
            return;
        // The cheat skips the step's quest but not the player level checked above.
        if (!Game.IsMegaCheat && !Game.Quests.IsQuestStartedOrComplated(step.RequiredQuest))
            ShowQuestRequirement(entity, step.RequiredQuest);
        else if (Field.IsReachable(entity) && !entity.Has<ComingSoon>())
            ShowPanel(entity, UpgradeWindow.FieldGui);
    }

    /// <summary>Tells when a source of energy gives again, if it will.</summary>
    public static void ShowRest(Entity entity)
    {
        // Besides the query in Update, this guard keeps a second bubble off an object that already
        // has one.
        if (!entity.Has<Timer>() || entity.Has<GenerateCooldownBubble>())
            return;
        var bubble = Pool.GetInstance(Game.Gui!.GenerateCooldownBubble, Field.Gui!.Container);
        entity.Add(bubble);
        bubble.Show(entity);
    }
}
