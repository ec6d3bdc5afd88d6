namespace VazuZududuv;

/// <summary>A line that appears, can be read, and goes by itself.</summary>
public sealed class PopupMessage : Behaviour, IGuiBehaviour
{
    const float FadeTime = 0.25f;
    const float ReadingTime = 2;

    [Field] Label text = null!;

    Tween? _life;

    public void Show(string message)
    {
        text.Text = message;
        Object.Active = true;
        var group = Object.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        _life?.Stop();
        _life = TweenSequence.Start(this)
            .Append(group.FadeTo(1, FadeTime))
            .Pause(ReadingTime)
            .Append(group.FadeTo(0, FadeTime))
            .Call(() => Object.Active = false)
            .Unscaled();
    }
}
