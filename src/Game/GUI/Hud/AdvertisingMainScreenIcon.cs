/*
 * Runs a cycle from OnFrame: when the placement is available it plans ShowIcon after a delay, then
 * counts the shown icon down, and hides it when time runs out, the ad is gone or the button is
 * clicked. Running out reports a skip, while a click starts the ad and hands out the reward in its
 * callback. _readyToShow marks a planned showing and _isActive a running one, so OnFrame plans
 * nothing new while either is set.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>An egg timer that rings for a short while and offers an ad. Left to run out, it has had its turn all the same.</summary>
public class AdvertisingMainScreenIcon : Behaviour
{
    const AdvertisingPlacementType Placement = AdvertisingPlacementType.MainScreen;
    const float ShowDuration = 20;
    const float ShowDelay = 20;

    [Field] CanvasGroup _canvasGroup = null!;
    [Field] SceneObject _clockIcon = null!;
    [Field] Image _progressbar = null!;
    [Field] Button _button = null!;
    [Field] EntityImage _rewardIcon = null!;
    [Field] Label _rewardAmount = null!;
    [Field] float _rotationAmplitude = 15;
    [Field] float _rotationPeriod = 0.5f;
    [Field] float _targetScale = 1.2f;

    float _currentDuration;
    /// <summary>
    /// True from ShowIcon until Hide. It is false already during the fade-out, which stops the
    /// countdown and makes the button deaf at once.
    /// </summary>
    bool _isActive;

    /// <summary>The delayed showing, while one is planned.</summary>
    IDisposable? _readyToShow;
    Tween? _animationSequence;

    static AdvertisingManager Ads => Game.AdvertisingManager;

    protected override void OnCreated() => _button.Init(OnButtonClick, addDefaultSound: true);

    protected override void OnFrame()
    {
        // After a purchase there may be no film for the player any more.
        if (_isActive && !Ads.GetPlacementState(Placement, checkReady: true).IsAvailable())
            Hide();
        else if (_isActive)
            CountDown();
        else if (_readyToShow == null && !Loading.IsReloading && Ads.GetPlacementState(Placement, checkReady: true) == AdvertisingPlacementState.Available)
            _readyToShow = Delay.After(ShowDelay, ShowIcon, this);
    }

    public void ShowIcon()
    {
        // Cleared before the check, so that OnFrame can plan another showing if the placement
        // became unavailable during the delay.
        _readyToShow = null;
        if (!Ads.GetPlacementState(Placement, checkReady: true).IsAvailable())
            return;
        _canvasGroup.Object.Active = _progressbar.Object.Active = true;
        (_currentDuration, _isActive, _canvasGroup.Alpha) = (ShowDuration, true, 0);
        _canvasGroup.FadeTo(1);
        StartAnimation();
        InitializeReward();
    }

    /// <summary>
    /// Scale and angle are reset first, because Hide may have stopped the last run in mid-swing.
    /// With the default fields, the first turn covers 15 degrees in 0.25 seconds and the sweeps
    /// between cover 30 in 0.5, so the pace stays even.
    /// </summary>
    public void StartAnimation()
    {
        (_clockIcon.LocalScale, _clockIcon.LocalAngle) = (Vector3.One, 0);
        _animationSequence = TweenSequence.Start(this)
            .Append(_clockIcon.ScaleTo(_targetScale, Animation.DefaultDuration).Ease(EaseKind.CubicOut))
            .Append(_clockIcon.TurnTo(-_rotationAmplitude, _rotationPeriod / 2).Ease(EaseKind.CubicInOut))
            .Append(_clockIcon.TurnTo(_rotationAmplitude, _rotationPeriod).Ease(EaseKind.CubicInOut).Loops(3, LoopMode.BackAndForth))
            .Append(_clockIcon.TurnTo(0, _rotationPeriod / 2).Ease(EaseKind.CubicInOut))
            .Append(_clockIcon.ScaleTo(1, Animation.DefaultDuration).Ease(EaseKind.CubicOut))
            .Pause(1)
            .Loops(-1);
    }

    public void InitializeReward()
    {
        // Only the first reward is shown; without one, icon and amount stay as they were.
        if (Ads.GetReward(Placement).Values.FirstOrDefault() is not { } first)
            return;
        _rewardIcon.Init(first.Guid);
        _rewardAmount.Text = Strings.Number(first.Count);
    }

    void CountDown()
    {
        // What the player can't see doesn't run out.
        if (Game.FieldView!.Gui!.IsHidden)
            return;
        _currentDuration -= Time.Delta;
        // The bar empties from 1 towards 0: with 15 of the 20 seconds left it stands at 0.75.
        _progressbar.FillAmount = _currentDuration / ShowDuration;
        if (_currentDuration >= 0)
            return;
        // Clears _isActive, so the next frame doesn't count down again and the skip below is
        // reported once per showing.
        Hide();
        _progressbar.Object.Active = false;
        Ads.SkipAdvertising(Placement);
    }

    public void OnButtonClick()
    {
        // It can still be hit while it fades.
        if (!_isActive)
            return;
        // Taken at the click, because the callback may run when the icon has already been hidden.
        var start = _button.Object.Position;
        Ads.ShowAdvertising(Placement, () => OnReward(start));
        Hide();
    }

    /// <summary>The player has the reward already; it only flies.</summary>
    static void OnReward(Vector3 start)
    {
        var reward = Ads.GetReward(Placement);
        Ads.RewardEvent(reward);
        Game.Gui!.DropProfit.DropItemsSet(start, reward);
    }

    public void Hide()
    {
        _isActive = false;
        _animationSequence?.Stop();
        _canvasGroup.FadeTo(0).WhenDone(() => _canvasGroup.Object.Active = false);
    }

    /// <summary>The timer begins anew when it is back.</summary>
    protected override void OnDisabled()
    {
        // A planned showing must not fire while this is disabled; with the field null again,
        // OnFrame can plan a new one with the full delay.
        _readyToShow?.Dispose();
        _animationSequence?.Stop();
        (_readyToShow, _isActive, _canvasGroup.Object.Active) = (null, false, false);
    }
}
