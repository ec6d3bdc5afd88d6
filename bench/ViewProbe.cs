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
        Limit.Tell("from the start to a new island, every frame drawn, CPU time", Cpu.OfProcess / 1000, 10.8, "s");

        // The loading picture fades, and the compiler finishes its work.
        for (var i = 0; i < Count; i++)
            Show(0.1);
        var before = Cpu.OfProcess;
        for (var i = 0; i < Count; i++)
            Show(1 / 60.0);
        Limit.Tell($"a drawn frame of it: {Painter.DrawCalls} draw calls, painted over {Painter.CountArea():0.0} times", (Cpu.OfProcess - before) / Count, 106, "ms");
        Console.WriteLine($"Of that, sorting and culling: {Enumerable.Range(0, Count).Select(_ => Cpu.Time(Frames.Collect)).Median():0.00} ms");
        process.Refresh();
        Limit.Tell($"resident then, {AtlasPage.LoadedBytes / 1e6:0} of them pictures", process.WorkingSet64 / 1e6, 400, "MB");
        Limit.Tell("built content", new DirectoryInfo(ContentFolder.Path).EnumerateFiles("*", SearchOption.AllDirectories).Sum(file => file.Length) / 1e6, 250, "MB");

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
