using BenchmarkDotNet.Attributes;
using VazuZududuv;
using Stage = Engine.Stage;

namespace Bench;

/// <summary>
/// What a save of the busy island takes from the frame in which it happens: at most 15 ms. The floor is the same frame
/// without one. Another thread writes the files.
/// </summary>
[SimpleJob(warmupCount: 20, iterationCount: 60, invocationCount: 1)]
[MinColumn, MedianColumn, HideColumns("Job", "Error", "StdDev", "RatioSD")]
public class SaveBench
{
    readonly BusyIsland _island = new();

    [GlobalSetup]
    public void Setup() => _island.Start();

    [GlobalCleanup]
    public void CleanUp() => _island.Dispose();

    /// <summary>The player has done something since the last save, and that one is on the disk.</summary>
    [IterationSetup]
    public void Play()
    {
        Game.SaveForce();
        foreach (var (entity, position) in Game.HomeWorld.Group().Enumerate<Position>().Take(100).ToList())
            entity.Set(position);
    }

    [Benchmark(Baseline = true)]
    public void Frame() => Stage.Step(1.1);

    [Benchmark]
    public void FrameWithSave()
    {
        Game.Save();
        Stage.Step(1.1);
    }

    /// <summary>As when the window is closed: the game waits for the disk.</summary>
    [Benchmark]
    public bool SaveAndWait() => Game.SaveForce();
}
