/*
 * Shows a piggy bank offer with its fill and price, and lets it be bought once the fill has
 * reached the bank's minimum. Open and OpenUnasked both end in Show, which stores the offer and
 * the last-chance flag and queues the window. OnOpen then fills the widgets from those two fields,
 * and OnFrame closes the window when the offer may no longer be shown. Closing a last-chance
 * window can raise a question: one answer leads back here, the other declines the offer.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Sells what the piggy bank has saved. When its time is over it is shown once more, and closing it then asks whether it may go.</summary>
public class PiggyBankDialog : WindowBehaviour
{
    public const string LastChanceQuestion = "gui/piggy_offer_last_chance/question";
    public const string LastChanceQuestionHeader = "gui/piggy_offer_last_chance/header";

    const int CheatStep = 100;

    [Field] Image _energySlotPrototype = null!;
    [Field] SceneObject _energySlotContainer = null!;
    [Field] Image _progressImage = null!;
    [Field] CanvasGroup _infoCanvasGroup = null!;
    [Field] Label _caption = null!;
    [Field] Label _name = null!;
    [Field] Label _descriptionHeader = null!;
    [Field] Label _descriptionInfo = null!;
    [Field] SceneObject _timerPlate = null!;
    [Field] Label _timerText = null!;
    [Field] Label _currentEnergy = null!;
    [Field] Label _priceText = null!;
    [Field] Label _priceDisabledText = null!;
    [Field] Label _missingText = null!;
    [Field] Button _greyButton = null!;
    [Field] Button _buyButton = null!;
    [Field] Button _infoButton = null!;
    [Field] Button _infoCloseButton = null!;
    [Field] Button _infoBackButton = null!;

    Entity _offerEntity;
    bool _lastChance;
    TimeText _time;

    /// <summary>
    /// Also false when the offer has no fill or its description is of another kind. With a minimum
    /// of 500, a fill of 499 gives false and 500 gives true.
    /// </summary>
    public static bool IsCanBuy(Entity offer) =>
        offer.Match(out Resource fill) && OffersSystem.DescriptionOf(offer) is PiggyBankDescription bank && fill.Value >= bank.MinValue;

    /// <summary>False while nothing can be bought.</summary>
    /// <param name="showMessage">The player is told why not.</param>
    public static bool Open(Entity offer, bool isLastChance, bool showMessage)
    {
        if (Game.IAP.IsOpen)
            SingletonWindowBehaviour.GetInstance<PiggyBankDialog>().Show(offer, isLastChance);
        else if (showMessage)
            IAP.SayClosed();
        // Tells whether the shop is open, not whether the window is visible yet: Show only queues
        // it.
        return Game.IAP.IsOpen;
    }

    /// <summary>One who has asked for nothing gets no error, and no second window.</summary>
    public static void OpenUnasked(Entity offer)
    {
        // The Timer is required because OnFrame would at once close an ordinary offer that has
        // none.
        if (offer.Has<ActiveTag>() && offer.Has<Timer>() && Game.Gui != null && !OffersSystem.IsOpenOrQueued<PiggyBankDialog>())
            Open(offer, isLastChance: false, showMessage: false);
    }

    protected override void OnCreated()
    {
        _buyButton.Init(OnBuyClick, addDefaultSound: true);
        // The grey button still takes clicks, and answers by drawing the eye to the text that says
        // how much is missing.
        _greyButton.Init(() => Motion.Refuse(_missingText.Object), addDefaultSound: true);
        _infoButton.Init(ShowInfoPanel, addDefaultSound: true);
        _infoCloseButton.Init(HideInfoPanel, addDefaultSound: true);
        _infoBackButton.Init(HideInfoPanel, addDefaultSound: true);
    }

    public void Show(Entity offer, bool lastChance)
    {
        (_offerEntity, _lastChance) = (offer, lastChance);
        // The fields must be set before this, because OnOpen and OnFrame read them.
        Enqueue(WindowPriority.Low);
        Analytics.DialogOpen(lastChance ? "piggy_last_chance" : "piggy", (string?)null);
    }

    protected override bool AnswerEscape() => _infoCanvasGroup.TryHideInfoPanel();

    protected override void OnOpen()
    {
        Initialize();
        _currentEnergy.Object.ScaleTo(1.2f, 1).Ease(EaseKind.SineInOut).Loops(-1, LoopMode.BackAndForth);
        // OnClosing undoes this with Show, so the two have to stay paired.
        Game.FieldView?.Gui?.Hide(includeResource: true);
    }

    /// <summary>
    /// Runs on opening and again after a cheat, so it has to bear being repeated on a filled
    /// window.
    /// </summary>
    void Initialize()
    {
        var canBuy = IsCanBuy(_offerEntity);
        (_buyButton.Object.Active, _greyButton.Object.Active) = (canBuy, !canBuy);
        // With another kind of description IsCanBuy was false too, so the grey button is on show
        // and the texts stay as they were.
        if (OffersSystem.DescriptionOf(_offerEntity) is not PiggyBankDescription bank)
            return;
        var fill = OffersSystem.GetFill(_offerEntity);
        // The cast keeps the fraction: 300 of 1200 gives 0.25, where whole-number division would
        // give 0.
        _progressImage.FillAmount = (float)fill / bank.MaxValue;
        _currentEnergy.Text = Strings.Number(fill);
        _energySlotContainer.Fill(_energySlotPrototype, [bank.MinValue, bank.MaxValue], (marker, value) =>
        {
            // Marks stand in proportion to the maximum. On a bar 600 wide with limits 500 and
            // 1500, they get x = 200 and x = 600.
            marker.Object.Gui!.AnchoredPosition = new Vector2(_energySlotContainer.Gui!.Size.X * value / bank.MaxValue, 0);
            marker.Object.GetInChildren<Label>(includeInactive: true)!.Text = Strings.Number(value);
        });
        _name.Text = Strings.Get("offers/" + bank.Name);
        _timerPlate.Active = !_lastChance;
        _caption.Text = Strings.Get(_lastChance ? LastChanceQuestionHeader : "gui/piggy_offer_header");
        _descriptionHeader.Text = _lastChance ? Strings.Get("gui/piggy_offer_last_chance/descriptioin") : Strings.Offers.PiggyDescription(bank.MaxValue);
        _descriptionInfo.Text = Strings.Offers.PiggyInfo(bank.MinValue, bank.MaxValue);
        // With limits 500 and 1500, a fill of 450 reports 50 missing, 700 is ready and 1500 is
        // full.
        _missingText.Text = canBuy
            ? Strings.Get(fill < bank.MaxValue ? "gui/flask/ready" : "gui/flask/full")
            : Strings.Get("gui/flask/missing", ("count", Strings.Number(bank.MinValue - fill)));
        _priceText.Text = _priceDisabledText.Text = Game.IAP.GetPriceText(bank.InAppId, bank.Price);
    }

    protected override void OnFrame()
    {
        var isRunning = _offerEntity.Match(out Timer timer);
        // A last chance needs no Timer: it shows zero and stays for as long as the offer is
        // active. An ordinary offer closes when either component is gone.
        if (_offerEntity.Has<ActiveTag>() && (isRunning || _lastChance))
            _time.Show(_timerText, _lastChance ? TimeSpan.Zero : timer.Remain);
        else
            Close();
    }

    public void OnBuyClick() => OffersSystem.Buy(_offerEntity, _lastChance ? "last_chance" : null);

    public void ShowInfoPanel() => _infoCanvasGroup.ShowInfoPanel();

    public void HideInfoPanel() => _infoCanvasGroup.HideInfoPanel();

    public void CheatEnergy()
    {
        // The fill stops at the maximum: 1450 of 1500 becomes 1500, not 1550.
        if (OffersSystem.DescriptionOf(_offerEntity) is PiggyBankDescription bank)
            OffersSystem.SetFill(_offerEntity, Math.Min(OffersSystem.GetFill(_offerEntity) + CheatStep, bank.MaxValue));
        // OnFrame refreshes only the timer, so the new fill has to be drawn from here.
        Initialize();
    }

    protected override void OnClosing()
    {
        // A local copy, because the answers come later, when the field may already hold another
        // offer.
        var offer = _offerEntity;
        // An offer that is no longer active raises no question, nor does closing during a purchase
        // or while another message is open or queued. The first action shows the last chance
        // again, the second gives the offer up.
        if (_lastChance && offer.Has<ActiveTag>() && !Valdrix.IAP.PurchaseInProgress && !OffersSystem.IsOpenOrQueued<MessageDialog>())
            SingletonWindowBehaviour.GetInstance<MessageDialog>().OpenConfirm(
                LastChanceQuestion, () => Open(offer, isLastChance: true, showMessage: false), () => OffersSystem.DeclineLastChance(offer),
                WindowPriority.OnTop, TextAlignment.Center, LastChanceQuestionHeader);
        Game.FieldView?.Gui?.Show();
    }
}
