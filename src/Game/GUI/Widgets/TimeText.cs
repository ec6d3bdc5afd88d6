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
        var seconds = Math.Max(remain.Ticks / TimeSpan.TicksPerSecond, 0);

        // Days are written with their hours only, and hours with their minutes.
        seconds -= seconds % (seconds >= TimeSpan.SecondsPerDay ? TimeSpan.SecondsPerHour : seconds >= TimeSpan.SecondsPerHour ? TimeSpan.SecondsPerMinute : 1);
        if (label == _label && seconds == _seconds && Texts.Language == _language)
            return;
        (_label, _seconds, _language) = (label, seconds, Texts.Language);
        var time = Strings.Time(remain, shortMode);
        label.Text = key == null ? time : Strings.Get(key, ("time", time));
    }
}
