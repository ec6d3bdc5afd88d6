using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;

namespace Bench;

/// <summary>
/// What the interface costs in a frame before the first draw call: input, callbacks, layout, sorting and batching of a full
/// dialog over a full HUD. At most 1 ms and 0 bytes while nothing changes. The floor is the same frame without them.
/// </summary>
[MemoryDiagnoser]
public class GuiBench
{
    Label[] _numbers = [];
    GuiRect _content = null!;
    int _frame;

    [GlobalSetup(Target = nameof(EmptyFrame))]
    public void SetUpEmpty()
    {
        Stage.Reset();
        new SceneObject("camera").Add<Camera>().Size = 5.4f;
        _ = new ScriptedInput(Frame);
        Frame();
    }

    [GlobalSetup(Targets = [nameof(FullInterface), nameof(Counting), nameof(Scrolling)])]
    public void SetUpFull()
    {
        SetUpEmpty();
        Assets.Open();
        var canvas = SampleInterface.Add();
        _numbers = [.. canvas.GetAllInChildren<Label>().Take(10)];
        _content = Stage.Find<ScrollView>()!.Content!.Gui!;
        Console.WriteLine($"{canvas.GetAllInChildren<GuiGraphic>().Count} elements, {canvas.GetAllInChildren<Label>().Count} labels");
        for (var i = 0; i < 10; i++)
            Frame();
    }

    [Benchmark(Baseline = true)]
    public void EmptyFrame() => Frame();

    [Benchmark, AtMost(1, "ms")]
    public void FullInterface() => Frame();

    /// <summary>Ten counters show another number in every frame.</summary>
    [Benchmark, AtMost(1, "ms")]
    public void Counting()
    {
        Span<char> text = stackalloc char[11];
        foreach (var number in _numbers)
        {
            _frame.TryFormat(text, out var length);
            number.SetText(text[..length]);
        }
        Frame();
    }

    /// <summary>The dialog's content, most of all elements, moves in every frame.</summary>
    [Benchmark, AtMost(1, "ms")]
    public void Scrolling()
    {
        _content.AnchoredPosition = new Vector2(0, _frame % 400);
        Frame();
    }

    void Frame()
    {
        _frame++;
        Stage.Step(1 / 60.0);
        Camera.Main!.Collect(DrawingList.Prepare());
    }
}
