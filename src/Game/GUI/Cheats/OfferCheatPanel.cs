/*
 * Lists the offers on sale and the daily presets in two scroll views, one of them visible at a
 * time. Opening the window fills both lists and hands each slot its data through Init; after that
 * the slots act by themselves through OffersSystem. An offer slot reads its entity anew in each
 * frame, and a click goes by what the last frame found.
 */
namespace VazuZududuv;

/// <summary>Ends the offers that are on sale, and puts any of the daily presets in place of today's.</summary>
public class OfferCheatPanel : WindowBehaviour
{
    [Field] Button offersButton = null!, presetsButton = null!;
    [Field] SceneObject offersConainer = null!, presetsConainer = null!;
    [Field] CheatOfferSlot offerSlotTemplate = null!;
    [Field] CheatPresetSlot presetSlotTemplate = null!;
    [Field] ScrollView offersRect = null!, presetsRect = null!;

    protected override void OnCreated()
    {
        offersButton.Init(() => Select(offers: true), addDefaultSound: true);
        presetsButton.Init(() => Select(offers: false), addDefaultSound: true);
        Select(offers: false);
    }

    public void Show() => Enqueue(WindowPriority.Low);

    protected override void OnOpen()
    {
        // Taken once per opening: an offer that starts or ends later adds or removes no row until
        // then.
        var onSale = Game.HomeWorld.Group<ActiveTag, Without<PredefinedOfferTag>>().Enumerate<Offer>().ToList();
        offersConainer.Fill(offerSlotTemplate, onSale, static (slot, found) => slot.Init(found.Component1, found.Entity));
        presetsConainer.Fill(presetSlotTemplate, Game.BalanceManager.DailyOffers.Presets.Values, static (slot, preset) => slot.Init(preset));
    }

    void Select(bool offers)
    {
        // The button of the visible list is the one that can't be pressed: with offers true, only
        // presetsButton answers.
        offersRect.Object.Active = presetsButton.Interactable = offers;
        presetsRect.Object.Active = offersButton.Interactable = !offers;
    }
}

public class CheatOfferSlot : Behaviour, IGuiBehaviour
{
    [Field] Label _offerName = null!, _cooldown = null!, _buttonText = null!;
    [Field] Button _startButton = null!;

    Offer _offer;
    Entity _offerEntity;
    bool _initialized, _hasTimer;

    protected override void OnCreated() => _startButton.Init(OnStartClick, addDefaultSound: true);

    public void Init(Offer offer, Entity offerEntity) => (_offer, _offerEntity, _offerName.Text, _initialized) = (offer, offerEntity, offer.Name, true);

    protected override void OnFrame()
    {
        // A frame may come before Init, when there is no entity to ask yet.
        if (!_initialized)
            return;
        _hasTimer = _offerEntity.Match(out Timer timer);
        // A timer comes before the tags: its time is shown, with the prefix while cooling down.
        // Without one, an active offer shows nothing.
        _cooldown.Text = _hasTimer ? (_offerEntity.Has<CooldownTag>() ? "Cooldown: " : "") + Strings.Time(timer.Remain, false) : _offerEntity.Has<ActiveTag>() ? "" : "Not Active";
        _buttonText.Text = _hasTimer ? "Skip" : "Start";
    }

    void OnStartClick()
    {
        if (_offer.GetBalance() is not { } description)
            return;
        // Goes by the same flag as the button's text, so a click does what was written there, and
        // "Skip" also covers a cooldown.
        if (_hasTimer)
            OffersSystem.CheatDisableOffer(description.Type, _offer.Name);
        else
            OffersSystem.CheatActivateOffer(_offerEntity, description);
    }
}

public class CheatPresetSlot : Behaviour, IGuiBehaviour
{
    [Field] Label nameText = null!;
    [Field] Button startButton = null!;

    Balance.DailyOffers.Preset preset = null!;

    protected override void OnCreated() => startButton.Init(OnStartClick, addDefaultSound: true);

    public void Init(Balance.DailyOffers.Preset preset) => (this.preset, nameText.Text) = (preset, preset.ID);

    void OnStartClick()
    {
        OffersSystem.CheatActivatePreset(preset);
        Object.GetInParents<WindowBehaviour>()!.Close();
    }
}
