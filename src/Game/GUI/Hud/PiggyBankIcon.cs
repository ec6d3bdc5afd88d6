/*
 * Shows the bank that is handed to UpdateOffer: its time left, the energy saved, and rays that
 * turn when the amount changes. UpdateOffer adopts a different entity if it has a timer, which
 * sets back the remembered amount and the rays before the values are drawn. UpdateValues compares
 * the saved amount with the remembered one and plays the short animation below the bank's maximum,
 * the endless one from there on. One flag for each animation keeps it from being started again.
 */
using System.Globalization;

namespace VazuZududuv;

/// <summary>The piggy bank on the HUD. It swells when it has saved more, and shines without end once it is full.</summary>
public sealed class PiggyBankIcon : Behaviour, IGuiBehaviour
{
    /// <summary>Degrees that the rays turn in one go.</summary>
    const float RayTurn = -60;

    [Field] GameButton _piggyOfferButton = null!;
    [Field] Label _piggyOfferTimer = null!;
    [Field] Label _piggyOfferEnergy = null!;
    [Field] CanvasGroup _raysImage = null!;
    [Field] Image _piggyImage = null!;
    [Field] float _piggyScale = 1.2f;
    [Field] float _piggyScaleDuration = 0.4f;
    [Field] float _rayRotateDuration = 1.2f;
    [Field] float _rayFadeDuration = 0.4f;
    [Field] float _rayFadeDelay = 0.4f;

    Entity _piggyOfferEntity;
    int _lastEnergyValue;
    bool _isCompleteAnimationStarted;
    bool _isCollectAnimationStarted;
    TimeText _time;

    protected override void OnCreated()
    {
        _piggyOfferButton.Init(OnPiggyOfferClick, addDefaultSound: true);
        _raysImage.Alpha = 0;
    }

    protected override void OnEnabled() => UpdateValues(init: false);

    public void UpdateOffer(Entity entity)
    {
        // A different entity without a timer is passed over, and the bank held so far goes on
        // until its own timer is gone.
        if (entity != _piggyOfferEntity && entity.Has<Timer>())
            Adopt(entity);
        // Once dropped, the held entity is null, so even the same bank is adopted afresh if it is
        // handed in with a timer again.
        if (_piggyOfferEntity.Match(out Timer timer))
            _time.Show(_piggyOfferTimer, timer.Remain);
        else
            (_piggyOfferEntity, _piggyOfferButton.Object.Active) = (Entity.Null, false);
    }

    /// <summary>A new bank begins afresh, however the last one ended.</summary>
    void Adopt(Entity entity)
    {
        (_piggyOfferEntity, _lastEnergyValue, _isCompleteAnimationStarted) = (entity, 0, false);
        _piggyOfferButton.Object.Active = true;
        ResetRays();
        UpdateValues(init: true);
    }

    /// <param name="init">Without an offer the button goes.</param>
    public void UpdateValues(bool init)
    {
        if (!_piggyOfferEntity.Match(out Resource saved, out Offer offer))
        {
            if (init)
                _piggyOfferButton.Object.Active = false;
            return;
        }
        // A bank adopted with 0 saved equals the 0 that Adopt has just remembered, so only init
        // gets its text written. The next check then leaves without an animation.
        if (init || saved.Value != _lastEnergyValue)
            _piggyOfferEnergy.Text = saved.Value.ToString(CultureInfo.InvariantCulture);
        if (saved.Value == _lastEnergyValue || offer.GetBalance() is not PiggyBankDescription bank)
            return;
        _lastEnergyValue = saved.Value;
        if (saved.Value < bank.MaxValue)
            PlayChangedAnimation();
        else
            PlayDoneAnimation();
    }

    public void PlayChangedAnimation()
    {
        if (_isCollectAnimationStarted)
            return;
        // A swell still under way is brought to its end first, so that the new one doesn't start
        // from a half-swollen image.
        Tween.CompleteAll(_piggyImage.Object);
        _piggyImage.Object.ScaleTo(_piggyScale, _piggyScaleDuration).Ease(EaseKind.SineInOut).Loops(2, LoopMode.BackAndForth);
        StartRays().WhenDone(() => _isCollectAnimationStarted = false);
        // With the default values the rays are bright after 0.4 seconds, begin to fade at 0.8 and
        // are gone at 1.2, just when their turn ends.
        _raysImage.FadeTo(0, _rayFadeDuration).Delay(_rayFadeDuration + _rayFadeDelay).Ease(EaseKind.SineOut);
        // This has to come after StartRays, which clears the flag by way of ResetRays. Set earlier
        // it would be lost, and the next saving would start the rays over.
        _isCollectAnimationStarted = true;
    }

    public void PlayDoneAnimation()
    {
        if (_isCompleteAnimationStarted)
            return;
        StartRays().Loops(-1, LoopMode.AddUp);
        _isCompleteAnimationStarted = true;
    }

    /// <returns>Their turning.</returns>
    Tween StartRays()
    {
        ResetRays();
        _raysImage.FadeTo(1, _rayFadeDuration).Ease(EaseKind.ExpoOut);
        return _raysImage.Object.TurnTo(RayTurn, _rayRotateDuration).Ease(EaseKind.Linear);
    }

    /// <summary>
    /// The fade runs on the group and the turn on its object, so both are stopped. The collect flag
    /// is cleared here as well, so that a turn cut short can't block the next one.
    /// </summary>
    void ResetRays()
    {
        Tween.StopAll(_raysImage);
        Tween.StopAll(_raysImage.Object);
        (_raysImage.Alpha, _raysImage.Object.LocalAngle, _isCollectAnimationStarted) = (0, 0, false);
    }

    public void OnPiggyOfferClick() => PiggyBankDialog.Open(_piggyOfferEntity, isLastChance: false, showMessage: true);
}
