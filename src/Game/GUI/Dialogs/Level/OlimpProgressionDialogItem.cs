/*
 * Shows one required building or restorable object as a row, and leads the player to it on a
 * click. Init clears the row, stores the requirement, fills in picture, name and costs, and then
 * sets the complete or the active look. The costs come from the object as it stands in the home
 * world, not from the requirement itself. A click leads to the home island if the player is
 * elsewhere, and otherwise to the object.
 */
namespace VazuZududuv;

/// <summary>One building that the level asks for, with what its next step still costs.</summary>
public class OlimpProgressionDialogItem : Behaviour, IGuiBehaviour
{
    [Field] StateLook _card = null!;
    [Field] EntityImage entityImage = null!;
    [Field] Label nameText = null!;
    [Field] Button button = null!;
    [Field] SceneObject magnifierIcon = null!;
    [Field] SceneObject doneIcon = null!;

    /// <summary>Costs beyond these are left out.</summary>
    [Field] OlimpProgressionDialogItemResource[] resourceList = [];

    /// <summary>
    /// Taken at Init; GetItemsSet uses it to pick the step of a restorable object.
    /// </summary>
    int _playerLevel;

    public OlimpProgressionItemInfo OlimpProgressionItemInfo { get; private set; } = null!;

    /// <summary>
    /// The entity that the requirement names. The object placed in the world is a different one,
    /// looked up through GetHomeWorldEntity.
    /// </summary>
    Entity Kind => OlimpProgressionItemInfo.Entity;

    public SceneObject GetTargetForHint() => magnifierIcon;

    protected override void OnCreated() => button.Init(OnFindButtonClick, addDefaultSound: true);

    public void Init(OlimpProgressionItemInfo info)
    {
        // SetUp only turns on the slots it has costs for, so slots and icons from an earlier
        // filling must be off before it.
        ResetState();
        (OlimpProgressionItemInfo, _playerLevel) = (info, Game.PlayerProfile.GetPlayerLevel());
        SetUp();
        if (info.IsComplete)
            EnableCompleteState();
        else
            EnableActiveState();
    }

    public void ResetState()
    {
        magnifierIcon.Active = doneIcon.Active = false;
        foreach (var slot in resourceList)
            slot.ResetResource();
    }

    public void SetUp()
    {
        var info = OlimpProgressionItemInfo;
        var isUpgrade = info.OlimpProgressionGoal == OlimpProgressionGoal.UpgradeLevel && Kind.Has<BuildingBalance>();
        // An upgrade is pictured at the level to be reached, anything else at level 1.
        entityImage.Init(Kind, isUpgrade ? info.TargetLevel : 1);
        nameText.Text = isUpgrade ? GetUpgradeName(info.TargetLevel) : Strings.Name(Kind);
        // A complete row shows no costs. With five costs and three slots, the first three are
        // shown. The index goes along because the slot looks it up among the costs already paid
        // for the building.
        if (!info.IsComplete && GetItemsSet() is { } costs)
            foreach (var (index, cost) in costs.Values.Take(resourceList.Length).Index())
                resourceList[index].Initialize(Kind, cost, index);
    }

    /// <summary>The costs are those of the next step, so a building that is further away says where it stands.</summary>
    string GetUpgradeName(int target)
    {
        var built = Game.Olimp.GetHomeWorldEntity(Kind);
        // For target 5, a building at level 3 gets the longer text, since 3 < 4. At level 4 the
        // next step is the target, and the plain text is enough. A building still in its build
        // stage, or without a level, gets the plain text too.
        return built.Match(out Level level) && !built.Has<BuildStage>() && level.Value < target - 1
            ? Strings.Get("gui/progression/several_steps", ("name", Strings.Name(Kind)), ("level", Strings.Number(target)), ("present", Strings.Number(level.Value)))
            : Strings.Windows.Upgrade.BuildingLevel(Strings.Name(Kind), Strings.Number(target));
    }

    public void EnableCompleteState() => (_card.State, doneIcon.Active, button.Interactable) = (LookState.Done, true, false);

    public void EnableActiveState() => (_card.State, magnifierIcon.Active, button.Interactable) = (LookState.Open, true, true);

    /// <summary>What the object's next step costs; null while the building hasn't been placed.</summary>
    public ItemsSet? GetItemsSet()
    {
        var built = Game.Olimp.GetHomeWorldEntity(Kind);
        // A placed building takes the entry at its level index, and gets null past the end of the
        // list. Failing that, a restorable object takes its first step whose requirement equals
        // the player's level exactly. No match means no costs are shown.
        var step = built.Match(out BuildingBalance _, out Level level) ? FieldObjectLevel.GetLevelsFromEntity(built)?.ElementAtOrDefault(level.LevelIndex)
            : Kind.Match(out RestorableObjectBalance restorable) ? restorable.Levels.FirstOrDefault(step => step.RequirementForLevelUp == _playerLevel)
            : null;
        return step?.NeedResources;
    }

    public void OnFindButtonClick()
    {
        // An entity without Settings has nothing that a hint could point at.
        if (OlimpProgressionItemInfo.IsComplete || !Kind.Match(out Settings settings))
            return;
        // Hints on the field only serve at home, so elsewhere the chart comes first. At home a
        // building gets its own hint, while a restorable object is led to only when the goal is an
        // upgrade.
        if (Game.CurrentWorldType != WorldType.Home)
            HintsHelper.PointAtChart(Game.HomeIslandName, null);
        else if (!Kind.Has<RestorableObjectBalance>())
            Game.Gui!.Hints.Add(new Hints.Building(settings.Value, OlimpProgressionItemInfo.TargetLevel));
        else if (OlimpProgressionItemInfo.OlimpProgressionGoal == OlimpProgressionGoal.UpgradeLevel)
            LeadToRestorable(settings, GetHomeWorldEntityBySettings(settings));
    }

    /// <summary>The object of that kind at home: the last of several, the null entity when there is none.</summary>
    public static Entity GetHomeWorldEntityBySettings(Settings settings) => Game.Settings.TryGet(settings, out Entity kind) ? Game.Olimp.GetHomeWorldEntity(kind) : Entity.Null;

    /// <summary>Its window opens when the camera has arrived, if work on it can begin.</summary>
    static void LeadToRestorable(Settings settings, Entity restorable)
    {
        Game.Gui!.Hints.Add(new FieldObjectHint(settings.Value, null));
        // The null test must come first, as there may be no such object at home. The hint above is
        // added either way.
        if (!restorable.IsNull && Game.FieldView!.IsReachable(restorable))
            Game.CallAfterSeconds(0.5f, () =>
            {
                // Tested after the wait, not before it, because a timer or a quest lock may have
                // changed in that half second.
                if (!restorable.Has<Timer>() && !Game.Quests.IsLocked(restorable))
                    UpgradeWindow.Open(restorable);
            });
    }
}
