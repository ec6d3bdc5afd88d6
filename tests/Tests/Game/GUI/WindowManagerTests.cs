/*
 * Checks how the window manager chooses between opening a window at once and letting it wait, and
 * how waiting ones move up. Every test has a manager of its own and gives it plain `Note` windows
 * through `OpenQueued`. A waiting window opens some frames after the one before it was closed, so
 * the numbers given to `Frames` are part of what is tested.
 */
namespace Tests;

/// <summary>Which dialog may open over which, and what happens behind them.</summary>
public sealed class WindowManagerTests : StageTest
{
    sealed class Note : WindowBehaviour
    {
        public override bool NeedBlur => false;
    }

    readonly WindowBehaviour.Manager _manager = new();

    static Note New(string name)
    {
        var note = new SceneObject(name);
        note.MakeGui();
        return note.Add<Note>();
    }

    /// <summary>
    /// The order is no plain comparison: `OnTop` opens over its equal, but `Low` and
    /// `OnTopUltimate` wait behind theirs.
    /// </summary>
    [Theory]
    [InlineData(WindowPriority.Low, WindowPriority.Low, false)]
    [InlineData(WindowPriority.Low, WindowPriority.OnTop, true)]
    [InlineData(WindowPriority.OnTop, WindowPriority.OnTop, true)]
    [InlineData(WindowPriority.Quest, WindowPriority.OnTop, false)]
    [InlineData(WindowPriority.Quest, WindowPriority.OnTopUltimate, true)]
    [InlineData(WindowPriority.OnTopUltimate, WindowPriority.OnTopUltimate, false)]
    public void A_window_opens_over_another_or_waits(WindowPriority open, WindowPriority next, bool opens)
    {
        _manager.OpenQueued(New("first"), open);
        var second = New("second");
        _manager.OpenQueued(second, next);
        Assert.Equal(opens, second.IsOpen);
        Assert.Equal(!opens, _manager.HasAnyWindowInQueue());
    }

    [Fact]
    public void Waiting_windows_open_one_by_one_after_the_last_was_closed()
    {
        var (a, b, c) = (New("a"), New("b"), New("c"));
        _manager.OpenQueued(a, WindowPriority.Low);
        _manager.OpenQueued(b, WindowPriority.Low);
        // Queuing `b` twice must not leave a second entry behind.
        _manager.OpenQueued(b, WindowPriority.Low);
        _manager.OpenQueued(c, WindowPriority.Low);

        a.Close();
        Frames(20);
        Assert.False(a.Exists());
        // `a` is gone by now, yet the next window takes still more frames to open.
        Assert.False(b.IsOpen);
        Frames(20);
        Assert.True(b.IsOpen);
        Assert.False(c.IsOpen);

        // A hard close removes the object at once, without frames.
        b.Close(hard: true);
        Assert.False(b.Exists());
        c.Object.Destroy();
        Frames(60);
        Assert.False(_manager.HasOpen());
        Assert.False(_manager.HasAnyWindowInQueue());
    }

    [Fact]
    public void A_window_that_was_destroyed_while_it_waited_holds_up_nobody()
    {
        var (open, gone, last) = (New("open"), New("gone"), New("last"));
        foreach (var note in new[] { open, gone, last })
            _manager.OpenQueued(note, WindowPriority.Low);
        gone.Object.Destroy();
        open.Close();
        Frames(40);
        Assert.True(last.IsOpen);
    }

    [Fact]
    public void A_window_is_found_by_its_type_until_it_closes()
    {
        var note = New("note");
        _manager.OpenQueued(note, WindowPriority.OnTop);
        Assert.True(_manager.HasWindow(typeof(Note)));
        Assert.True(_manager.TryGet<WindowBehaviour>(out var found));
        Assert.Same(note, found);
        // The manager forgets the window within this call; no frame is needed.
        _manager.CloseAll();
        Assert.False(_manager.HasWindow(typeof(Note)));
    }
}
