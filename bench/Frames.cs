using Engine;
using TestScenes;

namespace Bench;

/// <summary>Frames of the game as the probes run and time them.</summary>
static class Frames
{
    /// <summary>What a frame does after its step and before the first draw call. With a window it also reads new pictures.</summary>
    public static void Collect()
    {
        Graphics.MakeRoom();
        Camera.Main!.Collect(DrawingList.Prepare());
    }

    public static void OpenWindow()
    {
        Window.Open("Bench", Color.Black);
        Window.SetMode(1920, 1080, fullScreen: false);
        AtlasPage.Fetches = true;
    }

    /// <summary>A player looks at the island for a moment, and the compiler finishes its work.</summary>
    public static void Warm(Action frame)
    {
        for (var i = 0; i < 300 || Precompiler.Work is { IsCompleted: false }; i++)
        {
            frame();
            Collect();
            Thread.Sleep(10);
        }
    }

    /// <summary>Resident MB after two seconds, in which the renderer lets go of what it drew before and the gaps are given back.</summary>
    public static double SettleMemory(GamePlayer player)
    {
        for (var i = 0; i < 130; i++)
        {
            player.Hand.Wait(1);
            Collect();
            if (i % 35 == 0 && Window.IsOpen)
                Window.Show();
        }
        NativeHeap.Work.Wait();
        return Environment.WorkingSet / 1e6;
    }

    /// <summary>The figures count only for a game that ran without a fault.</summary>
    public static void PrintErrors(GamePlayer player) => player.Errors.Distinct().ToList().ForEach(Console.Error.WriteLine);
}
