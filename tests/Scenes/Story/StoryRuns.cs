using System.Diagnostics;
using System.Globalization;

namespace TestScenes;

/// <summary>Lets the story's player play from the command line, and prints his diary.</summary>
public static class StoryRuns
{
    const string Folder = "artifacts/story";
    const string LastQuest = "if_youre_stopping";
    const int FirstHoursLevel = 9;

    /// <summary>Days that may pass without a new level or a finished quest.</summary>
    const int LongestLull = 14;

    /// <summary>What he must have done on the way, by its name in the diary.</summary>
    static readonly string[] _pastimes = ["deals with Ship", "deals with Tia", "visits to the favours", "swipe boards", "parcels", "turns at the wheel", "games of dominoes", StoryPlayer.LastChest];

    /// <summary>What only a game with a server brings.</summary>
    static readonly string[] _livePastimes = ["visits to the drawer", "chests of the jigsaw", "offers declined"];

    /// <summary>The quests of the event islands come after the last one.</summary>
    static bool IsAllTold => StoryPlayer.IsDone(LastQuest) && Game.Quests.Definitions.TakeWhile(quest => quest.ID != LastQuest).All(quest => StoryPlayer.IsDone(quest.ID));

    /// <summary>The level to reach; then, to be interrupted, a seed and the share of the moments.</summary>
    public static int Play(string[] args)
    {
        if (args is [("end" or "offline") and var way, .. var from])
            return PlayToTheEnd(from.FirstOrDefault(), isLive: way == "end");
        var numbers = Array.ConvertAll(args, text => double.Parse(text, CultureInfo.InvariantCulture));
        using var player = new StoryPlayer { Interruptions = numbers is [_, var seed, var share] ? new Interruptions((int)seed, share) : null };
        var failure = FailureOf(() => player.PlayUntil(() => StoryPlayer.Level >= numbers.DefaultIfEmpty(FirstHoursLevel).First(), TimeSpan.FromHours(2)));
        Console.WriteLine($"{player.Diary}\n\n{player.Diary.Milestones}\n{failure}");
        return failure == null ? 0 : 1;
    }

    /// <summary>Puts the game by after each sitting that has brought a new level, and can go on from there.</summary>
    static int PlayToTheEnd(string? fromLevel, bool isLive)
    {
        static string FileOf(object level) => Path.Combine(Folder, $"level{level}.zip");

        Directory.CreateDirectory(Folder);
        using var player = new StoryPlayer(fromLevel == null ? null : States.SavedIn(FileOf(fromLevel)), isLive);
        var (clock, kept) = (Stopwatch.StartNew(), Math.Max(StoryPlayer.Level, FirstHoursLevel - 1));
        player.Sleeping += game =>
        {
            for (; player.Diary.Days.ContainsKey($"level {kept + 1}"); kept++)
                game.PutBy(FileOf(kept + 1));
        };
        player.Diary.Reaching += milestone =>
        {
            if (milestone.StartsWith("level ", StringComparison.Ordinal) || milestone.StartsWith("island ", StringComparison.Ordinal))
                Console.WriteLine($"day {player.Day,3}  {milestone,-18} ({clock.Elapsed:m\\:ss})");
        };
        var failure = FailureOf(() =>
        {
            player.PlayUntil(() => StoryPlayer.Level >= FirstHoursLevel, TimeSpan.FromHours(2));
            player.ComeBackUntil(() => IsAllTold, LongestLull);
            if (fromLevel == null && _pastimes.Concat(isLive ? _livePastimes : []).Except(player.Diary.Counts.Keys).ToList() is [_, ..] missed)
                throw new InvalidOperationException($"He has got there without {string.Join(", ", missed)}.");
        });
        File.WriteAllText(Path.Combine(Folder, "diary.txt"), player.Diary.ToString());
        Console.WriteLine($"\n{player.Diary.Summary}\n{(failure == null ? $"Supper on day {player.Day}." : $"{player.Diary.LastPages}\n{failure}")}");
        return failure == null ? 0 : 1;
    }

    static string? FailureOf(Action play)
    {
        try
        {
            play();
            return null;
        }
        catch (InvalidOperationException exception)
        {
            return $"FAILED with {StoryPlayer.Stock}\n{exception.InnerException ?? exception}";
        }
    }
}
