namespace TestScenes;

/// <summary>What the story's player has done and reached, by the minutes that he has played.</summary>
public sealed class Diary
{
    const int PagesTold = 40;

    readonly List<string> _pages = [];

    public TimeSpan Played { get; private set; }

    /// <summary>When each level ("level 5") and each quest (its id) was first reached.</summary>
    public Dictionary<string, TimeSpan> Reached { get; } = [];

    /// <summary>The lines of the story that he has read to their end.</summary>
    public HashSet<string> Heard { get; } = [];

    /// <summary>The most drops of experience that have lain about at one time, because a level had no room for them.</summary>
    public int MostStars { get; private set; }

    public string LastPages => string.Join('\n', _pages.TakeLast(PagesTold));

    public string Milestones => string.Join('\n', Reached.Select(reached => $"{reached.Value.TotalMinutes,5:0.0}  {reached.Key}"));

    public void Note(string deed) => _pages.Add($"{Played:h\\:mm\\:ss}  {deed}");

    public void Pass(double seconds)
    {
        var second = Played.Seconds;
        Played += TimeSpan.FromSeconds(seconds);
        if (Played.Seconds == second)
            return;
        MostStars = Math.Max(MostStars, StoryPlayer.Stars);
        Reach($"level {StoryPlayer.Level}");
        foreach (var quest in Game.Quests.Definitions.Where(quest => Game.Quests.IsQuestCompleted(quest.Guid)))
            Reach(quest.ID);
    }

    void Reach(string milestone)
    {
        if (Reached.TryAdd(milestone, Played))
            Note($"REACHED {milestone}, with {StoryPlayer.Stock}");
    }

    public override string ToString() => string.Join('\n', _pages);
}
