namespace TestScenes;

/// <summary>
/// Plays at random and finds what lies between the features: errors, dead ends, and what a kill doubles or leaves behind.
/// He knows no dialog by name: he looks for what can be touched. The same game and seed give the same run.
/// </summary>
public sealed partial class RestlessPlayer : IDisposable
{
    /// <summary>He is quick, so a machine that draws 30 frames a second gives him twice the play for the time.</summary>
    const double FrameTime = 1 / 30.0;

    /// <summary>While he only waits, the machine is slower still.</summary>
    const double IdleFrameTime = 1 / 8.0;

    readonly GamePlayer _player;
    readonly (int Width, int Height, bool IsFull) _screen = (Screen.Width, Screen.Height, Engine.Window.IsFullScreen);
    readonly RestlessTally _tally;
    readonly Random _random;
    int _step;

    /// <summary>The game's own start adds what a prepared game has skipped, such as the animals of its level.</summary>
    bool _hasRestarted;

    Random? _loadedDice;

    public RestlessPlayer(int seed, bool followsTheStory, RestlessTally tally)
    {
        // The window outlasts a game, and a run must not depend on the one before it.
        SetWindow((int)Screen.DesignSize.X, (int)Screen.DesignSize.Y, isFull: false);
        _player = new GamePlayer { FrameTime = FrameTime, FollowsTheStory = followsTheStory, TakesLessons = followsTheStory, KeepsStepWithServer = true };
        (_random, _tally) = (new Random(seed), tally);
        _player.AfterFrame += AfterFrame;
    }

    /// <summary>What he did, a line a move.</summary>
    public List<string> Trail { get; } = [];

    ScriptedInput Hand => _player.Hand;

    static bool IsOnIsland => Game.FieldView?.Gui != null && Game.CurrentWorld is { Loaded: true } && Game.Gui != null;

    static bool IsWindowOpen => Game.Gui?.WindowManager.HasAnyWindow() == true;

    /// <summary>Throws at the first thing that is wrong.</summary>
    public void Play(State game, int steps)
    {
        _player.SeeCalendar();
        _player.StartIn(game);
        ComeBack(TimeSpan.Zero, killed: false);
        Play(steps);
    }

    /// <summary>Begins at a screen that chance would seldom lead him to.</summary>
    public void Play(GalleryCase screen, int steps)
    {
        _player.StartIn(screen.State!);
        screen.Open(_player);
        Play(steps);
    }

    void Play(int steps)
    {
        for (_step = 1; _step <= steps; _step++)
        {
            var purse = Belongings.Purse();
            ChooseMove()();
            if (_hasRestarted && IsOnIsland && Belongings.Purse() != purse && Chance(All<Removing>().Count > 0 ? 0.5 : 0.1))
                KillSoon();
            Pause();
            _tally.Look();
            CheckAmounts();
        }
        ComeToRest();
        _tally.Read(_player.DataPath);
    }

    Action ChooseMove()
    {
        if (!IsOnIsland)
            return TouchElement;
        var (isFree, isPlacing) = (!IsWindowOpen, Game.FieldView!.IsPlacing);
        var isUnderWay = Busy().Any() || Game.Gui!.DropProfit.IsFlying || Game.Gui.WindowManager.HasAnyWindowInQueue();
        return Pick<(Action Move, double Weight)>(
        [
            (TouchElement, isFree && !SeesSomethingNew() ? 14 : 80),
            (TapThing, isFree ? 40 : 2),
            (LiftThing, isFree ? 3 : 0),
            (CarryLifted, isPlacing ? 30 : 0),
            (FollowLesson, GamePlayer.LessonStep != null ? 50 : 0),
            (TapAnywhere, 3),
            (DragAnywhere, 2),
            (Zoom, 1),
            (Type, GamePlayer.Find<TextInput>() != null ? 15 : 0.3),
            (Escape, isFree ? 1 : 5),
            (Dawdle, 3),
            (Resize, 0.2),
            (ComeToRest, 1),
            (LetHoursPass, 0.6),
            (Restart, isUnderWay ? 1.5 : 0.3),
            (KillAndCompare, !_hasRestarted ? 0 : isUnderWay ? 4 : 0.3),
            (KillAfterPayment, _hasRestarted && Busy().Any() ? 8 : 0),
        ], choice => choice.Weight).Move;
    }

    /// <summary>Mostly long enough for a window to open, often too short.</summary>
    void Pause()
    {
        if (Chance(0.25))
            Hand.Wait(_random.Next(4));
        else
            Idle(0.3 + 0.4 * _random.NextDouble());
    }

    void Idle(double seconds) => Idly(() => _player.Wait(seconds));

    void Idly(Action wait)
    {
        var before = _player.FrameTime;
        _player.FrameTime = IdleFrameTime;
        wait();
        _player.FrameTime = before;
    }

    /// <summary>The disk's speed must not decide in which frame the next save begins, or no run would replay.</summary>
    void AfterFrame()
    {
        GamePlayer.WaitForDisk();
        if (_loadedDice != null)
            Dice.Use(_loadedDice);
        if (_player.Errors.Count > 0)
            throw new InvalidOperationException($"The game logged: {string.Join('\n', _player.Errors.Distinct())}");
    }

    void Note(string move) => Trail.Add($"{_step,4} {_player.Now:HH:mm:ss.f} {move}");

    bool Chance(double chance) => _random.NextDouble() < chance;

    T Any<T>(IReadOnlyList<T> items) => items[_random.Next(items.Count)];

    T Pick<T>(IReadOnlyList<T> items, Func<T, double> weightOf)
    {
        var drawn = _random.NextDouble() * items.Sum(weightOf);
        return items.FirstOrDefault(item => (drawn -= weightOf(item)) < 0, items[^1]);
    }

    static void SetWindow(int width, int height, bool isFull)
    {
        if (Engine.Window.IsFullScreen != isFull)
            Engine.Window.SetMode(width, height, isFull);
        Screen.SetSize(width, height);
    }

    public void Dispose()
    {
        _player.Dispose();
        SetWindow(_screen.Width, _screen.Height, _screen.IsFull);
    }
}
