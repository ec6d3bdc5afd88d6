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
}
