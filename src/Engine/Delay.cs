namespace Engine;

/// <summary>
/// Calls that happen later, each with a handle that takes it back. A call that belongs to something ends with it. A delay
/// of nothing runs in a later frame, never at once. An exception in a call ends only that call.
/// </summary>
public static class Delay
{
    sealed class Call(Action action, double due, double period, bool unscaled, long notBefore, Living? owner) : IDisposable
    {
        public readonly Action Action = action;
        public readonly double Period = period;
        public readonly bool Unscaled = unscaled;
        public readonly long NotBefore = notBefore;
        public double Due = due;
        bool _isOver;

        public bool IsOver => _isOver || owner is { IsDestroyed: true };

        public void Dispose() => _isOver = true;
    }

    static readonly List<Call> _calls = [];

    /// <summary>Calls after so many seconds of game time.</summary>
    public static IDisposable After(double seconds, Action action, Living? owner = null) => Add(action, seconds, 0, unscaled: false, owner);

    /// <summary>Calls after so many real seconds, also while the game is frozen.</summary>
    public static IDisposable AfterRealTime(double seconds, Action action, Living? owner = null) => Add(action, seconds, 0, unscaled: true, owner);

    public static IDisposable NextFrame(Action action, Living? owner = null) => Add(action, 0, 0, unscaled: true, owner);

    /// <summary>Calls again and again, the first time after one period.</summary>
    public static IDisposable Every(double seconds, Action action, Living? owner = null) => Add(action, seconds, seconds, unscaled: false, owner);

    static Call Add(Action action, double seconds, double period, bool unscaled, Living? owner)
    {
        var now = unscaled ? Time.SinceStartup : Time.Now;
        var call = new Call(action, now + seconds, period, unscaled, Stage.Frame + 1, owner);
        _calls.Add(call);
        return call;
    }

    internal static void Step()
    {
        var count = _calls.Count;
        for (var i = 0; i < count; i++)
        {
            var call = _calls[i];
            if (call.IsOver || Stage.Frame < call.NotBefore || (call.Unscaled ? Time.SinceStartup : Time.Now) < call.Due)
                continue;
            if (call.Period > 0)
                call.Due += call.Period;
            else
                call.Dispose();
            try
            {
                call.Action();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
        _calls.RemoveAll(static call => call.IsOver);
    }

    internal static void Reset() => _calls.Clear();
}
