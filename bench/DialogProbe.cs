using System.Diagnostics;
using Engine;
using VazuZududuv;
using Stage = Engine.Stage;

namespace Bench;

/// <summary>The dearest frame, up to the drawing, while a large dialog opens: the first time in a run, and later.</summary>
static class DialogProbe
{
    const int Frames = 40;
    const int Openings = 9;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("kovane-dialogs-");
        DataFolder.Open(folder.FullName);
        File.WriteAllText(Path.Combine(folder.FullName, "gdpr.txt"), "1");
        _ = new ScriptedInput();
        Game.Launch();
        while (Game.FieldView == null)
            Stage.Step(1 / 60.0);
        Game.HomeWorld.Singleton.Set(new PlayerLevel(30));

        // A player looks at the island for a moment, and the compiler finishes its work.
        for (var i = 0; i < 300; i++)
        {
            TimeFrame(null);
            Thread.Sleep(10);
        }
        Measure("floor, no dialog", static () => { });
        Measure("shop", Game.FieldView.Gui!.OnBuildClick);
        Measure("storage", static () => Game.FieldView.Gui!.OnStorageClick(hintForUpgrade: false));
        folder.Delete(recursive: true);
    }

    static void Measure(string name, Action open)
    {
        var dearest = new List<double>();
        for (var i = 0; i <= Openings; i++)
        {
            dearest.Add(Enumerable.Range(0, Frames).Max(frame => TimeFrame(frame == 0 ? open : null)));
            Game.Gui!.WindowManager.CloseAll();
            for (var frame = 0; frame < Frames; frame++)
                TimeFrame(null);
        }
        var later = dearest.Skip(1).Order().ToList();
        Console.WriteLine($"{name}: {dearest[0]:0.0} ms the first time, then {later[Openings / 2]:0.0} ms ({later[0]:0.0} to {later[^1]:0.0})");
    }

    static double TimeFrame(Action? tap)
    {
        var start = Stopwatch.GetTimestamp();
        tap?.Invoke();
        Stage.Step(1 / 60.0);
        Camera.Main!.Collect(DrawingList.Prepare());
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
