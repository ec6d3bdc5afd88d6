namespace VazuZududuv;

public static class FadeExtension
{
    /// <summary>One frame of a fade that takes the tweens' usual time and may turn round at any moment.</summary>
    /// <returns>True once the group has faded out.</returns>
    public static bool StepFade(this CanvasGroup group, bool isShown)
    {
        var step = Time.Delta / Animation.DefaultDuration;
        group.Alpha = Math.Clamp(group.Alpha + (isShown ? step : -step), 0, 1);
        return !isShown && group.Alpha <= 0;
    }

    /// <summary>Fades in from nothing, whatever the group was doing.</summary>
    public static void FadeInAnew(this CanvasGroup group, float seconds)
    {
        Tween.StopAll(group);
        group.Alpha = 0;
        group.FadeTo(1, seconds).Ease(EaseKind.ExpoOut);
    }

    /// <summary>The sheet of rules that lies over a dialog.</summary>
    public static void ShowInfoPanel(this CanvasGroup panel)
    {
        panel.Object.Active = panel.BlocksRaycasts = true;
        panel.FadeInAnew(0.8f);
    }

    public static void HideInfoPanel(this CanvasGroup panel)
    {
        Tween.StopAll(panel);
        panel.BlocksRaycasts = false;
        panel.FadeTo(0, 0.5f).Ease(EaseKind.ExpoOut).WhenDone(() => panel.Object.Active = false);
    }

    /// <summary>False when the sheet isn't there, or is leaving already.</summary>
    public static bool TryHideInfoPanel(this CanvasGroup panel)
    {
        if (!panel.Object.Active || !panel.BlocksRaycasts)
            return false;
        panel.HideInfoPanel();
        return true;
    }

    /// <summary>The way the panels of the HUD come and go. Taps are taken, or let through, at once.</summary>
    public static Tween FadePanel(this CanvasGroup group, bool isShown)
    {
        const float seconds = 0.6f;
        Tween.StopAll(group);
        group.BlocksRaycasts = isShown;
        if (isShown)
            group.Alpha = 0;
        return group.FadeTo(isShown ? 1 : 0, seconds).Ease(isShown ? EaseKind.CubicOut : EaseKind.ExpoOut);
    }

    /// <summary>A bar glides to a new length.</summary>
    public static void GlideTo(this Image bar, float amount)
    {
        Tween.StopAll(bar);
        bar.FillTo(amount, 0.8f).Ease(EaseKind.ExpoOut);
    }
}
