using BenchmarkDotNet.Attributes;

namespace Bench;

/// <summary>A whole frame with 10,000 moving sprites, beside the same quads in the same order drawn by bare calls.</summary>
[MemoryDiagnoser]
public class Drawing
{
    DrawingScene _scene = null!;

    [GlobalSetup]
    public void Open() => _scene = new DrawingScene();

    [Benchmark(Baseline = true)]
    public void BareCalls() => _scene.DrawBare();

    [Benchmark]
    public void Stage() => _scene.DrawStage();
}
