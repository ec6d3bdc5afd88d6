using System.Diagnostics;
using Engine;
using VazuZududuv;
using Stage = Engine.Stage;
using Window = Engine.Window;

namespace Bench;

/// <summary>
/// What the first view of a new game, with its HUD, costs in a real window of 1920 x 1080. The times are those of the whole process,
/// because a software renderer draws on threads of its own.
/// </summary>
static class ViewProbe
{
    const int Count = 60;

    /// <summary>Saves the view, too, when it is given a path.</summary>
    public static void Run(string? picture)
    {
        var folder = Directory.CreateTempSubdirectory("kovane-view-");
        Frames.OpenWindow();
        DataFolder.Open(folder.FullName);
        File.WriteAllText(Path.Combine(folder.FullName, "gdpr.txt"), "1");
        Game.Launch();
        while (Game.FieldView == null)
            Show(1 / 60.0);
        TestScenes.States.StoryTold.Apply();
        Show(1 / 60.0);
        using var process = Process.GetCurrentProcess();
        Console.WriteLine($"To the island: {Cpu.OfProcess:0} ms of CPU time, {(DateTime.Now - process.StartTime).TotalMilliseconds:0} ms on the clock");

        // The loading picture fades, and the compiler finishes its work.
        for (var i = 0; i < Count; i++)
            Show(0.1);
        var before = Cpu.OfProcess;
        for (var i = 0; i < Count; i++)
            Show(1 / 60.0);
        Console.WriteLine($"A frame: {(Cpu.OfProcess - before) / Count:0.0} ms of CPU time, {Painter.DrawCalls} draw calls, painted over {Painter.CountArea():0.0} times");
        Console.WriteLine($"Of that, sorting and culling: {Enumerable.Range(0, Count).Select(_ => Cpu.Time(Frames.Collect)).Median():0.00} ms");
        process.Refresh();
        Console.WriteLine($"Resident: {process.WorkingSet64 / 1e6:0} MB, at most {process.PeakWorkingSet64 / 1e6:0} MB; pictures: {AtlasPage.LoadedBytes / 1e6:0} MB");

        if (picture != null)
        {
            Stage.AfterDraw += () => Picture.OfWindow()!.SavePng(picture);
            Show(0);
        }
        folder.Delete(recursive: true);
    }

    static void Show(double seconds)
    {
        Stage.Step(seconds);
        Window.Show();
    }
}
