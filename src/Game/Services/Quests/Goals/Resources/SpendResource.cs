/*
 * Adds up the SpendEvent counts of one resource, but only those handled while the player is in a
 * place that _worldType allows. The same check decides whether the hint points at an obstacle here
 * or at the map button. _worldType also picks the description and, for energy, the icon.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for an amount to be spent on a certain kind of island.</summary>
public class SpendResource(Guid resource, int count, SpendResource.Type worldType) : ResourceGoal<SpendEvent>(resource, count)
{
    /// <summary>
    /// Hides the inherited Type property within this class; read through a Goal, that property
    /// still gives GoalType.Empty.
    /// </summary>
    public new enum Type { Home, Island, Story, Event, Any }

    [Field] Type _worldType = worldType;

    public SpendResource() : this(Guid.Empty, 1, Type.Home) { }

    public override string? Description => _worldType switch
    {
        Type.Story => Strings.Get("quest_goals/spend_story"),
        Type.Event => Strings.Get("quest_goals/spend_event"),
        Type.Any => Strings.Get("quest_goals/spend_any"),
        _ => null,
    };

    static bool IsOnIsland => Game.CurrentWorldType == WorldType.Island;
    static string StoryIsland => Game.IslandsController.activeStoryIsland.Name;
    static string EventIsland => Game.IslandsController.activeEventIsland.Name;

    /// <summary>
    /// Story and Event compare with the island that is active at the moment of asking, so the
    /// accepted place moves when the active island changes.
    /// </summary>
    bool IsCorrectWorldType => _worldType switch
    {
        Type.Home => IsAtHome,
        Type.Island => IsOnIsland,
        Type.Story => IsOnIsland && Game.CurrentWorld.Name == StoryIsland,
        Type.Event => IsOnIsland && Game.CurrentWorld.Name == EventIsland,
        Type.Any => true,
        _ => false,
    };

    protected override int CheckEvent(Entity eventEntity, SpendEvent e) => e.Settings == _resource && IsCorrectWorldType ? e.Count : 0;

    public override void SetIcon(EntityImage icon)
    {
        if (_resource == Game.Settings.Resources.Energy && EnergyIcon is { } sprite)
            icon.Init(sprite);
        else
            base.SetIcon(icon);
    }

    Sprite? EnergyIcon => _worldType switch
    {
        Type.Home => Icons.DailyQuestBaseIcon,
        Type.Island => Icons.DailyQuestIslandIcon,
        Type.Story => Icons.EnergyStoryGoal,
        Type.Event => Icons.EnergyEventGoal,
        Type.Any => Icons.EnergyAnyGoal,
        _ => null,
    };

    public override void ShowHints()
    {
        // In the wrong place the map button gets a target: the event island for Event, the home
        // island for Home when asked on an island, otherwise the story island. An Island goal
        // asked at home thus leads to the story island.
        if (IsCorrectWorldType)
            ShowFieldObjectHint(CostsResource);
        else
            ShowMapButtonHint(_worldType == Type.Event ? EventIsland : _worldType != Type.Story && IsOnIsland ? Game.HomeIslandName : StoryIsland);
    }

    bool CostsResource(Entity entity) =>
        entity.Match(out ObstacleBalance obstacle) && obstacle.NeedResources?.Values.Any(cost => cost.Guid == _resource) == true;
}
