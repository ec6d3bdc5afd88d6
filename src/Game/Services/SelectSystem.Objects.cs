/*
 * Answers a fresh selection of offer givers, fixed objects, restorable objects, portals and
 * decorations, each through its own query in Update. The handlers go through their conditions in
 * order and stop at the first that fails, so that the player hears one reason at a time. Windows
 * opened here don't depend on the selection, so offer givers, restorable objects and decorations
 * lose Select in the same call. OnFixedObject leaves it in place unless a quest refuses, because a
 * panel or bubble may need it.
 */
namespace VazuZududuv;

// Taps on what is neither a building nor in the way: things to restore, portals, decorations.
public static partial class SelectSystem
{
    static void OnOfferGiver(Entity entity, OfferGiver giver, ObjectTag tag)
    {
        // Without an offer for this id and tag, the tap just ends in deselection.
        if (PredefinedOffersSystem.GetOfferEntity(giver.OfferId, tag.Tag) is { IsNull: false } found)
        {
            if (found.Match(out Offer offer))
                PredefinedOffersSystem.SendDailyOfferShowAnalyticsEvent(offer, "click");
            SingletonWindowBehaviour.GetInstance<OffersDialog>().Open(found);
        }
        entity.Remove<Select>();
    }

    /// <summary>
    /// Update calls this after UpdateObstacles, so a price bubble opened by the same tap is already
    /// there and holds back the name.
    /// </summary>
    static void OnFixedObject(Entity entity, ID id, PrefabView view)
    {
        if (RefuseForQuest(entity))
        {
            view.PlaySelectAnimation();
            return;
        }
        PlaySelectSound(entity);
        // The name would rise through an obstacle's bubble, and a building site needs its one message to say what it waits for.
        if (!entity.Has<ObstacleBubble>() && !entity.Has<WaitBubble>() && !entity.Has<BuildStage>())
            FlyName(entity);

        // A cloud lifts as soon as a way leads to it.
        if (entity.Has<Fog>())
            FocusBlockedEntity(entity);
    }

    static void OnRestorable(Entity entity, PrefabView view, RestorableObjectBalance restorable, Level level)
    {
        if (entity.Has<ComingSoon>())
            ShowPopup(Strings.Get("common/coming_soon"));
        else if (!entity.Has<UpgradeCompletedGoal>())
            FlyName(entity);
        else if (!Field.IsReachable(entity))
        {
            PopUpNoPath();
            // This may select the obstacle in the way. The removal at the end concerns the
            // restorable object alone, so that selection isn't undone by it.
            FocusBlockedEntity(entity);
        }
        else if (level >= restorable.LevelsCount)
        {
            // Fully restored: the goal goes as soon as no quest holds it back. Until then
            // RefuseForQuest names the reason.
            if (Game.IsMegaCheat || !RefuseForQuest(entity))
                entity.Remove<UpgradeCompletedGoal>();
        }
        else if (Game.IsMegaCheat || !RefuseRestoring(entity, restorable.Levels[level.LevelIndex]))
        {
            // A free object rises a level at once, without the window.
            if (restorable.FreeToRestore)
                UpgradeWindow.LevelUp(entity);
            else
                UpgradeWindow.Open(entity);
            SelectionAnimation(view.Object);
        }
        entity.Remove<Select>();
    }

    /// <summary>
    /// The order matters, as each check speaks when it refuses: player level, then the object's own
    /// quest, then the step's quest.
    /// </summary>
    static bool RefuseRestoring(Entity entity, FieldObjectLevel step)
    {
        if (RefuseForLevel(step) || RefuseForQuest(entity))
            return true;
        // Being started is enough for the step's quest, while RefuseForQuest wants the object's
        // quest completed.
        if (Game.Quests.IsQuestStartedOrComplated(step.RequiredQuest))
            return false;
        ShowQuestRequirement(entity, step.RequiredQuest);
        return true;
    }

    static void OnPortal(Entity entity)
    {
        if (!Field.IsReachable(entity))
            PopUpNoPath();
        else if (RefuseForQuest(entity) || !IsPortalActive(entity))
            return;
        else if (Game.CurrentWorldType == WorldType.Island)
            TakeDialog<PortalDialog>().Open(Game.CurrentWorld);
        else
        {
            EveningCall.Ring();
            TakeDialog<MapWindow>().Open();
        }
    }

    /// <summary>
    /// An ActionObject is enough by itself. Otherwise the portal must be fully restored: with 3
    /// levels, level 2 is still inactive and level 3 is active.
    /// </summary>
    static bool IsPortalActive(Entity entity) =>
        entity.Has<ActionObject>() || entity.Match(out Level level, out RestorableObjectBalance restorable) && level >= restorable.LevelsCount;

    static void OnDecor(Entity entity, PrefabView view, DecorBalance decor)
    {
        SelectionAnimation(view.Object);
        FlyName(entity);
        // Nothing below needs the selection: UpgradeWindow gets the entity itself.
        entity.Remove<Select>();
        // Only on an island does a decoration need a way to it; in other worlds it can be upgraded
        // without one.
        if (Game.CurrentWorldType == WorldType.Island && !Field.IsReachable(entity))
        {
            PopUpNoPath();
            FocusBlockedEntity(entity);
        }
        else if (!entity.Match(out Level level))
            return;
        else if (level >= decor.Levels.Count)
            entity.Remove<UpgradeCompletedGoal>();
        else if (Game.IsMegaCheat || !RefuseForLevel(decor.Levels[level.LevelIndex], NextUpgradeKey))
            UpgradeWindow.Open(entity);
    }
}
