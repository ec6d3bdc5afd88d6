namespace VazuZududuv;

/// <summary>The rays behind a reward. Each time they are switched on they light up, then pulse and sway.</summary>
public sealed class RewardRaysAnimation : Behaviour, IGuiBehaviour
{
    [Field] Image _raysImage = null!;
    [Field] float _raysTargetAlpha = 0.8f;
    [Field] float _raysStartAngle = 8;
    [Field] float _raysPeriod = 1;
    [Field] float _delay = 1;

    /// <summary>Rays that shine already go on as they are.</summary>
    public void Show(float delay)
    {
        _delay = delay;
        Object.Active = true;
    }

    protected override void OnEnabled()
    {
        Stop();
        _raysImage.Color = _raysImage.Color.WithAlpha(0);
        _raysImage.FadeTo(1, _raysPeriod).Delay(_delay).Ease(EaseKind.ExpoOut)
            .WhenDone(() => _raysImage.FadeTo(_raysTargetAlpha, _raysPeriod).Ease(EaseKind.SineInOut).Loops(-1, LoopMode.BackAndForth));
        _raysImage.Object.LocalAngle = _raysStartAngle;
        _raysImage.Object.TurnTo(-_raysStartAngle, 3 * _raysPeriod).Ease(EaseKind.QuadInOut).Loops(-1, LoopMode.BackAndForth);
    }

    protected override void OnDisabled() => Stop();

    void Stop()
    {
        Tween.StopAll(_raysImage);
        Tween.StopAll(_raysImage.Object);
    }
}
