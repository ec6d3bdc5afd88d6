namespace Bench;

/// <summary>
/// A whole frame with 10,000 moving sprites, beside the same quads in the same order drawn by bare calls. They take turns,
/// and the times are those of the whole process, because a software renderer draws on threads of its own.
/// </summary>
static class DrawingProbe
{
    const int Turns = 20;

    public static void Run()
    {
        var scene = new DrawingScene();
        var turns = Enumerable.Range(0, 2 * Turns).Select(_ => (Bare: Measure(scene.DrawBare), Stage: Measure(scene.DrawStage))).ToList()[Turns..];
        var (bare, stage) = (turns.Select(turn => turn.Bare.Time).Median(), turns.Select(turn => turn.Stage.Time).Median());
        Limit.Tell($"10,000 sprites: {stage:0} ms in {Engine.Painter.DrawCalls} draw calls, by bare calls {bare:0} ms", stage / bare, 1.25, "floors");
        Limit.Tell("  allocated", turns.Max(turn => turn.Stage.Bytes), 0, "B");
    }

    static (double Time, long Bytes) Measure(Action frame)
    {
        var (start, before) = (Cpu.OfProcess, GC.GetAllocatedBytesForCurrentThread());
        frame();
        return (Cpu.OfProcess - start, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
