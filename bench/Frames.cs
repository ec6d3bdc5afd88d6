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

    /// <summary>The figures count only for a game that ran without a fault.</summary>
    public static void PrintErrors(GamePlayer player) => player.Errors.Distinct().ToList().ForEach(Console.Error.WriteLine);
}
