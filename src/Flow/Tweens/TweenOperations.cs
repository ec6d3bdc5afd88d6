/*
 * Lets callers tween an object's position, angles, size, colour or opacity in one call. Each
 * static Target tells how to read and write one whole value, and an operation hands it to DO with
 * the part to move and its end. DO only registers the tween; the value moves later, in
 * Animation.Update. The last class goes past DO to the engine's own tweens, which take their
 * duration from the caller.
 */
using System.Numerics;
using Engine;
using static Flow.Animation.Extension;

namespace Flow;

// Each starts one animation of the default length and ease; the caller may adjust it through what he gets back.

public static class AnimationSystemTransformExtension
{
    /// <summary>
    /// Has to be one shared object, because DO looks up running tweens by the object and this very
    /// reference. With a new one per call, a Y and an XY tween would each write their own copy of
    /// the position. The whole vector is written in each step, so an x set from elsewhere while
    /// only y moves is overwritten.
    /// </summary>
    static readonly Target<SceneObject, Vector3> localPosition = new(static o => o.LocalPosition, static (o, v) => o.LocalPosition = v);
    static readonly Target<SceneObject, Vector3> localEulerAngles = new(static o => o.LocalAngles, static (o, v) => o.LocalAngles = v);

    public static Animation.Instance DOMoveLocalY(this SceneObject target, float to) => DO(target, localPosition, Vector3Y, to);

    public static Animation.Instance DOMoveLocalXY(this SceneObject target, Vector2 to)
    {
        var animation = DO(target, localPosition, Vector3X, to.X);
        // The handle passed on puts Y into X's animation, so settings made on the returned copy
        // reach both and the finish callback runs once.
        DO(target, localPosition, Vector3Y, to.Y, ref animation);
        return animation;
    }

    /// <summary>Turns as plain numbers: from 270 to 0 it runs back through 180.</summary>
    public static Animation.Instance DOEulerAnglesLocal(this SceneObject target, Vector3 to)
    {
        // With the default ease, half the time gives 0.75 of the way: from 270 to 0 the angle is
        // then 67.5.
        var animation = DO(target, localEulerAngles, Vector3X, to.X);
        DO(target, localEulerAngles, Vector3Y, to.Y, ref animation);
        DO(target, localEulerAngles, Vector3Z, to.Z, ref animation);
        return animation;
    }
}

/// <summary>For objects that are rectangles of the interface.</summary>
public static class AnimationSystemRectTransformExtension
{
    /// <summary>
    /// The object needs its Gui already when DO is called, since the value's first tween reads it
    /// there.
    /// </summary>
    static readonly Target<SceneObject, Vector2> anchoredPosition = new(static o => o.Gui!.AnchoredPosition, static (o, v) => o.Gui!.AnchoredPosition = v);
    static readonly Target<SceneObject, Vector2> sizeDelta = new(static o => o.Gui!.SizeDelta, static (o, v) => o.Gui!.SizeDelta = v);

    public static Animation.Instance DOMoveAnchoredX(this SceneObject target, float to) => DO(target, anchoredPosition, Vector2X, to);
    public static Animation.Instance DOMoveAnchoredY(this SceneObject target, float to) => DO(target, anchoredPosition, Vector2Y, to);
    public static Animation.Instance DoHeightDelta(this SceneObject target, float to) => DO(target, sizeDelta, Vector2Y, to);
}

/// <summary>Sprites, pictures and labels alike.</summary>
public static class AnimationSystemRendererExtension
{
    static readonly Target<Renderer, Color> color = new(static r => r.Color, static (r, v) => r.Color = v);

    public static Animation.Instance DOAlpha(this Renderer target, float to) => DO(target, color, ColorA, to);
}

public static class AnimationSystemCanvasGroupExtension
{
    static readonly Target<CanvasGroup, float> alpha = new(static g => g.Alpha, static (g, v) => g.Alpha = v);

    public static Animation.Instance DOAlpha(this CanvasGroup target, float to) => DO(target, alpha, TargetSingle.Instance, to);
}

public static class AnimationMeshRendererExtension
{
    static readonly Target<MeshRenderer, Color> materialColor = new(static r => r.OwnMaterial.Color, static (r, v) => r.OwnMaterial.Color = v);

    /// <summary>Moves the colour of the renderer's own material.</summary>
    public static Animation.Instance DOColor(this MeshRenderer target, Color to)
    {
        var animation = DO(target, materialColor, ColorR, to.R);
        DO(target, materialColor, ColorG, to.G, ref animation);
        DO(target, materialColor, ColorB, to.B, ref animation);
        // Alpha moves as well, so to keep it, pass the present one in the end colour.
        DO(target, materialColor, ColorA, to.A, ref animation);
        return animation;
    }
}

/// <summary>These run on the stage's tweens, so that they can be stopped by their owner.</summary>
public static class AnimationSystemTexturePackerSpriteRendererExtension
{
    /// <summary>
    /// Returns the engine's Tween, not an Instance, so the settings of Instance don't apply.
    /// </summary>
    public static Tween DOColor(this TexturePackerRenderer target, Color endValue, float duration) => target.ColorTo(endValue, duration);

    public static Tween DOFade(this TexturePackerRenderer target, float endValue, float duration) => target.FadeTo(endValue, duration);

    /// <summary>Null for a material without this property.</summary>
    public static Tween? DOColor(this Material target, Color endValue, string property, float duration) =>
        target.Has(property) ? target.ColorTo(property, endValue, duration) : null;
}
