/*
 * Runs a dialog's opening and closing on unscaled time: tweens drive the scale, while OnFrame
 * steps the alpha. Open and Close set IsOpen and isClose, from which OnFrame chooses the direction
 * of the fade. Once the alpha reaches 0, or at once on a fast close, Finish recycles and destroys
 * the object.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Fades and scales a dialog in and out, and ends it when it is gone from sight.</summary>
public sealed class Window : Behaviour
{
    public const float ShowDuration = 0.5f;
    public const float FadeInTime = 0.3f;
    public const float FadeOutTime = 0.15f;

    [Field] bool closeOnEscape = true;
    [Field] float _hideDuration = 0.3f;
    [Field] float _smallScale = 0.3f;
    [Field] float _hideScale = 0.6f;
    [Field] float _elasticAmplitude = 1.2f;
    [Field] float _elasticPeriod = 1;

    CanvasGroup canvas = null!;
    /// <summary>
    /// False from Open until Finish. While the dialog fades out, both this and IsOpen are false,
    /// and Open does nothing.
    /// </summary>
    bool isClose = true;

    public bool IsOpen { get; private set; }

    public bool IsCloseOnEscape => closeOnEscape;

    /// <summary>Its size while it is open.</summary>
    public float FullScale
    {
        get;
        set
        {
            if (IsOpen && value != field)
            {
                // A scale tween still running from Open would overwrite the new size on its next
                // step.
                Tween.StopAll(Object);
                Object.LocalScale = new Vector3(value);
            }
            field = value;
        }
    } = 1;

    protected override void OnCreated()
    {
        canvas = Object.GetOrAdd<CanvasGroup>();
        canvas.Alpha = 0;
        canvas.BlocksRaycasts = false;
    }

    public void Open()
    {
        if (IsOpen || !isClose)
            return;
        canvas.BlocksRaycasts = true;
        (isClose, IsOpen) = (false, true);
        Object.LocalScale = new Vector3(_smallScale);
        Object.ScaleTo(FullScale, ShowDuration).Ease(Engine.Ease.Elastic(_elasticAmplitude, _elasticPeriod)).Unscaled();
    }

    /// <param name="fast">Without fading out.</param>
    public void Close(bool fast)
    {
        Object.ScaleTo(_hideScale, _hideDuration).Ease(Engine.Ease.Elastic(_elasticAmplitude, _elasticPeriod)).Unscaled();
        IsOpen = false;
        canvas.BlocksRaycasts = false;
        if (fast)
            Finish();
    }

    protected override void OnFrame()
    {
        if (IsOpen)
            canvas.Alpha = Math.Min(canvas.Alpha + Time.UnscaledDelta / FadeInTime, 1);
        else if (!isClose)
        {
            // From full alpha this takes about 0.15 seconds, so with the default _hideDuration of
            // 0.3 the dialog is gone about halfway through its scaling.
            canvas.Alpha = Math.Max(canvas.Alpha - Time.UnscaledDelta / FadeOutTime, 0);
            if (canvas.Alpha <= 0)
                Finish();
        }
    }

    /// <summary>A dialog that was closed never comes back: what it holds returns to the pool, the rest goes.</summary>
    void Finish()
    {
        // Keeps a repeated Close from recycling and destroying the object twice.
        if (isClose)
            return;
        canvas.Alpha = 0;
        isClose = true;
        Pool.RecycleInstance(Object);
        Object.Destroy();
    }
}
