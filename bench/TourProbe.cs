using Engine;
using TestScenes;
using VazuZududuv;
using Window = Engine.Window;

namespace Bench;

/// <summary>What stays in memory on Kettle of the islands that were visited. The floor is Kettle before the first voyage.</summary>
static class TourProbe
{
    public static void Run(bool withWindow)
    {
        if (withWindow)
            Frames.OpenWindow();
        using var player = new GamePlayer();
        player.StartIn(States.NewPlayer);
        Console.WriteLine($"floor: {Stay(seconds: 70)}");
        var before = AtlasPage.LoadedBytes;
        foreach (var island in Directory.GetFiles(ContentFolder.PathOf("islands"), "*.txt").Select(Path.GetFileNameWithoutExtension).Except([Game.HomeIslandName]).Order())
        {
            Game.ToIslandView(island!);
            var there = Stay(seconds: 3);
            Game.ToHomeView();
            Console.WriteLine($"{island}: {there}; home again: {Stay(seconds: 3)}");
        }
        Console.WriteLine($"a minute later: {Stay(seconds: 70)}");
        Limit.Tell("the pictures on Kettle grow by a tour of all islands", (AtlasPage.LoadedBytes - before) / 1e6, 10, "MB");
        Frames.PrintErrors(player);

        string Stay(double seconds)
        {
            for (var look = 0; look < 3; look++)
            {
                player.Wait(seconds / 3);
                if (Window.IsOpen)
                    Window.Show();
            }
            return $"pictures {AtlasPage.LoadedBytes / 1e6:0}, heap {GC.GetTotalMemory(forceFullCollection: true) / 1e6:0.0}, resident {Environment.WorkingSet / 1e6:0} MB";
        }
    }
}
