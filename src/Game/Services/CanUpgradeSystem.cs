using System.Numerics;

namespace VazuZududuv;

/// <summary>Marks the objects whose next level the player can pay for. The view goes to an object at most once, and only when he rests.</summary>
public static class CanUpgradeSystem
{
    const float CameraSeconds = 0.5f;

    /// <summary>So long after his hand's last move, the heroes' last work and the last hint the player counts as done with what he was doing.</summary>
    const float RestSeconds = 3;

    /// <summary>Whoever only thinks for a moment goes on where he looks. The view leaves only when he seems not to know what to do next.</summary>
    const float JourneyRestSeconds = 15;

    /// <summary>Its hint waits until the player has time for it. Of several that got ready meanwhile it is the last; the mark is enough for the others.</summary>
    static Entity _entityForHint;

    static float _workedAt;

    public static void Forget() => (_entityForHint, _workedAt) = (Entity.Null, 0);

    static WindowBehaviour.Manager Windows => Game.Gui!.WindowManager;

    /// <summary>A hint would close the window, put down what the player is carrying, or swing the field away from under his next click.</summary>
    static bool IsPlayerBusy =>
        Windows.HasAnyWindow() || Windows.HasAnyWindowInQueue() || Game.FieldView!.IsPlacing || Game.Tutorial?.IsTutorialActive() == true
        || !PlayerRest.Lasts(RestSeconds) || Time.Now - _workedAt < RestSeconds;

    static bool HasTimeFor(Entity entity) => !IsPlayerBusy && (Hint.IsWellInView(entity) || PlayerRest.Lasts(JourneyRestSeconds));

    public static void Update()
    {
        if (Game.Gui == null || Game.FieldView == null)
            return;
        if (Game.FieldView.HeroesActions.IsAnyHeroBusy() || Hint.IsAnyStanding || Game.CurrentWorld.Group<Select, ObstacleBubble>().HasEntities())
            _workedAt = Time.Now;
        // The pool has taken these marks back with their objects' views.
        Game.CurrentWorld.Group<CanUpgradeView, Without<PrefabView>>().ForeachDeprecated(static entity => entity.Remove<CanUpgradeView>());
        if (Game.HomeWorld.Group<WithAny<Resource.Added, Resource.Removed, Resource.Changed, RestorableObjectView.Added>, Without<Upgrading, BuildSession>>().HasEntities())
            UpdateMarks();

        Game.CurrentWorld.Group<WithAny<Upgrading, BuildSession, Without<UpgradeCompletedGoal>>>().ForeachDeprecated<CanUpgradeView>(HideMark);

        if (!_entityForHint.IsNull && HasTimeFor(_entityForHint))
        {
            // A window may have spent what it needed, or led to another island.
            if (_entityForHint.Has<CanUpgradeView>() && _entityForHint.WorldIndex == Game.CurrentWorld.Singleton.WorldIndex)
                ShowReadyForUpgradeHint(_entityForHint);
            _entityForHint = Entity.Null;
        }
    }

    static void UpdateMarks()
    {
        var isHintShown = false;
        foreach (var (entity, _) in Game.CurrentWorld.Group<UpgradeCompletedGoal>().Enumerate<Level>())
            if (!IsCanUpgrade(entity))
            {
                if (entity.Match(out CanUpgradeView mark))
                    HideMark(entity, mark);
            }
            else if (TryShowMark(entity) && !entity.Has<ShowedHint>() && !Windows.TryGet<UpgradeWindow>(out _))
            {
                if (!HasTimeFor(entity))
                    _entityForHint = entity;
                else if (!isHintShown)
                {
                    isHintShown = true;
                    ShowReadyForUpgradeHint(entity);
                }
            }
    }

    static bool TryShowMark(Entity entity)
    {
        if (entity.Has<CanUpgradeView>() || !entity.Match(out PrefabView view, out Size size) || !Game.FieldView!.IsReachable(entity))
            return false;
        var mark = Pool.GetInstance(Game.Settings.Assets.CanUpgradeView!, view.Object);
        mark.Object.Position = view.Object.Position + new Vector3(Game.FieldView.MiddleOf(size), 0);
        mark.Show(entity);
        entity.Add(mark);
        return true;
    }

    public static void HideMark(Entity entity, CanUpgradeView mark)
    {
        entity.Remove<CanUpgradeView>();
        mark.Hide();
    }

    // ---- rules

    /// <summary>Neither a quest nor the player's level stands in the way of the next step, and it is the player who takes it.</summary>
    public static bool CanUpgradeWithoutResources(Entity entity) =>
        !Game.Quests.IsLocked(entity) && !entity.Has<NotInteract>()
        && entity.Match(out Level level) && FieldObjectLevel.GetLevelsFromEntity(entity) is { } levels && level.LevelIndex < levels.Count
        && Game.PlayerProfile.GetPlayerLevel() >= levels[level.LevelIndex].NeedLevelForUpgrade
        && Game.Quests.IsQuestStartedOrComplated(levels[level.LevelIndex].RequiredQuest);

    /// <summary>The next step could begin now.</summary>
    public static bool IsCanUpgrade(Entity entity) =>
        CanUpgradeWithoutResources(entity)
        && (!entity.Match(out UpgradeCompletedGoal paid) || UpgradeWindow.TryGetStep(entity, out var step) && IsResourcesCollected(step.NeedResources, paid));

    /// <summary>The player holds whatever he hasn't handed over yet.</summary>
    public static bool IsResourcesCollected(ItemsSet resources, UpgradeCompletedGoal goals)
    {
        var index = 0;
        foreach (var (_, goal) in resources)
            if (!goals.Indexes.Contains(index++) && !Resource.Has(goal))
                return false;
        return true;
    }

    // ---- the hint

    public static bool IsShowHint(Entity entity) => IsCanUpgrade(entity) && Game.FieldView!.IsReachable(entity);

    public static void ShowReadyForUpgradeHint(Entity entity)
    {
        entity.Set(new ShowedHint());
        if (entity.Has<RestorableObjectBalance>())
            ShowRestorableHint(entity);
        else
            ShowHint(entity);
    }

    public static void ShowRestorableHint(Entity entity)
    {
        if (!entity.Match(out Settings settings, out RestorableObjectBalance restorable))
            return;
        Hint.BringIntoView(entity, CameraSeconds);
        if (restorable.IsShowArrow)
            AddHint(entity, settings);
    }

    public static void ShowHint(Entity entity)
    {
        if (!entity.Match(out Settings settings) || !entity.Has<Position>())
            return;
        Hint.BringIntoView(entity, CameraSeconds);
        AddHint(entity, settings);
    }

    public static void AddHint(Entity entity, Settings settings)
    {
        var hint = entity.Match(out ObjectTag tag) && !string.IsNullOrEmpty(tag.Tag) ? new FieldObjectHint(tag.Tag, IsShowHint) : new FieldObjectHint(settings.Value, IsShowHint);
        hint.IsUnasked = true;
        Game.Gui!.Hints.Add(hint);
    }
}
