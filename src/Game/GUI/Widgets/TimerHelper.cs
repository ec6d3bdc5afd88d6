namespace VazuZududuv;

/// <summary>A countdown in a label, which is written anew only when it says something new.</summary>
public struct TimerHelper(Label? text)
{
    long _lastSeconds = -1;
    TimeText _shown;

    /// <summary>True when another second began.</summary>
    public bool Update(TimeSpan remaining)
    {
        var seconds = (long)remaining.TotalSeconds;
        if (seconds == _lastSeconds)
            return false;
        _lastSeconds = seconds;
        if (text != null)
            _shown.Show(text, remaining);
        return true;
    }
}
