/*
 * Shows one reward on a card that turns from its question side to its content. Initialize fills
 * the card while it is invisible, Show makes it appear and clickable after a delay, and StartOpen,
 * reached by a tap or from the container, plays the turn. _isClickable falls when the turn starts
 * and _isDone rises when it ends, so a card in between is neither ready nor complete.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>A reward on a card. It appears face down, and turns over under a flash of light.</summary>
public class RewardSlot : Behaviour, IGuiBehaviour
{
    const float Swell = 1.2f;

    [Field] Image _questionSide = null!;
    [Field] Image _whiteSide = null!;
    [Field] Image _contentSide = null!;
    [Field] EntityImage _entityImage = null!;
    [Field] Label _entityName = null!;
    [Field] Label _entityAmount = null!;
    [Field] Button _selfButton = null!;
    [Field] Image _puff = null!;
    [Field] Image _rays = null!;
    [Field] SceneObject _rotationTransform = null!;

    CanvasGroup _canvasGroup = null!;
    RewardContainer _rewardContainer = null!;
    bool _isClickable;
    bool _isDone;

    public bool IsComplete() => _isDone;

    public bool IsReady() => _isClickable && !_isDone;

    protected override void OnCreated() => _selfButton.Init(StartOpen, addDefaultSound: false);

    public void Initialize(RewardContainer rewardContainer, Entity entity, int amount)
    {
        (_rewardContainer, _isClickable) = (rewardContainer, false);
        _entityImage.Init(entity);
        _entityName.Text = Strings.Name(entity);
        (_entityAmount.Object.Active, _entityAmount.Text) = (amount > 0, $"X{amount}");
        _canvasGroup = Object.GetOrAdd<CanvasGroup>();
        // Transparent until Show fades it in, so cards that wait for their delay can't be seen.
        _canvasGroup.Alpha = 0;
    }

    public void Show(float delay) => Delay.After(delay, () =>
    {
        (_questionSide.Object.Active, _isClickable, _isDone) = (true, true, false);
        _rotationTransform.LocalScale = new Vector3(0.5f);
        _rotationTransform.ScaleTo(1, 0.8f).Ease(Engine.Ease.Elastic(3, 0.8f));
        _canvasGroup.FadeInAnew(0.6f);
    }, this);

    public void StartOpen()
    {
        // Taps and the container's forced opening both arrive here. Without this check a card
        // could turn twice and be counted down twice by the container.
        if (!_isClickable)
            return;
        (_isClickable, _contentSide.Object.Active) = (false, false);
        _rewardContainer.OnSlotTurning();
        ShowClear(_whiteSide);
        Game.Settings.Sounds.Gui.TapCard.Play();
        // The turn itself starts to move at 0.8 seconds, after two scalings of 0.3 and a delay of
        // 0.2, so the sound leads it slightly.
        Game.Settings.Sounds.Gui.TurnCard.Play(secondsDelay: 0.63f);
        PlayEffects();

        // The elastic growth from Show may still be running and would write the same scale as the
        // sequence.
        Tween.StopAll(_rotationTransform);
        // At 90 degrees the card is seen edge on and the white side is already opaque, so the two
        // faces are swapped there unnoticed. It then turns back to 0 instead of on to 180, which
        // keeps the content from being mirrored.
        TweenSequence.Start(this)
            .Append(Scale(Swell, 0.3f))
            .Append(Scale(1, 0.3f))
            .Append(Turn(new Vector3(0, 90, 2)).Delay(0.2f)).Join(Scale(Swell, 0.4f)).Join(Flash(1, 0.1f).Delay(0.3f))
            .Call(() => (_questionSide.Object.Active, _contentSide.Object.Active) = (false, true))
            .Append(Turn(Vector3.Zero)).Join(Scale(1, 0.4f)).Join(Flash(0, 0.4f).Delay(0.2f))
            .Call(OnTurned);

        Tween Scale(float scale, float seconds) => _rotationTransform.ScaleTo(scale, seconds).Ease(EaseKind.SineOut);
        Tween Turn(Vector3 angles) => _rotationTransform.TurnTo(angles, 0.4f).Ease(EaseKind.SineOut);
        Tween Flash(float alpha, float seconds) => _whiteSide.FadeTo(alpha, seconds).Ease(EaseKind.SineOut);
    }

    /// <summary>Sparks fly apart, and rays come and go behind the card.</summary>
    void PlayEffects()
    {
        _puff.Object.Active = true;
        _puff.Object.ScaleTo(2.4f, 0.8f).Ease(EaseKind.ExpoOut);
        _puff.FadeTo(0, 0.8f).Ease(EaseKind.QuadIn);
        ShowClear(_rays);
        // Two loops of 0.6 seconds bring the rays in and out again within 1.2, while their
        // rotation below runs on for 3.6.
        _rays.FadeTo(1, 0.6f).Ease(EaseKind.SineOut).Loops(2, LoopMode.BackAndForth);
        Tween.Start(this, 3.6f, t => _rays.Object.LocalAngle = 180 * t).Ease(EaseKind.Linear);
    }

    /// <summary>
    /// Only the alpha is changed, so the image keeps its colour and the fade that follows starts
    /// from nothing.
    /// </summary>
    static void ShowClear(Image image) => (image.Object.Active, image.Color) = (true, image.Color.WithAlpha(0));

    void OnTurned()
    {
        (_whiteSide.Object.Active, _isDone) = (false, true);
        // Must come after _isDone is set: the container asks all cards whether they are complete
        // to choose between waiting and finishing.
        _rewardContainer.OnSlotOpen();
    }
}
