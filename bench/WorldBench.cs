using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;
using VazuZududuv;
using Stage = Engine.Stage;
using Timer = VazuZududuv.Timer;

namespace Bench;

/// <summary>
/// What the island costs in a frame before the first draw call, with 3,000 objects in view and 300 timers running: at most
/// 2 ms, and 0 bytes while nothing happens. The floor is the same frame of the stage without the game in it.
/// </summary>
[MemoryDiagnoser, ShortRunJob, HideColumns("Job", "IterationCount", "LaunchCount", "WarmupCount", "Error", "StdDev", "RatioSD")]
public class WorldBench
{
    readonly BusyIsland _island = new();

    [GlobalSetup]
    public void Setup()
    {
        _island.Start();
        for (var i = 0; i < 300; i++)
            Step();
        Console.WriteLine($"{Game.HomeWorld.Group<PrefabView>().GetCount()} objects, {Game.HomeWorld.Group<Timer>().GetCount()} timers");
    }

    [GlobalSetup(Target = nameof(Floor))]
    public void SetupFloor()
    {
        Setup();
        var sprites = new List<(Sprite? Sprite, Vector3 Position, int Order)>();
        foreach (var renderer in Game.FieldView!.Container.GetAllInChildren<SpriteRenderer>())
            sprites.Add((renderer.Sprite, renderer.Object.Position, renderer.Order));
        var camera = Camera.Main!.Object.Position;
        Stage.Reset();
        new SceneObject("camera") { Position = camera }.Add<Camera>().Size = 6;
        _ = new ScriptedInput(Step);
        foreach (var (sprite, position, order) in sprites)
        {
            var renderer = new SceneObject("") { Position = position }.Add<SpriteRenderer>();
            (renderer.Sprite, renderer.Order) = (sprite, order);
        }
        Step();
    }

    [GlobalCleanup]
    public void CleanUp() => _island.Dispose();

    [Benchmark(Baseline = true)]
    public void Floor() => Frame();

    [Benchmark]
    public void WorldStep()
    {
        Game.HomeWorld.IdleUpdate();
        Game.HomeWorld.Update();
        Game.HomeWorld.PostUpdate();
    }

    [Benchmark]
    public void Frame()
    {
        Step();
        Camera.Main!.Collect(DrawingList.Prepare());
    }

    static void Step() => BusyIsland.Step();
}
