using System.Globalization;
using System.Text.RegularExpressions;

namespace TestScenes;

/// <summary>Lets the restless player loose, and says how to see a failure again.</summary>
public static class RestlessRuns
{
    const int UsualSteps = 500;
    const int MovesTold = 25;

    /// <summary>The gallery's cases, but for those of the system: from most of them no way is meant to lead back.</summary>
    static IEnumerable<GalleryCase> Screens => GalleryCase.All.Where(screen => screen is { State: not null, IsStaged: false } && !screen.Name.StartsWith("System.", StringComparison.Ordinal));

    /// <summary>Null when all went well, else what went wrong and the moves that led there.</summary>
    public static string? Play(string game, int seed, int steps, RestlessTally tally, Action<List<string>>? takeTrail = null)
    {
        var isPrepared = RestlessGames.All().TryGetValue(game, out var prepared);
        using var player = new RestlessPlayer(seed, prepared.FollowsTheStory, tally);
        try
        {
            if (isPrepared)
                player.Play(prepared.State, steps);
            else
                player.Play(Screens.Single(screen => screen.Name == game), steps);
            return null;
        }
        catch (Exception exception)
        {
            var what = exception is InvalidOperationException && exception.TargetSite?.Module == typeof(RestlessRuns).Module ? exception.Message : exception.ToString();
            return $"FAILED, replay with: tools/restless {game} {seed} {steps}\n{string.Join('\n', player.Trail.TakeLast(MovesTold))}\n{what}\n";
        }
        finally
        {
            takeTrail?.Invoke(player.Trail);
        }
    }

    /// <summary>The command line: a pattern of games, a seed or a range such as "1-20", and the steps of a run. A single run tells all its moves.</summary>
    public static int Play(string[] args)
    {
        var games = RestlessGames.All().Keys.Concat(Screens.Select(screen => screen.Name)).Where(game => Regex.IsMatch(game, $"^({args.ElementAtOrDefault(0) ?? @"\w+"})$")).ToList();
        var seeds = Array.ConvertAll((args.ElementAtOrDefault(1) ?? "1-10").Split('-'), int.Parse);
        var steps = args.Length > 2 ? int.Parse(args[2], CultureInfo.InvariantCulture) : UsualSteps;
        var runs = (from seed in Enumerable.Range(seeds[0], seeds[^1] - seeds[0] + 1) from game in games select (game, seed)).ToList();

        var (tally, failed) = (new RestlessTally(), 0);
        foreach (var (game, seed) in runs)
        {
            var failure = Play(game, seed, steps, tally, runs.Count == 1 ? trail => trail.ForEach(Console.WriteLine) : null);
            Console.WriteLine(failure ?? $"{game} {seed}: clean");
            failed += failure == null ? 0 : 1;
        }
        Console.WriteLine($"{tally}\n{runs.Count - failed} of {runs.Count} runs of {steps} steps were clean.");
        return failed == 0 && runs.Count > 0 ? 0 : 1;
    }
}
