using System.Diagnostics;
using Engine;
using VazuZududuv;
using Stage = Engine.Stage;
using Window = Engine.Window;

namespace Bench;

/// <summary>
/// What the first view of a new game costs in a real window of 1920 x 1080. The times are those of the whole process,
/// because a software renderer draws on threads of its own.
/// </summary>
static class ViewProbe
{
    const int Frames = 60;

    /// <summary>Saves the view, too, when it is given a path.</summary>
    public static void Run(string? picture)
    {
        var folder = Directory.CreateTempSubdirectory("kovane-view-");
        Window.Open("Bench", Color.Black);
        Window.SetMode(1920, 1080, fullScreen: false);
        DataFolder.Open(folder.FullName);
        File.WriteAllText(Path.Combine(folder.FullName, "gdpr.txt"), "1");
        Game.Launch();
        while (Game.FieldView == null)
            Show(1 / 60.0);
        Show(1 / 60.0);
        using var process = Process.GetCurrentProcess();
        Console.WriteLine($"To the island: {CpuTime:0} ms of CPU time, {(DateTime.Now - process.StartTime).TotalMilliseconds:0} ms on the clock");

        // The loading picture fades, and the compiler finishes its work.
        for (var i = 0; i < Frames; i++)
            Show(0.1);
        var before = CpuTime;
        for (var i = 0; i < Frames; i++)
            Show(1 / 60.0);
        Console.WriteLine($"A frame: {(CpuTime - before) / Frames:0.0} ms of CPU time, {Painter.DrawCalls} draw calls, painted over {Painter.CountArea():0.0} times");
        Console.WriteLine($"Of that, sorting and culling: {Enumerable.Range(0, Frames).Min(_ => TimeCollecting()):0.00} ms");
        process.Refresh();
        Console.WriteLine($"Resident: {process.WorkingSet64 / 1e6:0} MB, at most {process.PeakWorkingSet64 / 1e6:0} MB; pictures: {AtlasPage.LoadedBytes / 1e6:0} MB");

        if (picture != null)
        {
            Stage.AfterDraw += () => Picture.OfWindow()!.SavePng(picture);
            Show(0);
        }
        folder.Delete(recursive: true);
    }

    static double CpuTime => Environment.CpuUsage.TotalTime.TotalMilliseconds;

    static double TimeCollecting()
    {
        var start = Stopwatch.GetTimestamp();
        Camera.Main!.Collect(DrawingList.Prepare());
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static void Show(double seconds)
    {
        Stage.Step(seconds);
        Window.Show();
    }
}
