/*
 * Measures path finding and reachability on the game's own home map. Setup registers content and
 * components, fills the static Game with what the field needs, creates the map's objects in the
 * home world and only then initializes the field over them. The benchmarks ask that one field
 * again and again, while Floor floods a flat grid of 48 by 48 cells for comparison. Their limits
 * are fixed times, not multiples of the floor.
 */
using System.Text.Json;
using BenchmarkDotNet.Attributes;
using Engine;
using Flow;
using VazuZududuv;
using FlowWorld = Flow.World;
using World = VazuZududuv.World;

namespace Bench;

/// <summary>Ways and reach on Kettle, with everything on it, beside one plain flood over as many cells. None may take longer than a whole steady frame.</summary>
[MemoryDiagnoser, HideColumns("Job", "IterationCount", "LaunchCount", "WarmupCount", "Error", "StdDev", "RatioSD")]
public class FieldBench
{
    static readonly Cell Door = new(13, 21), Gate = new(13, 31);

    /// <summary>
    /// Reused by the path benchmarks, because a new list in each call would count as an allocation,
    /// and none is allowed here.
    /// </summary>
    readonly List<Cell> _path = [];
    readonly Queue<int> _wave = new();
    readonly bool[] _seen = new bool[48 * 48];
    Field _field = null!;
    Entity _work;
    Entity _farAway;

    [GlobalSetup]
    public void Setup()
    {
        GameContent.Register();
        Assets.Open();
        FlowWorld.Register(ComponentRegistry.Table);
        Game.HomeWorld = Game.CurrentWorld = new World(Game.HomeIslandName);
        Game.BalanceManager = new BalanceManager(false, false, AbGroupType.A, withGlobalContainer: true);
        Game.Settings = new SettingsWorld(Game.BalanceManager);
        (Game.Quests, Game.PlayerProfile, Game.IslandsController) = (new Quests(), new PlayerProfile(), new IslandsController());

        FlowWorld.Deserialize("""{"version":2000000,"objects":{}}"""u8.ToArray(), Game.HomeWorld, []);
        var player = Game.HomeWorld.CreateEntity();
        player.Add(new GlobalSingleton());
        player.Add(new PlayerLevel(40));
        using var map = JsonDocument.Parse(BalanceManager.ReadMapTextAsset(Game.HomeIslandName)!);
        // Objects whose settings are not known to the game are left out, so the field holds just
        // what could be created.
        foreach (var group in map.RootElement.GetProperty("objects").EnumerateObject())
            foreach (var json in group.Value.EnumerateArray())
                if (Game.Settings.TryGet((Settings)json.GetProperty("Settings").GetGuid(), out Entity kind))
                    Game.HomeWorld.CreateEntity(kind).Set(new Position(json.GetProperty("Position").GetProperty("x").GetInt32(), json.GetProperty("Position").GetProperty("y").GetInt32()));

        _field = Game.FieldView = new SceneObject("Field").Add<Field>();
        _field.InjectWorld(Game.HomeWorld);
        _field.OnInitialized();
        // Looked up once, after the field has its world and is initialized, so that the search for
        // the entity stays out of the measured time.
        _work = _field.GetEntity(new Cell(11, 23));
        _farAway = _field.GetEntity(new Cell(46, 22));
        // Nobody listens to what the field reports.
        Game.CurrentWorld = null!;
    }

    [Benchmark(Baseline = true)]
    public int Floor()
    {
        // Only the marks need clearing between calls, since the loop below runs until the queue is
        // empty.
        Array.Clear(_seen);
        _wave.Enqueue(0);
        var count = 0;
        while (_wave.TryDequeue(out var cell))
        {
            count++;
            // Cells are numbered row by row, so 48 leads to the next row. From cell 0 the steps
            // reach 1 and 48, while -1 and -48 fall outside 0 to 2303 and are dropped.
            foreach (var step in (ReadOnlySpan<int>)[1, 48, -1, -48])
                if (cell + step is >= 0 and < 48 * 48 and var next && !_seen[next])
                {
                    _seen[next] = true;
                    _wave.Enqueue(next);
                }
        }
        return count;
    }

    [Benchmark, AtMost(500, "µs")] public bool WalkToTheGate() => _field.FindPath(Door, Gate, _path, false, true, false).IsSuccess;
    [Benchmark, AtMost(500, "µs")] public bool WalkToWork() => _field.FindPathToObstacle(Door, _work, _path);
    [Benchmark, AtMost(500, "µs")] public Entity WhatBlocksTheFarthestRock() => _field.FindBlockedEntityByPath(_farAway);
    [Benchmark, AtMost(500, "µs")] public void AllThatCanBeReached() => _field.UpdateReachable(fullUpdate: true);
}
