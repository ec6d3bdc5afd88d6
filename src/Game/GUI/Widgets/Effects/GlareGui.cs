using System.Numerics;

namespace VazuZududuv;

/// <summary>Now and then sweeps a glare over its rectangle, from beyond the lower left corner to beyond the upper right one.</summary>
public sealed class GlareGui : Behaviour, IGuiBehaviour
{
    [Field] SceneObject glareTransform = null!;

    /// <summary>Seconds from one sweep to the next.</summary>
    [Field] float period = 2;

    /// <summary>Sweeps that would fit into a second.</summary>
    [Field] float speed = 1;

    /// <summary>How many sweeps' time the first one comes late.</summary>
    [Field] float offset;

    float time;
    bool isInitialized;

    /// <summary>Puts it out of step with others.</summary>
    public void Init(float timeOffset) => (time, isInitialized) = (timeOffset - offset / speed, true);

    protected override void OnCreated()
    {
        if (!isInitialized)
            Init(0);
    }

    protected override void OnFrame()
    {
        time += Time.Delta;
        if (time > period)
            time %= period;
        var way = time * speed;
        glareTransform.Active = way is > 0 and < 1;
        if (!glareTransform.Active)
            return;
        var rect = Object.Gui!.Rect;
        var beyond = rect.Size.Unit() * glareTransform.Gui!.Size.Y / 2;
        glareTransform.Gui.AnchoredPosition = Vector2.Lerp(rect.Min - beyond, rect.Max + beyond, way);
    }
}
