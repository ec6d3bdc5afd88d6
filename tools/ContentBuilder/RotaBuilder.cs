using System.Text.Json;
using System.Text.Json.Nodes;

namespace ContentBuilder;

/// <summary>
/// Writes the rota out as dated records: seasons and contests into the design data's empty lists "Periods" and "Events",
/// and the contests once more for the server. A season's turn is its record without the dates, a contest's its islands.
/// </summary>
static class RotaBuilder
{
    /// <inheritdoc cref="JigsawBuilder.Build"/>
    public static void Build(string source, Dictionary<string, string> made)
    {
        var path = Path.Combine(source, "rota", "rota.json");
        if (!File.Exists(path))
            return;
        var rota = JsonSerializer.Deserialize<Rota>(File.ReadAllText(path), JsonSerializerOptions.Web)!;
        var (seasons, contests) = (rota.Seasons, rota.Contests);
        var periods = seasons.Runs(rota.Last).Select(run =>
        {
            var period = run.Turn.DeepClone();
            (period["StartTime"], period["Length"]) = (run.Start, seasons.Length.ToString());
            return period;
        });
        var events = contests.Runs(rota.Last).Select(run => new { StartTime = run.Start, Islands = run.Turn });

        // Each list stays in its line, so that the content check still names the lines of the source.
        var balance = File.ReadAllText(Path.Combine(source, "balance", "balance.json"));
        made["balance/balance.json"] = Fill(Fill(balance, "Periods", periods), "Events", events);
        made["server/contests.json"] = JsonSerializer.Serialize(contests.Runs(rota.Last).Select((run, i) => new
        {
            Id = i + 1,
            Name = $"contest_{run.Start:yyyyMMdd}",
            Start = Stamp(run.Start),
            End = Stamp(run.Start + contests.Length),
            JoinUntil = Stamp(run.Start + contests.Length - contests.JoinUntil),
            Islands = run.Turn,
            contests.FromLevel,
            contests.PartScore,
        }));
    }

    static string Fill<T>(string json, string list, IEnumerable<T> records) => json.Replace($"\"{list}\": []", $"\"{list}\": {JsonSerializer.Serialize(records)}");

    static long Stamp(DateTime time) => (long)(time - DateTime.UnixEpoch).TotalSeconds;

    sealed record Rota(DateTime Last, Series Seasons, Series Contests);

    /// <param name="JoinUntil">Before a contest's end.</param>
    sealed record Series(DateTime First, TimeSpan Every, TimeSpan Length, JsonNode[] Cycle, int FromLevel, TimeSpan JoinUntil, int PartScore)
    {
        public IEnumerable<(DateTime Start, JsonNode Turn)> Runs(DateTime last)
        {
            for (var i = 0; Cycle.Length > 0 && First + i * Every <= last; i++)
                yield return (First + i * Every, Cycle[i % Cycle.Length]);
        }
    }
}
