using System.Diagnostics;
using System.Numerics;

namespace TestScenes;

/// <summary>
/// Plays the whole game without a window: starts it, taps and drags by screen position, waits on a clock of its own,
/// closes it and starts it again with what it had stored.
/// </summary>
public sealed class GamePlayer : IDisposable
{
    const double FrameTime = 1 / 60.0;

    readonly string _folder = Directory.CreateTempSubdirectory("kovane-player-").FullName;
    readonly LogRecorder _log = new();
    DateTime _now = new(2026, 5, 1, 8, 0, 0, DateTimeKind.Utc);
    double _ticks;

    /// <summary>What went wrong since this player began.</summary>
    public List<string> Errors => _log.Errors;

    public ScriptedInput Hand { get; private set; } = null!;

    public string DataPath => Path.Combine(_folder, "data");

    /// <summary>Starts the program as it is after it was installed, or after it was last closed.</summary>
    public void Start()
    {
        Stage.Reset();
        Dice.Seed(1);
        Time.UseClock(() => _now, () => (long)_ticks);
        DataFolder.Open(DataPath);
        Hand = new ScriptedInput(Frame);
        Game.Launch();
    }

    /// <summary>Starts the program, agrees to whatever it asks and waits for the island.</summary>
    public void StartToIsland()
    {
        Start();
        WaitFor(() => Find<Loading>() != null);
        if (Find<GDPRDialog>() is { } consent)
            Tap(consent.Object.GetAllInChildren<Button>().Last());
        WaitForIsland();
    }

    public void WaitForIsland()
    {
        WaitFor(() => Game.FieldView != null && Find<Loading>() == null);
        Frame();
    }

    /// <summary>Closes the window in the proper way.</summary>
    public void Close()
    {
        Stage.Quit();
        Stage.Reset();
    }

    /// <summary>The program is gone from one moment to the next.</summary>
    public void Kill() => Stage.Reset();

    /// <summary>The world goes on while the program is closed.</summary>
    public void Away(TimeSpan time)
    {
        _now += time;
        _ticks += time.TotalMilliseconds;
    }

    /// <summary>Somebody turns the device's clock back.</summary>
    public void SetClockBack(TimeSpan by) => _now -= by;

    public void Frame()
    {
        _now += TimeSpan.FromSeconds(FrameTime);
        _ticks += FrameTime * 1000;
        Stage.Step(FrameTime);
    }

    public void Wait(double seconds)
    {
        for (var i = 0; i < seconds / FrameTime; i++)
            Frame();
    }

    /// <summary>Waits on the game's clock. Files are written in real time, so a slow disk gets some more of that.</summary>
    public void WaitFor(Func<bool> condition, double atMost = 30)
    {
        var start = Stopwatch.GetTimestamp();
        for (var waited = 0.0; !condition(); waited += FrameTime)
        {
            if (waited > atMost)
            {
                if (Stopwatch.GetElapsedTime(start).TotalSeconds > 15)
                    throw new TimeoutException($"It didn't happen within {atMost} s. {string.Join('\n', Errors)}");
                Thread.Sleep(10);
            }
            Frame();
        }
    }

    /// <summary>The first active behaviour of a type, anywhere in the scene.</summary>
    public static T? Find<T>() where T : class => Stage.Find<T>();

    public void Tap(Vector2 pixel) => Hand.Click(pixel);

    /// <summary>Taps the middle of an interface element, once it stands still.</summary>
    public void Tap(Behaviour element)
    {
        var place = Vector2.Zero;
        WaitFor(() =>
        {
            var last = place;
            place = element.Object.Position.XY();
            return place == last;
        });
        Hand.Click(element.Object);
    }

    /// <summary>Taps the button with this name in a window.</summary>
    public void Answer(WindowBehaviour? window, string button)
    {
        ArgumentNullException.ThrowIfNull(window);
        Tap(window.Object.GetAllInChildren<Button>().Find(found => found.Object.Name == button)
            ?? throw new InvalidOperationException($"There is no button \"{button}\": {TextsOf(window)}"));
    }

    public static string TextsOf(Behaviour element) => string.Join(" | ", element.Object.GetAllInChildren<Label>().Select(label => label.Text));

    public void Dispose()
    {
        _log.Dispose();
        ExceptionHandler.Unregister();
        Stage.Reset();
        Assets.Close();
        Directory.Delete(_folder, recursive: true);
    }
}
