namespace VazuZududuv;

/// <summary>Writes a countdown into a label, but only when it reads differently, so that the frames between allocate nothing.</summary>
public struct TimeText
{
    Label? _label;
    long _seconds;

    public void Show(Label label, TimeSpan remain, bool shortMode = false)
    {
        var seconds = Math.Max(remain.Ticks / TimeSpan.TicksPerSecond, 0);
        if (label == _label && seconds == _seconds)
            return;
        (_label, _seconds) = (label, seconds);
        label.Text = Strings.Time(remain, shortMode);
    }
}
