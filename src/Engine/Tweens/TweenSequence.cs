/*
 * Plays steps on a shared time line: each item has a start time and holds either a tween or a
 * call. Insert takes a tween off the running list, so that only the sequence moves it. Tween.Seek
 * works out loop and time for the whole, and Apply passes the time on to the items, forwards or
 * backwards.
 */
namespace Engine;

/// <summary>Tweens, pauses and calls in a row. The whole can be delayed and looped like any tween.</summary>
public sealed class TweenSequence : Tween
{
    sealed class Item(float start, Tween? tween, Action? call)
    {
        public readonly float Start = start;
        public readonly Tween? Tween = tween;
        public readonly Action? Call = call;
        public bool IsDone;
    }

    readonly List<Item> _items = [];
    float _lastStart;
    float _lastTime;

    TweenSequence(Living? owner) : base(owner, 0, null, null) => Ease(EaseKind.Linear);

    public static TweenSequence Start(Living? owner)
    {
        var sequence = new TweenSequence(owner);
        sequence.Enlist();
        return sequence;
    }

    /// <summary>After everything that is in it so far.</summary>
    public TweenSequence Append(Tween tween) => Insert(Duration, tween);

    /// <summary>Beside the last one that was added.</summary>
    public TweenSequence Join(Tween tween) => Insert(_lastStart, tween);

    public TweenSequence Insert(float time, Tween tween)
    {
        tween.BecomeStep();
        _items.Add(new Item(time, tween, null));
        _lastStart = time;
        // The step's length is read here, so its delay and loops must be set before it is added.
        Duration = Math.Max(Duration, time + tween.WholeDuration);
        return this;
    }

    public TweenSequence Pause(float seconds)
    {
        // A Join after a pause starts with the pause: after a step of 1 second and Pause(0.5),
        // Join starts at 1 and Append at 1.5.
        _lastStart = Duration;
        Duration += seconds;
        return this;
    }

    public TweenSequence Call(Action action)
    {
        _items.Add(new Item(Duration, null, action));
        return this;
    }

    private protected override void Apply(float eased, float time)
    {
        if (time >= _lastTime)
        {
            RunTo(time);
        }
        else if (LoopMode == LoopMode.BackAndForth)
        {
            RunBackTo(time);
        }
        else
        {
            // Time fell, so a new loop has begun. Going from 1.9 to 0.1 in a sequence of 2 seconds
            // first plays the rest up to 2, so that no call or end is skipped.
            RunTo(Duration);
            foreach (var item in _items)
            {
                item.IsDone = false;
                item.Tween?.RestartStep();
            }
            RunTo(time);
        }
        _lastTime = time;
    }

    void RunTo(float time)
    {
        // By index: a call may add further items.
        for (var i = 0; i < _items.Count; i++)
        {
            var item = _items[i];
            // Goes on instead of stopping, as Insert can leave the items out of time order.
            if (item.IsDone || time < item.Start)
                continue;
            item.Tween?.Seek(time - item.Start);
            if (time < item.Start + (item.Tween?.WholeDuration ?? 0))
                continue;
            // Set before the callbacks, so that one which completes the sequence does not run
            // itself again.
            item.IsDone = true;
            item.Call?.Invoke();
            item.Tween?.FinishStep();
        }
    }

    void RunBackTo(float time)
    {
        // Last item first, so that where two steps move the same thing the earlier one has the
        // last word. Calls are left out and stay done.
        for (var i = _items.Count - 1; i >= 0; i--)
            if (_items[i] is { Tween: { } tween } item && time < item.Start + tween.WholeDuration)
            {
                item.IsDone = false;
                tween.Seek(Math.Max(time - item.Start, 0));
            }
    }
}
