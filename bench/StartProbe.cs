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
    const int Runs = 5;

    public static void RunAll()
    {
        var folder = Directory.CreateTempSubdirectory("kovane-start-");
        LateGame.Unpack(folder.FullName);
        var times = Enumerable.Range(0, Runs).Select(_ => Child.Run("start-once", folder.FullName)[0]).ToList();
        Console.WriteLine($"each start, ms: {string.Join(' ', times.Select(time => $"{time:0}"))}");
        Limit.Tell("from the start to the island at level 40, no window, no server, CPU time", times.Median() / 1000, 2, "s");
        folder.Delete(recursive: true);
    }

    /// <summary>Starts the game without a window, and tells the CPU time it took.</summary>
    public static void RunOnce(string folder)
    {
        DataFolder.Open(folder);
        _ = new ScriptedInput();
        Game.Launch();
        while (Game.FieldView == null)
            Stage.Step(1 / 60.0);
        Stage.Step(1 / 60.0);
        Console.WriteLine(Cpu.OfProcess);
        Stage.Quit();
    }
}
