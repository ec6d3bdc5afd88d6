/*
 * Keeps two offer buttons and the piggy bank icon in step with the entities that OffersSystem
 * returns. Refresh looks up all three and sets back the wait, while on the frames between
 * CountDown works only with the entities already held, rewriting the timers and switching the
 * buttons. OnCreated fetches the canvas group that Show and Hide fade, so it has to run before
 * them.
 */
namespace VazuZududuv;

/// <summary>The buttons of what is on sale for a while. It looks for new offers every few seconds; one without a timer is over.</summary>
public sealed class OffersPanel : Behaviour, IGuiBehaviour
{
    [Field] GameButton _dailyOfferButton = null!;
    [Field] Label _dailyOfferTimer = null!;
    [Field] GameButton _specialOfferButton = null!;
    [Field] Label _specialOfferTimer = null!;
    [Field] PiggyBankIcon _piggyBankIcon = null!;
    [Field] float _updateFrequency = 5;

    CanvasGroup _canvasGroup = null!;
    float _untilRefresh;
    Entity _dailyOfferEntity;
    Entity _specialOfferEntity;
    Entity _piggyOfferEntity;
    TimeText _dailyTime;
    TimeText _specialTime;

    protected override void OnCreated()
    {
        _canvasGroup = Object.GetOrAdd<CanvasGroup>();
        _dailyOfferButton.Init(OnDailyOfferClick, addDefaultSound: false);
        _specialOfferButton.Init(OnSpecialOfferClick, addDefaultSound: false);
    }

    protected override void OnEnabled() => Refresh();

    protected override void OnFrame()
    {
        // A frame either refreshes or counts down, and Refresh ends in a countdown of its own, so
        // the timers move on without a gap between lookups.
        if ((_untilRefresh -= Time.Delta) <= 0)
            Refresh();
        else
            CountDown();
    }

    /// <summary>
    /// The wait starts anew here, so a call from outside also puts off the next lookup by a whole
    /// interval.
    /// </summary>
    public void Refresh()
    {
        _untilRefresh = _updateFrequency;
        _dailyOfferEntity = OffersSystem.GetOfferEntity<DailyOfferTag>();
        _specialOfferEntity = OffersSystem.GetOfferEntity<UsualOfferTag>();
        _piggyOfferEntity = OffersSystem.GetOfferEntity<PiggyBankTag>();
        CountDown();

        // Not all energy that is spent flies to the icon.
        _piggyBankIcon.UpdateValues(init: false);
    }

    void CountDown()
    {
        CountDown(ref _dailyOfferEntity, _dailyOfferButton, _dailyOfferTimer, ref _dailyTime);
        CountDown(ref _specialOfferEntity, _specialOfferButton, _specialOfferTimer, ref _specialTime);
        // The icon's object follows the tag, not the timer. The timer is judged inside
        // UpdateOffer, which turns off the icon's own button.
        _piggyBankIcon.Object.Active = _piggyOfferEntity.Has<ActiveTag>();
        _piggyBankIcon.UpdateOffer(_piggyOfferEntity);
    }

    /// <summary>
    /// When the timer is gone, the null goes back through the ref into the panel's field, so the
    /// button stays off until Refresh finds an offer with a timer.
    /// </summary>
    static void CountDown(ref Entity offer, Button button, Label label, ref TimeText text)
    {
        if (offer.Match(out Timer timer))
            text.Show(label, timer.Remain);
        else
            offer = Entity.Null;
        button.Object.Active = !offer.IsNull;
    }

    public void Show()
    {
        // While the group already blocks raycasts the panel counts as shown, and no second fade is
        // started.
        if (!_canvasGroup.BlocksRaycasts)
            _canvasGroup.FadePanel(true);
    }

    public void Hide() => _canvasGroup.FadePanel(false);

    public SceneObject GetPiggyIconTransform() => _piggyBankIcon.Object;

    public SceneObject GetDailyOfferTransform() => _dailyOfferButton.Object;

    public void UpdatePiggyBankValues() => _piggyBankIcon.UpdateValues(init: true);

    public void OnDailyOfferClick() => OffersSystem.OpenDailyOffersDialog("click");

    public void OnSpecialOfferClick() => SingletonWindowBehaviour.GetInstance<OffersDialog>().Open(_specialOfferEntity);
}
