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
}
