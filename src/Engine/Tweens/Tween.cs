namespace Engine;

public enum LoopMode { Restart, BackAndForth, AddUp }

/// <summary>
/// Changes something over time, from the frame after its start on. Its owner is what it belongs to: when that is
/// destroyed, the tween ends quietly. A new tween never stops one that already runs.
/// </summary>
public class Tween
{
    public const float DefaultDuration = 0.35f;

    static readonly List<Tween> _running = [];

    readonly Living? _owner;
    readonly Action<float>? _apply;
    readonly Action? _begin;
    Ease _ease = EaseKind.QuadOut;
    Action? _completed;
    int _loops = 1;
    float _delay;
    float _elapsed;
    bool _unscaled;
    bool _isStep;
    bool _begun;
    bool _isListed;

    /// <summary>
    /// Calls <paramref name="apply"/> every frame with the eased share of the way, which may leave 0 to 1 for a moment.
    /// <paramref name="begin"/> runs once, after the delay: the place to read where things stand.
    /// </summary>
    public static Tween Start(Living? owner, float duration, Action<float> apply, Action? begin = null)
    {
        var tween = new Tween(owner, duration, apply, begin);
        tween.Enlist();
        return tween;
    }

    protected Tween(Living? owner, float duration, Action<float>? apply, Action? begin)
    {
        _owner = owner;
        _apply = apply;
        _begin = begin;
        Duration = Math.Max(duration, 0);
    }

    public float Duration { get; protected set; }
    public bool IsRunning { get; private set; } = true;
    private protected LoopMode LoopMode { get; private set; }

    // ---- set-up

    public Tween Ease(Ease ease)
    {
        _ease = ease;
        return this;
    }

    public Tween Delay(float seconds)
    {
        _delay = seconds;
        return this;
    }

    /// <summary>Repeats so many times in all; -1 without end.</summary>
    public Tween Loops(int count, LoopMode mode = LoopMode.Restart)
    {
        (_loops, LoopMode) = (count, mode);
        return this;
    }

    /// <summary>Runs on real time, also while the game is frozen.</summary>
    public Tween Unscaled()
    {
        _unscaled = true;
        return this;
    }

    public Tween WhenDone(Action action)
    {
        _completed += action;
        return this;
    }

    // ---- control

    /// <summary>Ends it where it stands, without its end callback.</summary>
    public void Stop() => IsRunning = false;

    /// <summary>Plays it from its start for so long, whether it runs or has ended. What moves all day needs no new tween each time.</summary>
    public void Restart(float duration)
    {
        (Duration, _elapsed, _begun, IsRunning) = (Math.Max(duration, 0), 0, false, true);
        if (!_isListed)
            Enlist();
    }

    /// <summary>Jumps to the end.</summary>
    public void Complete(bool withCallback = true)
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        if (_loops > 0)
            Seek(_delay + Duration * _loops);
        if (withCallback)
            _completed?.Invoke();
    }

    public static bool IsPlaying(Living owner)
    {
        foreach (var tween in _running)
            if (tween.IsRunning && tween._owner == owner)
                return true;
        return false;
    }

    public static void StopAll(Living owner)
    {
        foreach (var tween in _running)
            if (tween._owner == owner)
                tween.Stop();
    }

    public static void CompleteAll(Living owner, bool withCallbacks = true)
    {
        for (var i = 0; i < _running.Count; i++)
            if (_running[i]._owner == owner)
                _running[i].Complete(withCallbacks);
    }

    // ---- steps

    internal static void Step()
    {
        var count = _running.Count;
        for (var i = 0; i < count; i++)
        {
            try
            {
                _running[i].Advance();
            }
            catch (Exception exception)
            {
                _running[i].Stop();
                Log.Exception(exception);
            }
        }
        _running.RemoveAll(static tween => !(tween._isListed = tween.IsRunning));
    }

    internal static void Reset() => _running.Clear();

    internal void Enlist()
    {
        _isListed = true;
        _running.Add(this);
    }

    /// <summary>Hands the tween to a sequence, which moves it from now on.</summary>
    internal void BecomeStep()
    {
        _isStep = true;
        _running.Remove(this);
    }

    internal float WholeDuration => _loops < 0 ? float.PositiveInfinity : _delay + Duration * _loops;

    bool IsOrphan => _owner is { IsDestroyed: true };

    void Advance()
    {
        if (!IsRunning || _isStep)
            return;
        if (IsOrphan)
        {
            Stop();
            return;
        }
        _elapsed += _unscaled ? Time.UnscaledDelta : Time.Delta;
        if (_elapsed < WholeDuration)
            Seek(_elapsed);
        else
            Complete();
    }

    /// <summary>Puts everything where it belongs at a time since the start, delay included.</summary>
    internal virtual void Seek(float time)
    {
        var own = time - _delay;
        if (own < 0 || IsOrphan)
            return;
        if (!_begun)
        {
            _begun = true;
            _begin?.Invoke();
        }

        var loop = Duration > 0 ? (int)(own / Duration) : _loops;
        var share = Duration > 0 ? own / Duration - loop : 0;
        if (_loops > 0 && loop >= _loops)
            (loop, share) = (_loops - 1, 1);

        if (LoopMode == LoopMode.BackAndForth && loop % 2 == 1)
            share = 1 - share;
        Apply(_ease.Evaluate(share, Duration) + (LoopMode == LoopMode.AddUp ? loop : 0), share * Duration);
    }

    private protected virtual void Apply(float eased, float time) => _apply!(eased);

    /// <summary>For sequences: the end callback, once, when the step's time is over.</summary>
    internal void FinishStep()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        _completed?.Invoke();
    }

    internal void RestartStep() => (IsRunning, _begun) = (true, false);
}
