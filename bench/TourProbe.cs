/*
 * Sails from Kettle to each other island and home again, and notes pictures, heap and resident
 * memory at every stop. The local functions share the player and the running maximum: Arrive waits
 * for a world to be shown, and Stay lets memory settle and reads it. A long stay at either end
 * makes the two readings on Kettle comparable.
 */
using System.Diagnostics;
using Engine;
using VazuZududuv;

namespace Bench;

/// <summary>What stays in memory on Kettle of the islands that were visited. The floor is Kettle before the first voyage.</summary>
static class TourProbe
{
    public static void Run(bool withWindow)
    {
        if (withWindow)
            Frames.OpenWindow();
        using var player = LateGame.Start();
        // Raised by Stay only, so it holds settled figures, those on Kettle included, and no
        // momentary peaks.
        var most = 0.0;
        Console.WriteLine($"floor: {Stay(seconds: 70)}");
        var before = AtlasPage.LoadedBytes;
        // Sorted, because the file system promises no order and the tour should be the same in
        // each run.
        foreach (var island in Directory.GetFiles(ContentFolder.PathOf("islands"), "*.txt").Select(Path.GetFileNameWithoutExtension).Except([Game.HomeIslandName]).Order())
        {
            Game.ToIslandView(island!);
            var there = Arrive(island!);
            Game.ToHomeView();
            Console.WriteLine($"{island}: {there}; home again: {Arrive(Game.HomeIslandName)}");
        }
        Console.WriteLine($"a minute later: {Stay(seconds: 70)}");
        Limit.Tell("the pictures on Kettle grow by a tour of all islands", (AtlasPage.LoadedBytes - before) / 1e6, 10, "MB");
        using var process = Process.GetCurrentProcess();
        Limit.Tell($"resident on the fullest of them (for a moment {process.PeakWorkingSet64 / 1e6:0})", most, 550, "MB");
        Frames.PrintErrors(player);

        string Arrive(string island)
        {
            // The name alone is not enough: the loading overlay must have faded as well.
            player.WaitFor(() => Game.CurrentWorld.Name == island && Game.Gui!.LoadingAlpha == 0);
            return Stay(seconds: 0);
        }

        string Stay(double seconds)
        {
            for (var second = 0; second < seconds; second++)
            {
                player.Wait(1);
                Frames.Collect();
            }
            // Resident memory is read before the full collection that the heap figure below
            // forces.
            var resident = Frames.SettleMemory(player);
            most = Math.Max(most, resident);
            return $"pictures {AtlasPage.LoadedBytes / 1e6:0}, heap {GC.GetTotalMemory(forceFullCollection: true) / 1e6:0.0}, resident {resident:0} MB";
        }
    }
}
