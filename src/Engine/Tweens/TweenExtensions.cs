/*
 * Builds ready-made tweens on Tween.Start for positions, angles, scales, colours, fill shares and
 * material values. Most go through a To method with a getter and a setter: Tween.Seek has the
 * getter read the start once, after the delay, then each step sets a mix of start and goal. MoveBy
 * and Shake call Tween.Start themselves, as they work with differences and offsets. The tween is
 * returned already enlisted, so delay, loops and easing are chained onto it before its first step.
 */
using System.Numerics;

namespace Engine;

/// <summary>The tweens that are needed every day. Each starts from where the thing stands when its turn comes.</summary>
public static class TweenExtensions
{
    /// <summary>
    /// With a null owner the tween runs until it is done or stopped. Two of these on the same value
    /// do not blend: each sets it outright, and the one later in the list has the last word.
    /// </summary>
    public static Tween To(this Living? owner, Func<float> get, Action<float> set, float to, float duration = Tween.DefaultDuration)
    {
        float from = 0;
        // The share is not held to 0 to 1. With linear easing and LoopMode.AddUp from 2 to 5, the
        // middle of the second loop gives 1.5 and so 6.5.
        return Tween.Start(owner, duration, t => set(from + (to - from) * t), () => from = get());
    }

    public static Tween To(this Living? owner, Func<Vector3> get, Action<Vector3> set, Vector3 to, float duration = Tween.DefaultDuration)
    {
        Vector3 from = default;
        return Tween.Start(owner, duration, t => set(from + (to - from) * t), () => from = get());
    }

    public static Tween To(this Living? owner, Func<Color> get, Action<Color> set, Color to, float duration = Tween.DefaultDuration)
    {
        Color from = default;
        return Tween.Start(owner, duration, t => set(Color.Lerp(from, to, t)), () => from = get());
    }

    public static Tween MoveTo(this SceneObject target, Vector3 position, float duration = Tween.DefaultDuration) =>
        target.To(() => target.Position, value => target.Position = value, position, duration);

    public static Tween MoveLocalTo(this SceneObject target, Vector3 position, float duration = Tween.DefaultDuration) =>
        target.To(() => target.LocalPosition, value => target.LocalPosition = value, position, duration);

    /// <summary>Adds a way to wherever the object is, so that several moves can run on top of each other.</summary>
    public static Tween MoveBy(this SceneObject target, Vector3 way, float duration = Tween.DefaultDuration)
    {
        // The share that has been added so far. Each step adds only the difference: with a way of
        // 10, going from 0.3 to 0.5 adds 2, and a falling share takes some back.
        var done = 0f;
        return Tween.Start(target, duration, t =>
        {
            target.LocalPosition += way * (t - done);
            done = t;
        }, () => done = 0);
    }

    /// <summary>
    /// Borrows the Vector3 tween with z at 0. Gui is first read when the tween begins, so it must
    /// be there by then, not yet at the call.
    /// </summary>
    public static Tween MoveAnchoredTo(this SceneObject target, Vector2 position, float duration = Tween.DefaultDuration) =>
        target.To(() => new Vector3(target.Gui!.AnchoredPosition, 0), value => target.Gui!.AnchoredPosition = value.XY(), new Vector3(position, 0), duration);

    public static Tween ScaleTo(this SceneObject target, float scale, float duration = Tween.DefaultDuration) =>
        target.ScaleTo(new Vector3(scale), duration);

    public static Tween ScaleTo(this SceneObject target, Vector3 scale, float duration = Tween.DefaultDuration) =>
        target.To(() => target.LocalScale, value => target.LocalScale = value, scale, duration);

    /// <summary>Turns to an angle as a plain number: from 270 to 0 it runs back through 180.</summary>
    public static Tween TurnTo(this SceneObject target, float angle, float duration = Tween.DefaultDuration) =>
        target.To(() => target.LocalAngle, value => target.LocalAngle = value, angle, duration);

    public static Tween TurnTo(this SceneObject target, Vector3 angles, float duration = Tween.DefaultDuration) =>
        target.To(() => target.LocalAngles, value => target.LocalAngles = value, angles, duration);

    /// <summary>
    /// Only the goal is clamped; an easing that overshoots can still hand the setter a share
    /// outside 0 to 1.
    /// </summary>
    public static Tween FillTo(this Image image, float share, float duration = Tween.DefaultDuration) =>
        image.To(() => image.FillAmount, value => image.FillAmount = value, Math.Clamp(share, 0, 1), duration);

    public static Tween FadeTo(this CanvasGroup group, float alpha, float duration = Tween.DefaultDuration) =>
        group.To(() => group.Alpha, value => group.Alpha = value, alpha, duration);

    /// <summary>
    /// Reads the colour anew on each step and replaces only its alpha, so changes to red, green and
    /// blue meanwhile are kept.
    /// </summary>
    public static Tween FadeTo(this Renderer renderer, float alpha, float duration = Tween.DefaultDuration) =>
        renderer.To(() => renderer.Color.A, value => renderer.Color = renderer.Color.WithAlpha(value), alpha, duration);

    public static Tween ColorTo(this Renderer renderer, Color color, float duration = Tween.DefaultDuration) =>
        renderer.To(() => renderer.Color, value => renderer.Color = value, color, duration);

    public static Tween FloatTo(this Material material, string name, float value, float duration = Tween.DefaultDuration) =>
        material.To(() => material.GetFloat(name), now => material.Set(name, now), value, duration);

    public static Tween ColorTo(this Material material, string name, Color color, float duration = Tween.DefaultDuration) =>
        material.To(() => material.GetColor(name), now => material.Set(name, now), color, duration);

    /// <summary>Shakes something about its rest and dies away; <paramref name="set"/> gets what to add to the rest.</summary>
    public static Tween Shake(this Living? owner, Action<Vector2> set, float strength, int shakes, float duration, float randomness = 90)
    {
        var angle = Dice.Float(0, MathF.Tau);
        // No swing has this number, so the first step picks a direction too.
        var last = -1;
        return Tween.Start(owner, duration, t =>
        {
            var swing = t * shakes;
            if ((int)swing != last)
            {
                last = (int)swing;
                // Half a turn sends the next swing to the opposite side, bent by up to randomness
                // degrees either way.
                angle += MathF.PI + Dice.Float(-randomness, randomness) * MathF.PI / 180;
            }
            // The sine is 0 at both ends of a swing, so the direction changes at rest, and 1 - t
            // lets the swings die away. With strength 10 and 4 shakes, t = 0.125 is the middle of
            // the first swing and reaches 8.75.
            var reach = strength * (1 - t) * MathF.Sin((swing - last) * MathF.PI);
            set(new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * reach);
        }).Ease(EaseKind.Linear);
    }
}
