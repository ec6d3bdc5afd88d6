using System.Globalization;

namespace TestScenes;

/// <summary>Lets the story's player play from the command line, and prints his diary.</summary>
public static class StoryRuns
{
    /// <summary>The level to reach; then, to be interrupted, a seed and the share of the moments.</summary>
    public static int Play(string[] args)
    {
        var numbers = Array.ConvertAll(args, text => double.Parse(text, CultureInfo.InvariantCulture));
        using var player = new StoryPlayer { Interruptions = numbers is [_, var seed, var share] ? new Interruptions((int)seed, share) : null };
        string? failure = null;
        try
        {
            player.PlayUntil(() => StoryPlayer.Level >= numbers.DefaultIfEmpty(9).First(), TimeSpan.FromHours(2));
        }
        catch (InvalidOperationException exception)
        {
            failure = $"FAILED with {StoryPlayer.Stock}\n{exception.InnerException}";
        }
        Console.WriteLine($"{player.Diary}\n\n{player.Diary.Milestones}\n{failure}");
        return failure == null ? 0 : 1;
    }
}
