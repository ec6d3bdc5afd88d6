using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using VazuZududuv;

namespace Bench;

/// <summary>
/// What the dated records of all years add to a start: the design data is read twice, as a start does it, in a fresh process.
/// The floor has one record of each list.
/// </summary>
static class RotaProbe
{
    const int Runs = 5;

    public static void RunAll()
    {
        var runs = Enumerable.Range(0, Runs).Select(_ => (Floor: Child.Run("rota-once", "1"), All: Child.Run("rota-once", $"{int.MaxValue}"))).ToList();
        var (floor, all) = (runs.Min(run => run.Floor[0]), runs.Min(run => run.All[0]));
        Console.WriteLine($"floor: {floor:0} ms; with all records: {all:0} ms");
        Limit.Tell($"{runs[0].All[1]} dated records add to the start", Math.Max(all - floor, 0), 30, "ms");
    }

    public static void RunOnce(int kept)
    {
        var folder = Directory.CreateTempSubdirectory("kovane-rota-");
        DataFolder.Open(folder.FullName);
        Assets.Open();
        var json = JObject.Load(BalanceManager.OpenReader(Assets.ReadText("Balance/balance")!));
        var lists = json.Descendants().OfType<JProperty>().Where(static list => list.Name is "Periods" or "Events").ToList();
        lists.ForEach(list => list.Value = new JArray(list.Value.Take(kept)));
        File.WriteAllText(Path.Combine(folder.CreateSubdirectory("Resources/Balance").FullName, "balance.json"), json.ToString(Formatting.None));

        // All that isn't dated is compiled by this, and would only add its noise.
        _ = new BalanceManager(loadBalanceFromAppData: true, loadJson: false, AbGroupType.A, withGlobalContainer: true);
        Action read = static () => _ = new BalanceManager(loadBalanceFromAppData: true, loadJson: true, AbGroupType.A, withGlobalContainer: true);
        Console.WriteLine($"{Cpu.Time(read + read):0.0} {lists.Sum(static list => list.Value.Count())}");
        folder.Delete(recursive: true);
    }
}
