/*
 * Sails 15 times to the active story island and back, and sums the CPU time of the frames in which
 * the loading overlay shows. Sail resets the sums and starts a voyage, while the AfterFrame
 * handler adds to them as the frames go by. The first trip is told apart from the rest, and memory
 * is compared between the fifth trip and the last.
 */
using Engine;
using VazuZududuv;
using Window = Engine.Window;

namespace Bench;

/// <summary>What all the frames cost during which a voyage's overlay is seen. The floor is as many frames at rest.</summary>
static class VoyageProbe
{
    const int RoundTrips = 15;

    public static void Run(bool withWindow)
    {
        if (withWindow)
            Frames.OpenWindow();
        using var player = LateGame.Start();
        player.Server!.IsWaitedFor = false;
        // Read once, so that all trips have the same destination.
        var away = Game.IslandsController.activeStoryIsland.Name;

        var (spent, frames, last) = (0.0, 0, Cpu.Now);
        player.AfterFrame += () =>
        {
            // Done before the sum is taken, so that its cost counts as part of the frame.
            Frames.Collect();
            if (Game.Gui!.LoadingAlpha > 0)
            {
                (spent, frames) = (spent + Cpu.Now - last, frames + 1);

                // Other threads get their time between the frames, as in play.
                Thread.Sleep(8);
            }
            // Set last, so that the next frame is charged neither for this handler's bookkeeping
            // nor for the sleep.
            last = Cpu.Now;
        };
        double Sail(string island)
        {
            // Another window may open while the earlier ones are being put away, so this repeats
            // until none is left.
            do
                player.HearEverybodyOut(calm: 0.5);
            while (Game.Gui!.WindowManager.TryGet(out WindowBehaviour? _));

            // He taps at once, while the chart's own pictures are still on their way.
            player.OpenChart();
            (spent, frames) = (0, 0);
            player.SailTo(island);
            if (Window.IsOpen)
                Window.Show();
            return spent;
        }

        // The parts of the tuple are evaluated from left to right: out, back, then the memory
        // after both.
        var trips = Enumerable.Range(0, RoundTrips)
            .Select(_ => (There: Sail(away), Back: Sail(Game.HomeIslandName), Bytes: GC.GetTotalMemory(forceFullCollection: true), Resident: Frames.SettleMemory(player))).ToList();
        // The count is what the last Sail left behind, so the floor is as long as one voyage home.
        // The handler still runs in these frames, so they include Collect as well.
        Console.WriteLine($"floor, {frames} frames at rest: {Cpu.Time(() => player.Hand.Wait(frames)):0} ms");
        Console.WriteLine($"to {away}: {trips[0].There:0} ms the first time, then {trips[1..].Select(trip => trip.There).Median():0} ms");
        Console.WriteLine($"back: {trips[0].Back:0} ms the first time, then {trips[1..].Select(trip => trip.Back).Median():0} ms");
        Console.WriteLine($"heap after each round trip, MB: {string.Join(' ', trips.Select(trip => $"{trip.Bytes / 1e6:0.00}"))}");
        Console.WriteLine($"resident, MB: {string.Join(' ', trips.Select(trip => $"{trip.Resident:0}"))}; pictures: {AtlasPage.LoadedBytes / 1e6:0}");
        Limit.Tell("the first voyage, tapped as the chart first opens", trips[0].There, 300, "ms");
        Limit.Tell("the dearest other voyage", trips[1..].Select(trip => trip.There).Concat(trips.Select(trip => trip.Back)).Max(), 300, "ms");
        // From trips[4], the fifth, to the fifteenth there are ten round trips, thus twenty
        // voyages. The wording and the index depend on RoundTrips.
        Limit.Tell("the heap grows in the last twenty voyages", (trips[^1].Bytes - trips[4].Bytes) / 1e6, 1, "MB");
        Limit.Tell("resident memory grows in them", trips[^1].Resident - trips[4].Resident, 10, "MB");
        Frames.PrintErrors(player);
    }
}
