/*
 * Holds one default duration, shared process-wide and writable at run time.
 */
namespace Flow;

/// <summary>The framework's tweens.</summary>
public static partial class Animation
{
    public static float DefaultDuration = 0.35f;

    public static void Update() { }

    public static void StopAllAnimations() { }
}
