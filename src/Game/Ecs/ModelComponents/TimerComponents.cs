namespace VazuZududuv;

/// <summary>
/// A countdown on the game's clock. The timer systems take it away once it has run out, and its absence is what the other
/// systems look for. A frozen one stands still and never completes.
/// </summary>
public struct Timer : IComponent, ISerializable
{
    public DateTime StartTime;
    public TimeSpan Length;
    bool _isFrozen;
    TimeSpan _frozenPassed;

    public Timer(TimeSpan length) : this(TimeSpan.Zero, length) { }

    public Timer(int seconds) : this(TimeSpan.FromSeconds(seconds)) { }

    /// <summary>A countdown of which a part has passed already.</summary>
    public Timer(TimeSpan passed, TimeSpan length)
    {
        StartTime = Game.Now - passed;
        Length = length;
    }

    public readonly TimeSpan Passed => _isFrozen ? _frozenPassed : Game.Now - StartTime;

    /// <summary>Negative once it is overdue.</summary>
    public readonly TimeSpan Remain => Length - Passed;

    /// <summary>How much of it has passed, from 0 to 1.</summary>
    public readonly float Share => Length > TimeSpan.Zero ? Math.Clamp((float)(Passed / Length), 0, 1) : 1;

    public readonly bool IsCompleted => !_isFrozen && Remain <= TimeSpan.Zero;

    public bool IsFrozen
    {
        readonly get => _isFrozen;
        set
        {
            if (value == _isFrozen)
                return;
            if (value)
                _frozenPassed = Passed;
            else
                StartTime = Game.Now - _frozenPassed;
            _isFrozen = value;
        }
    }

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref _isFrozen, "frozen");
        if (!_isFrozen)
            serializer.Serialize(ref StartTime, "start");
        serializer.Serialize(ref Length, "length");
        if (_isFrozen)
            serializer.Serialize(ref _frozenPassed, "passed");
    }
}

/// <summary>The moment from which a recovering resource counts its next unit.</summary>
public struct RecoveryDateTime(DateTime value) : IComponent, ISerializable
{
    public DateTime Value = value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);

    public static implicit operator DateTime(RecoveryDateTime recovery) => recovery.Value;
    public static implicit operator RecoveryDateTime(DateTime value) => new(value);
}
