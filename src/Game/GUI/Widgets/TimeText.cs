namespace VazuZududuv;

/// <summary>Writes a countdown into a label, but only when it reads differently, so that the frames between allocate nothing.</summary>
public struct TimeText
{
    Label? _label;
    long _seconds;
    string? _language;

    /// <param name="key">A text to put the time into, as its {time}.</param>
    public void Show(Label label, TimeSpan remain, bool shortMode = false, string? key = null)
    {
        if (!IsDue(label, remain))
            return;
        var time = Strings.Time(remain, shortMode);
        label.Text = key == null ? time : Strings.Get(key, ("time", time));
    }

    /// <summary>True once for each new reading, for a caller who writes the label himself.</summary>
    public bool IsDue(Label label, TimeSpan remain)
    {
        var seconds = Math.Max(remain.Ticks / TimeSpan.TicksPerSecond, 0);

        // Days are written with their hours only, and hours with their minutes.
        seconds -= seconds % (seconds >= TimeSpan.SecondsPerDay ? TimeSpan.SecondsPerHour : seconds >= TimeSpan.SecondsPerHour ? TimeSpan.SecondsPerMinute : 1);
        if (label == _label && seconds == _seconds && Texts.Language == _language)
            return false;
        (_label, _seconds, _language) = (label, seconds, Texts.Language);
        return true;
    }
}
