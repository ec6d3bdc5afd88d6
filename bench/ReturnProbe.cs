/*
 * Measures whole starts of the program in child processes that share one temporary data folder.
 * RunAll unpacks a played game there, runs the children one after another and reads six figures
 * from each. RunOnce is what a child does: it hooks Look to the stage and enters the program. Look
 * waits for the island, prints the child's line of figures and closes the window.
 */
using System.Diagnostics;
using System.Reflection;
using VazuZududuv;
using Stage = Engine.Stage;
using Window = Engine.Window;

namespace Bench;

/// <summary>
/// The program itself, with its window and its own server, from the birth of the process to the first picture of a played
/// island. The first start makes the account; the others are those of a player who comes back.
/// </summary>
static class ReturnProbe
{
    const int Runs = 3;

    public static void RunAll()
    {
        if (!OperatingSystem.IsLinux())
            throw new PlatformNotSupportedException("Only Linux lets the program be given another data folder.");
        var home = Directory.CreateTempSubdirectory("kovane-return-");
        LateGame.Unpack(Path.Combine(home.FullName, "KovaneIsland"));
        // Children inherit this variable, so it has to be set before the first of them starts.
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", home.FullName);
        var first = Child.Run("return-once");
        var runs = Enumerable.Range(0, Runs).Select(_ => Child.Run("return-once")).ToList();
        Console.WriteLine($"the first start: {first[0]:0} ms on the clock; later ones: {string.Join(' ', runs.Select(run => $"{run[0]:0}"))}");
        Console.WriteLine($"CPU time: {runs.Select(run => run[1]).Median():0} ms, {runs.Select(run => run[2]).Median():0} of them the main thread's; {runs.Select(run => run[3]).Median()} frames");
        Limit.Tell("from the start to the island at level 40, own server, on the clock", runs.Select(run => run[0]).Median() / 1000, 4, "s");
        Limit.Tell($"resident when the loading picture has gone (for a moment {runs.Max(run => run[5])})", runs.Select(run => run[4]).Median(), 550, "MB");
        home.Delete(recursive: true);
    }

    public static void RunOnce()
    {
        // Hooked before the entry point is called, because that call runs the game whose frames
        // Look watches.
        Stage.AfterDraw += Look;
        Assembly.Load("KovaneIsland").EntryPoint!.Invoke(null, [Array.Empty<string>()]);
    }

    static void Look()
    {
        if (Game.FieldView == null)
            return;
        // Unhooked at the first hit, or each later frame would ask for another line and another
        // quit.
        Stage.AfterDraw -= Look;
        Window.Present();
        var process = Process.GetCurrentProcess();
        // The times are fixed here, before the four seconds of waiting. Their order is a contract
        // with RunAll: run[0] clock, run[1] process, run[2] main thread, run[3] frames, then
        // resident and peak memory.
        var times = $"{(DateTime.Now - process.StartTime).TotalMilliseconds:0} {Cpu.OfProcess:0} {Cpu.Now:0} {Stage.Frame}";
        if (!Game.Server.CanUpload)
            Console.Error.WriteLine("The island was shown without the server.");
        Engine.Delay.AfterRealTime(4, () =>
        {
            // Process keeps the memory figures it has read until it is refreshed.
            process.Refresh();
            Console.WriteLine($"{times} {process.WorkingSet64 / 1e6:0} {process.PeakWorkingSet64 / 1e6:0}");
            Window.Quit();
        });
    }
}
