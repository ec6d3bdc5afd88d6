namespace TestScenes;

/// <summary>Chooses when the game is closed or killed: somewhere in a lesson, a dialogue, a voyage, a reward's flight and the like.</summary>
/// <param name="share">Of the moments that come often. Every voyage is interrupted.</param>
public sealed class Interruptions(int seed, double share)
{
    const int LongestFuse = 12;

    readonly Random _dice = new(seed);

    /// <summary>Each moment has one chance, or he would never get past it.</summary>
    readonly HashSet<(string Kind, string Subject)> _seen = [];
    (string Kind, string Subject) _moment;
    int _framesLeft = -1;

    /// <summary>How often each kind of moment was interrupted.</summary>
    public Dictionary<string, int> Counts { get; } = [];

    static (string Kind, string Subject)? Moment()
    {
        if (StoryPlayer.IsUnderWay)
            return ("voyage", $"{Game.CurrentWorld.Name} after {Game.HomeWorld.Group<QuestDone>().GetCount()}");
        var (windows, stage) = (Game.Gui!.WindowManager, $"after {Game.HomeWorld.Group<QuestDone>().GetCount()}");
        if (Game.Tutorial!.IsTutorialActiveStarted())
            return ("lesson", $"{Game.Tutorial.Current?.Key} {GamePlayer.LessonStep?.Id}");
        if (Game.Gui.Character.IsWaitingForTap)
            return ("dialogue", $"{stage} with {Game.CurrentWorld.Group<IsOpen, Quest>().GetCount()} open");
        if (windows.HasWindow(typeof(LevelUpDialog)))
            return ("celebration", $"{StoryPlayer.Level}");
        if (Game.CurrentWorld.Group<With<IsOpen, IsCompleted, Quest>, Without<GoldPassQuest>>().HasEntities())
            return ("reward", stage);
        if (Game.Gui.DropProfit.IsFlying)
            return ("flight", stage);
        if (Game.FieldView!.IsPlacing)
            return ("placing", stage);
        if (Game.CurrentWorld.Group<Removing>().HasEntities())
            return ("clearing", stage);
        return windows.HasOpen() ? ("window", stage) : null;
    }

    /// <summary>Asked once in every frame.</summary>
    public bool IsDue()
    {
        if (_framesLeft >= 0)
            return _framesLeft-- == 0;
        if (Moment() is { } moment && _seen.Add(moment) && (moment.Kind == "voyage" || _dice.NextDouble() < share))
            (_moment, _framesLeft) = (moment, _dice.Next(LongestFuse));
        return false;
    }

    public (string Moment, TimeSpan Away, bool IsKilled) Take()
    {
        Counts[_moment.Kind] = Counts.GetValueOrDefault(_moment.Kind) + 1;
        return ($"{_moment.Kind} {_moment.Subject}", TimeSpan.FromSeconds(_dice.Next(3, 20)), _dice.Next(3) > 0);
    }
}
