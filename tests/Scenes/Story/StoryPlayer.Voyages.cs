namespace TestScenes;

// Where a regular sails without being told to.
public sealed partial class StoryPlayer
{
    const string DailyIsland = "crumb";

    /// <summary>The islands that he has left in this sitting with energy to spare.</summary>
    readonly HashSet<string> _visited = [];

    /// <summary>The goods for which a hint has sent him home.</summary>
    readonly HashSet<Guid> _fromHome = [];

    /// <summary>The day on which he last went to the daily island.</summary>
    int _lastOuting;

    static string? StoryIsland => Game.IslandsController.activeStoryIsland.Name;

    static bool HasIslandStory =>
        !string.IsNullOrEmpty(StoryIsland) && Game.Quests.GetCompleteQuestsCount(StoryIsland) < Game.Quests.GetQuestsCountByWorldName(StoryIsland);

    /// <summary>What the island's quests want from home.</summary>
    List<Need> Cargo => [.. WishesOn(StoryIsland).Where(need => _fromHome.Contains(need.Resource))];

    IEnumerable<Need> WishesOn(string? island) => _wishes.Where(wish => wish.Key != LevelMatter && States.QuestOf(wish.Key).WorldName == island).SelectMany(wish => wish.Value);

    bool IsIslandCalling => HasIslandStory && !_visited.Contains(StoryIsland!) && Cargo.TrueForAll(need => need.IsMet);

    bool Roam()
    {
        if (!IsAtHome)
            return (!HasIslandStory || Game.CurrentWorld.Name != StoryIsland) && SpendSpareEnergy() || !IsAllQuiet() || GoHome();
        if (IsBoatCalling)
            return Voyage(States.FirstEvent);
        if (IsIslandCalling)
            return (Energy >= Rested || Cargo.Count > 0) && Voyage(StoryIsland!);

        // An outing is for what Kettle doesn't have.
        if (Energy < Rested || !_mayClear || _missing.All(good => !Describe(good).OccupyStorage && Describe(good).ResourceLocation is not ("" or Game.HomeIslandName)) && All<ObstacleBalance>().Exists(CanBeCleared))
            return false;
        if (_lastOuting < Day && Game.IslandsController.TryGetIsland(DailyIsland, out var daily) && daily.Meta!.State == IslandState.Active)
        {
            _lastOuting = Day;
            return Voyage(DailyIsland);
        }
        return !All<ObstacleBalance>().Exists(CanBeCleared) && StoryIsland != null && !_visited.Contains(StoryIsland) && Voyage(StoryIsland);
    }

    bool GoHome()
    {
        if (_waitingForEnergy.Count == 0 && (Cargo.TrueForAll(need => need.IsMet) || !HasIslandStory))
            _visited.Add(Game.CurrentWorld.Name);
        _waitingForEnergy.Clear();
        return Voyage(Game.HomeIslandName);
    }

    bool Voyage(string island)
    {
        Diary.Note($"sails to {island}");
        _player.SailTo(island);
        return true;
    }
}
