/*
 * Checks the "GoldPass" design in the balance file against itself and against the game's goals:
 * seasons need a reward table, table rows must match their points, and goal types must be ones
 * that Goal can create. Mismatches are reported at once, while a season's text key is only
 * collected in Check.Uses. Without the file or its "GoldPass" object the pass ends silently.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>Every season has its name and its rewards, a pair of them for each step, and its tasks ask for what can be counted.</summary>
sealed class SeasonsPass : ContentPass
{
    readonly string _file = ContentFolder.PathOf("balance/balance.json");

    public override void Run()
    {
        if (!File.Exists(_file) || DataReader.ReadJson(_file)?["GoldPass"] is not JObject design)
            return;
        var tables = design["Rewards"] as JObject ?? [];
        foreach (var season in design.SelectTokens("Periods[*]"))
        {
            var name = (string?)season["Reward"] ?? "";
            if (tables.GetValue(name, StringComparison.OrdinalIgnoreCase) == null)
                Report(_file, season, $"There are no rewards for the season \"{name}\".");
            Check.Uses.Add(new KeyUse(KeyKind.Text, "gui/goldpass/season/" + name.ToLowerInvariant(), _file, ((IJsonLineInfo)season).LineNumber));
        }
        // A missing row counts as null, which differs from the number of points, so it is reported
        // like a short one.
        foreach (var table in tables.Properties())
            foreach (var row in new[] { "Free", "GoldPass" })
                if (table.Value[row]?.Count() != table.Value["Points"]?.Count())
                    Report(_file, table, $"The row \"{row}\" of \"{table.Name}\" needs one entry for each of \"Points\".");
        foreach (var kind in design.SelectTokens("..GoalType"))
            if (!VazuZududuv.Goals.Goal.TryCreateGoal((string)kind!, Guid.Empty, 1, out _))
                Report(_file, kind, $"No task is called \"{kind}\".");
    }
}
