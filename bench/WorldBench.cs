using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;
using Flow;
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
    const int Objects = 3000;
    const int Timers = 300;

    static readonly string[] Kinds = ["oak", "thistle", "boulder", "berry_bush", "lamp_post", "kitchen"];

    readonly string _folder = Directory.CreateTempSubdirectory("kovane-bench-").FullName;

    [GlobalSetup]
    public void Setup()
    {
        Stage.Reset();
        DataFolder.Open(_folder);
        File.WriteAllText(Path.Combine(_folder, "gdpr.txt"), "1");
        _ = new ScriptedInput(Step);
        Game.Launch();
        while (Game.FieldView == null)
            Step();
        Fill();
        for (var i = 0; i < 300; i++)
            Step();
        var views = Game.HomeWorld.Group<PrefabView>().GetCount();
        Console.WriteLine($"{views} objects, {Game.HomeWorld.Group<Timer>().GetCount()} timers, {Game.HomeWorld.Group().GetCount()} entities");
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
    public void CleanUp() => Directory.Delete(_folder, recursive: true);

    /// <summary>All in the part of the island that the camera sees.</summary>
    static void Fill()
    {
        var (world, field) = (Game.HomeWorld, Game.FieldView!);
        world.Group<HeroView>().ForeachDeprecated(static hero => hero.Destroy());
        var middle = field.WorldToFieldPosition(Camera.Main!.Object.Position.XY());
        for (var i = world.Group<PrefabView>().GetCount(); i < Objects; i++)
        {
            Game.Settings.TryGet(Kinds[i % Kinds.Length], out Entity kind);
            var entity = world.CreateEntity(kind);
            entity.Set(new Position(middle.X - 6 + i % 13, middle.Y - 6 + i / 13 % 13));
            entity.Set(new Serializable("Obstacles"));
            if (i % (Objects / Timers) == 0)
                entity.Set(new Timer(100_000));
            field.AddEntity(entity);
        }
        while (world.Group<Timer>().GetCount() is var count && count < Timers)
            foreach (var entity in world.Group<Obstacle, Without<Timer>>().Enumerate())
            {
                entity.Set(new Timer(100_000));
                if (++count >= Timers)
                    break;
            }
    }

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

    static void Step() => Stage.Step(1 / 60.0);
}
