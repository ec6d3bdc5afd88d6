namespace TestScenes;

/// <summary>What the story's player has done and reached, by the minutes that he has played.</summary>
public sealed class Diary
{
    const int PagesTold = 40;

    readonly List<string> _pages = [];
    int _questsDone;

    public TimeSpan Played { get; private set; }

    /// <summary>When each level ("level 5") and each quest (its id) was first reached.</summary>
    public Dictionary<string, TimeSpan> Reached { get; } = [];

    /// <summary>The same by the day, and each story island ("island ladle").</summary>
    public Dictionary<string, int> Days { get; } = [];

    public int Day { get; set; } = 1;

    /// <summary>How often he has done what is worth counting, such as "parcels".</summary>
    public SortedDictionary<string, int> Counts { get; } = [];

    public event Action<string>? Reaching;

    /// <summary>The lines of the story that he has read to their end.</summary>
    public HashSet<string> Heard { get; } = [];

    /// <summary>The most drops of experience that have lain about at one time, because a level had no room for them.</summary>
    public int MostStars { get; private set; }

    /// <summary>The most dialogues that have followed each other without leaving him a tap of his own.</summary>
    public int MostTalksInARow { get; set; }

    public string LastPages => string.Join('\n', _pages.TakeLast(PagesTold));

    public string Milestones => string.Join('\n', Reached.Select(reached => $"{reached.Value.TotalMinutes,5:0.0}  {reached.Key}"));

    public string Summary => $"{Played.TotalHours:0.0} hours played\n{string.Join('\n', Counts.Select(count => $"{count.Value,6}  {count.Key}"))}";

    public void Note(string deed) => _pages.Add($"{(int)Played.TotalHours}:{Played:mm\\:ss}  {deed}");

    public void Count(string deeds)
    {
        Counts[deeds] = Counts.GetValueOrDefault(deeds) + 1;
        Note(deeds);
    }

    /// <summary>Something hasn't gone as he meant it to, and he will try again.</summary>
    public void Slip(string what)
    {
        Count($"SLIP {what.Split(':')[0]}");
        Note($"  {what}");
    }

    public void Pass(double seconds)
    {
        var second = Played.Seconds;
        Played += TimeSpan.FromSeconds(seconds);
        if (Played.Seconds == second)
            return;
        if (Game.IslandsController.activeStoryIsland.Name is { } island)
            Reach($"island {island}");
        MostStars = Math.Max(MostStars, StoryPlayer.Stars);
        Reach($"level {StoryPlayer.Level}");
        if (_questsDone == (_questsDone = Game.HomeWorld.Group<QuestDone>().GetCount()))
            return;
        foreach (var quest in Game.Quests.Definitions.Where(quest => Game.Quests.IsQuestCompleted(quest.Guid)))
            Reach(quest.ID);
    }

    void Reach(string milestone)
    {
        if (!Reached.TryAdd(milestone, Played))
            return;
        Days[milestone] = Day;
        Note($"REACHED {milestone}, with {StoryPlayer.Stock}");
        Reaching?.Invoke(milestone);
    }

    public override string ToString() => string.Join('\n', _pages);
}
