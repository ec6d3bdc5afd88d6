using System.Numerics;

namespace Engine;

/// <summary>
/// Makes up for narrow windows, on which the whole interface shrinks: the narrower the window, the larger its object.
/// </summary>
public sealed class AspectScale : Behaviour
{
    const float WideAspect = 1.6f;
    const float NarrowAspect = 1.32f;

    float _aspect;

    /// <summary>The scale in a window wider than 1.6 times its height.</summary>
    [Field] public float Wide { get; set; } = 1;

    /// <summary>The scale in a window 1.6 times as wide as it is high.</summary>
    [Field] public float Narrow { get; set; } = 1;

    /// <summary>What is missing to 1 is added until the aspect is 1.32. Beyond that a dialog would stick out of the window.</summary>
    [Field] public float Fit { get; set; } = 0.9f;

    /// <summary>How much larger than usual something is in the present window: by this growth where the aspect is 1.32, and beyond that up to what it has room for.</summary>
    public static float GrownBy(float growth, float most) => Math.Clamp(1 + growth * (WideAspect - Screen.Aspect) / (WideAspect - NarrowAspect), 1, most);

    protected override void OnEnabled() => Apply();

    protected override void OnFrame()
    {
        if (_aspect != Screen.Aspect)
            Apply();
    }

    void Apply()
    {
        _aspect = Screen.Aspect;
        Object.LocalScale = new Vector3(_aspect > WideAspect ? Wide : Narrow * GrownBy(1 - Fit, 2 - Fit));
    }
}
