using System.Diagnostics;
using System.Reflection;

namespace TestScenes;

/// <summary>
/// Plays the whole game without a window: starts it, taps and drags by screen position, waits on a clock of its own,
/// closes it and starts it again with what it had stored.
/// </summary>
public sealed partial class GamePlayer : IDisposable
{
    static readonly FieldInfo _writing = typeof(Game).GetField("_writing", BindingFlags.NonPublic | BindingFlags.Static)!;

    public static readonly DateTime FirstMorning = new(2026, 5, 1, 8, 0, 0, DateTimeKind.Utc);

    readonly string _folder = Directory.CreateTempSubdirectory("kovane-player-").FullName;
    readonly LogRecorder _log = new() { NeedsEveryText = true };
    DateTime _now = FirstMorning;
    double _ticks;

    /// <summary>What went wrong since this player began, texts that don't exist included.</summary>
    public List<string> Errors => _log.Errors;

    public ScriptedInput Hand { get; private set; } = null!;

    /// <summary>For the message of a wait in vain: what the server refuses, for one, is only a warning.</summary>
    string Trouble => string.Join('\n', Errors.Concat(_log.Warnings.TakeLast(3)));

    /// <summary>Seconds that a frame takes.</summary>
    public double FrameTime { get; set; } = 1 / 60.0;

    /// <summary>While he only waits, the frames are as long as the stage allows.</summary>
    public bool Dozes { get; set; }

    /// <summary>The game's clock, which goes on while the game is closed.</summary>
    public DateTime Now => _now;

    /// <summary>Without it the game's own story counts as told, so that no quest speaks, pays or locks anything.</summary>
    public bool FollowsTheStory { get; set; }

    public event Action? AfterFrame;

    /// <summary>Each computer has a data folder of its own. He changes over while the game is closed.</summary>
    public string Computer { get; set; } = "data";

    public string DataPath => Path.Combine(_folder, Computer);

    /// <summary>What the game has reported to outside services, oldest first.</summary>
    public List<Report> ReadReports() => Report.ReadAll(DataPath);

    /// <summary>Starts the program as it is after it was installed, or after it was last closed.</summary>
    public void Start()
    {
        Stage.Reset();
        Dice.Seed(1);
        Time.UseClock(() => _now, () => (long)_ticks);
        DataFolder.Open(DataPath);
        Hand = new ScriptedInput(Frame);
        ConnectToServer();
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

    /// <summary>Starts the program and brings the game into a state that would take long to play to.</summary>
    public void StartIn(State state)
    {
        if (state.IsOnline)
            GoOnline();
        if (state.SavedGame != null)
            TakeUp(state.SavedGame);
        StartToIsland();
        state.Apply();
        state.Play?.Invoke(this);
        Wait(0.1);
    }

    public void WaitForIsland()
    {
        WaitFor(() => Game.FieldView != null && Find<Loading>() == null);
        Frame();
    }

    /// <summary>Once would not be enough: an island that starts forgets what was done on it.</summary>
    void KeepStoryTold()
    {
        if (!FollowsTheStory && Game.FieldView != null && Game.Gui != null && Game.Quests is { } quests && quests.GetQuestSettings(Game.Settings.Quests.FirstQuest) != null
            && quests.GetCompleteQuestsCount(Game.CurrentWorld.Name) < quests.GetQuestsCountByWorldName(Game.CurrentWorld.Name))
            States.StoryTold.Apply();
    }

    /// <summary>Closes the window in the proper way.</summary>
    public void Close()
    {
        Stage.Quit();
        Stage.Reset();
    }

    /// <summary>The program is gone from one moment to the next.</summary>
    public void Kill() => Stage.Reset();

    /// <summary>Plays on until a save that the game has asked for is on the disk. It asks for none itself.</summary>
    public void WaitForSave() => Wait(1.1);

    /// <summary>Stops the clock until the save that is being written, if any, is on the disk or has been refused.</summary>
    public static void WaitForDisk()
    {
        if (_writing.GetValue(null) is Task { IsCompleted: false } writing)
            Task.WaitAny(writing);
    }

    /// <summary>The world goes on while the program is closed.</summary>
    public void Away(TimeSpan time)
    {
        _now += time;
        _ticks += time.TotalMilliseconds;
    }

    /// <summary>The player has the game's window minimised for a while.</summary>
    public void Minimize(TimeSpan time)
    {
        Stage.Pause(true);
        Away(time);
        Stage.Pause(false);
    }

    /// <summary>Closes the game, or kills it without a chance to save, and is back on the island after a while.</summary>
    public void ComeBackAfter(TimeSpan time, bool killed = false)
    {
        if (killed)
            Kill();
        else
            Close();
        Away(time);
        StartToIsland();
    }

    /// <summary>Somebody turns the device's clock back.</summary>
    public void SetClockBack(TimeSpan by) => _now -= by;

    public void SetClockAhead(TimeSpan by) => _now += by;

    /// <summary>The device is switched off and on, and its counter of milliseconds begins anew.</summary>
    public void RestartDevice() => _ticks = 0;

    public void Frame()
    {
        _now += TimeSpan.FromSeconds(FrameTime);
        _ticks += FrameTime * 1000;
        KeepStoryTold();
        KeepLessonsGiven();
        KeepOffersAway();
        KeepCalendarShut();
        Stage.Step(FrameTime);

        // This clock outruns any disk. Left alone, a save would end in another frame on every run, and hold up the next.
        WaitForDisk();
        WaitForLine();
        AfterFrame?.Invoke();
    }

    public void Wait(double seconds)
    {
        if (Dozes)
            for (; seconds > FrameTime; seconds -= Time.LongestStep)
                Doze(Math.Min(seconds, Time.LongestStep));
        else
            for (var i = 0; i < seconds / FrameTime; i++)
                Frame();
    }

    double Doze(double seconds)
    {
        (var usual, FrameTime) = (FrameTime, seconds);
        try
        {
            Frame();
            return seconds;
        }
        finally
        {
            FrameTime = usual;
        }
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
                    throw new TimeoutException($"It didn't happen within {atMost} s. {Trouble}");
                Thread.Sleep(10);
            }
            Frame();
        }
    }

    /// <summary>Waits until there is such a dialog, bubble or the like, and gives it.</summary>
    public T WaitFor<T>(double atMost = 10) where T : class
    {
        if (!Happens(() => Find<T>() != null, atMost))
            throw Stuck($"No {typeof(T).Name} appeared within {atMost} s.");
        return Find<T>()!;
    }

    internal bool Happens(Func<bool> condition, double atMost)
    {
        for (var waited = 0.0; waited < atMost;)
        {
            if (condition())
                return true;
            waited += Doze(Dozes && waited > 0 ? Time.LongestStep : FrameTime);
        }
        return false;
    }

    InvalidOperationException Stuck(string why) => new($"{why}\n{Trouble}");

    /// <summary>The first active behaviour of a type, anywhere in the scene.</summary>
    public static T? Find<T>() where T : class => Stage.Find<T>();

    public void Dispose()
    {
        _log.Dispose();
        ExceptionHandler.Unregister();
        Stage.Reset();
        ServiceLog.Stop();
        _ownServer?.Dispose();
        Assets.Close();
        Directory.Delete(_folder, recursive: true);
    }
}
