namespace VazuZududuv;

/// <summary>A bar that glides to its value and then says so.</summary>
public class PuzzleDialogProgressBar : Behaviour, IGuiBehaviour
{
    const float RestSeconds = 0.25f;

    [Field] Image? progressBarFill;
    [Field] Label? progressBarText;

    Tween? _puzzleProgressBarTweener;
    IDisposable? _rest;

    public static float GetProgressPercentage(int currentPoints, int totalPoints) => totalPoints > 0 ? currentPoints * 100f / totalPoints : 0;

    /// <param name="onComplete">Runs a moment after the fill has come to rest, unless the bar has got another value or is gone by then.</param>
    public void UpdateProgressBar(int currentPoints, int totalPoints, bool withText, bool textToPercentage, Action? onComplete = null)
    {
        Stop();
        var percent = Math.Clamp(GetProgressPercentage(currentPoints, totalPoints), 0, 100);
        if (withText)
            progressBarText?.Text = textToPercentage ? Strings.Percent((int)percent) : $"{currentPoints}/{totalPoints}";
        _puzzleProgressBarTweener = progressBarFill?.FillTo(percent / 100).Ease(EaseKind.QuadIn);
        if (onComplete != null)
            _puzzleProgressBarTweener?.WhenDone(() => _rest = Delay.AfterRealTime(RestSeconds, onComplete, this));
    }

    void Stop()
    {
        _puzzleProgressBarTweener?.Stop();
        _rest?.Dispose();
    }

    protected override void OnDisabled() => Stop();
}
