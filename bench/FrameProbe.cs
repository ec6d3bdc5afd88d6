using Engine;
using TestScenes;
using VazuZududuv;
using Stage = Engine.Stage;

namespace Bench;

/// <summary>What a frame on the island costs before the first draw call. The floor is the stage with the same pictures and no game.</summary>
static class FrameProbe
{
    const int Count = 3600;

    /// <summary>In that minute the egg timer comes and goes, a chore counts a minute of play, and a list grows.</summary>
    const int Happenings = 10;

    public static void Run(bool withWindow)
    {
        if (withWindow)
            Frames.OpenWindow();
        using (var player = LateGame.Start())
            Judge("level 40 as played", player);
        using (var player = new GamePlayer())
        {
            player.StartBusy(quests: 10, withOffers: true, withEvents: true);
            Frames.Warm(player.Frame);
            Judge("level 30 crowded, ten quests", player);
        }
        using var island = new BusyIsland();
        island.Start();
        Frames.Warm(BusyIsland.Step);
        Limit.Tell("a frame: 3,000 objects in view, 300 timers", Measure(BusyIsland.Step), 2, "ms", MeasureFloor());
    }

    static void Judge(string name, GamePlayer player)
    {
        var bubbles = Stage.Root.GetAllInChildren<FlyResourceView>().Count;
        var (garbage, frame) = (new GarbageWatch(), (Action)player.Frame + Frames.Collect);
        var time = Measure(player.Frame);
        for (var i = 0; i < Count; i++)
        {
            var (pictures, found) = (Pictures, garbage.Found.Count);
            garbage.Watch(frame);

            // A frame that loads a picture is no steady one.
            if (pictures != Pictures && garbage.Found.Count > found)
                garbage.Found.RemoveAt(found);
        }
        Console.WriteLine($"{name}: {string.Join(", ", garbage.Found)}");
        Frames.PrintErrors(player);
        Limit.Tell($"a frame: {name}, {bubbles} bubbles", time, 0.5, "ms", MeasureFloor());
        Limit.Tell($"  of {Count}, those that allocate with no text changed, no picture loaded and nothing saved", garbage.Found.Count, Happenings, "frames");
    }

    static (long, int) Pictures => (AtlasPage.LoadedBytes, AtlasPage.PagesOnTheirWay);

    static double Measure(Action step)
    {
        var frame = step + Frames.Collect;
        return Enumerable.Range(0, Count).Select(_ => Cpu.Time(frame)).Median();
    }

    /// <summary>Ends the game, and leaves its sprites standing.</summary>
    static double MeasureFloor()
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
        return Measure(BusyIsland.Step);
    }
}
