using Engine;
using TestScenes;
using VazuZududuv;
using Stage = Engine.Stage;

namespace Bench;

/// <summary>What a frame on the island costs before the first draw call. The floor is the stage with the same pictures and no game.</summary>
static class FrameProbe
{
    const int Count = 3600;

    public static void Run(bool withWindow)
    {
        if (withWindow)
            Frames.OpenWindow();
        foreach (var (quests, isOnline) in ((int, bool)[])[(0, false), (10, false), (10, true)])
        {
            using var player = new GamePlayer();
            player.StartBusy(quests, withOffers: isOnline, withEvents: isOnline);
            var name = $"level 30, {Stage.Root.GetAllInChildren<FlyResourceView>().Count} bubbles, {quests} quests{(isOnline ? ", server, offers, season, contest, jigsaw" : "")}";
            var (time, quietFrames) = Measure(name, player.Frame);
            Limit.Tell($"a frame: {name}", time, 0.5, "ms");
            Limit.Tell($"  of {Count}, those that allocate with no text changed (saves, uploads, new pictures)", quietFrames, Count / 100, "frames");
            Frames.PrintErrors(player);
            MeasureFloor();
        }
        using var island = new BusyIsland();
        island.Start();
        Measure("3,000 objects", BusyIsland.Step);
        MeasureFloor();
    }

    /// <summary>Gives the median, and how many frames allocate although no text changes in them.</summary>
    static (double Time, int Allocating) Measure(string name, Action step)
    {
        Frames.Warm(step);
        var frame = step + Frames.Collect;
        var (times, bytes) = (new double[Count], new long[Count]);
        var labels = Stage.Root.GetAllInChildren<Label>();
        var (texts, allocating) = (labels.ConvertAll(static label => label.Text), 0);
        for (var i = 0; i < Count; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            times[i] = Cpu.Time(frame);
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
            if (bytes[i] == 0)
                continue;
            var earlier = texts;
            texts = labels.ConvertAll(static label => label.Text);
            allocating += texts.SequenceEqual(earlier) ? 1 : 0;
        }
        Array.Sort(times);
        Console.WriteLine($"{name}: {times.Median():0.00} ms, 99 of 100 below {times[Count * 99 / 100]:0.00}; {bytes.Count(count => count > 0)} of {Count} frames allocate, {bytes.Max()} B at most");
        return (times.Median(), allocating);
    }

    /// <summary>Ends the game, and leaves its sprites standing.</summary>
    static void MeasureFloor()
    {
        var sprites = Stage.Root.GetAllInChildren<SpriteRenderer>().ConvertAll(shown => (shown.Sprite, shown.Object.Position, shown.SortingLayerId, shown.Order));
        var (place, size) = (Camera.Main!.Object.Position, Camera.Main.Size);
        Stage.Reset();
        new SceneObject("camera") { Position = place }.Add<Camera>().Size = size;
        _ = new ScriptedInput();
        foreach (var (sprite, position, layer, order) in sprites)
        {
            var renderer = new SceneObject("") { Position = position }.Add<SpriteRenderer>();
            (renderer.Sprite, renderer.SortingLayerId, renderer.Order) = (sprite, layer, order);
        }
        Measure($"  floor, its {sprites.Count} sprites alone", BusyIsland.Step);
    }
}
