using Engine;
using VazuZududuv;
using Stage = Engine.Stage;

namespace Bench;

/// <summary>
/// What a start costs, from the first line of a fresh process to the island: a benchmark would only see the warm second
/// one. Each line is a process of its own.
/// </summary>
static class StartProbe
{
    const int Runs = 7;

    public static void RunAll()
    {
        var times = Enumerable.Range(0, Runs).Select(static _ => Child.Run("start-once")[0]).Order().ToList();
        Console.WriteLine($"To the island: {times[Runs / 2]:0} ms of CPU time ({times[0]:0} to {times[^1]:0})");
    }

    /// <summary>Starts the game without a window, as a player who has agreed before, and tells the CPU time it took.</summary>
    public static void RunOnce()
    {
        var folder = Directory.CreateTempSubdirectory("kovane-start-");
        DataFolder.Open(folder.FullName);
        File.WriteAllText(Path.Combine(folder.FullName, "gdpr.txt"), "1");
        _ = new ScriptedInput();
        Game.Launch();
        while (Game.FieldView == null)
            Stage.Step(1 / 60.0);
        Stage.Step(1 / 60.0);
        Console.WriteLine(Cpu.OfProcess);
        folder.Delete(recursive: true);
    }
}
