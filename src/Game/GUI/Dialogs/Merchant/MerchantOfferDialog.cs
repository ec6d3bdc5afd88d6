namespace VazuZududuv;

/// <summary>
/// What the dialogs of both merchants share: the cards of one offer. The dialog goes when that offer ends, and an offer
/// with no reward left to reach ends with the dialog, however that is closed.
/// </summary>
public abstract class MerchantOfferDialog : WindowBehaviour
{
    [Field] protected MerchantType _merchantType;
    [Field] protected Image _completeText = null!;
    [Field] protected Label _remainingTime = null!;
    [Field] protected MerchantDealSlotGui _slotPrototype = null!;
    [Field] protected SceneObject _container = null!;
    [Field] protected UpgradeBuildingButton _upgradeBuildingButton = null!;
    [Field] protected Button _infoButton = null!;
    [Field] protected Button _infoCloseButton = null!;
    [Field] protected Button _infoBackButton = null!;
    [Field] protected CanvasGroup _infoCanvasGroup = null!;
    [Field] protected SceneObject _blockPanel = null!;

    /// <summary>It shares its deck with the entity's component.</summary>
    protected Merchant _merchant;
    Entity _merchantEntity;
    List<MerchantDealSlotGui> _slots = [];
    TimeText _remain;

    /// <summary>Seconds from the last deal until the dialog closes itself.</summary>
    protected abstract float FarewellSeconds { get; }

    protected abstract string TimeKey { get; }

    protected override void OnCreated()
    {
        _infoButton.Init(_infoCanvasGroup.ShowInfoPanel, addDefaultSound: true);
        _infoCloseButton.Init(_infoCanvasGroup.HideInfoPanel, addDefaultSound: true);
        _infoBackButton.Init(_infoCanvasGroup.HideInfoPanel, addDefaultSound: true);
    }

    public void Show(Entity entity)
    {
        if (!entity.Match(out _merchant))
        {
            Log.Error("There is no merchant.");
            Object.Destroy();
            return;
        }
        _merchantEntity = entity;
        if (entity.Has<IsReady>())
            Game.MerchantSystem.StartMerchant(_merchantType);

        var building = MerchantSystem.GetBuilding(_merchantType);
        _upgradeBuildingButton.Object.Active = !building.IsNull;
        if (!building.IsNull)
            _upgradeBuildingButton.Init(this, building);
        InitializeSlots();
        InitializeProgress();
        Enqueue(WindowPriority.Low);
    }

    void InitializeSlots()
    {
        var (deck, count) = (_merchant.Deck, MerchantSystem.GetOpenSlotsAmount(_merchantType));
        _slots = _container.Fill(_slotPrototype, Enumerable.Range(0, count), (card, place) =>
        {
            // In an older save a card's deal may lie further back.
            var open = deck.ElementAtOrDefault(place) is { State: DealSlotState.Open } own ? own : deck.Skip(count).FirstOrDefault(static deal => deal.State == DealSlotState.Open);
            StartSlot(card, place, open ?? GetClosedSlotFromDeck(Guid.Empty));
        });
        GuiLayout.Rebuild(_container);
    }

    /// <summary>The deal gets the card's place in the deck, and so the same card when the window opens again.</summary>
    void StartSlot(MerchantDealSlotGui slotGui, int place, MerchantDealSlot? deal)
    {
        if (deal != null)
        {
            var deck = _merchant.Deck;
            (deck[deck.IndexOf(deal)], deck[place]) = (deck[place], deal);
            deal.State = DealSlotState.Open;
        }
        slotGui.Initialize(_merchant, deal, OnSlotUpdated);
    }

    /// <summary>The next deal for a card; null when the deck has none left.</summary>
    protected abstract MerchantDealSlot? GetClosedSlotFromDeck(Guid lastDoneResource);

    protected abstract void InitializeProgress();

    protected abstract void UpdateProgress();

    protected override bool AnswerEscape() => _infoCanvasGroup.TryHideInfoPanel();

    protected override void OnOpen()
    {
        Game.FieldView!.Gui!.Hide(includeResource: true);
        Game.Settings.Sounds.Gui.OpenMerchant.Play();
        ShowRemainingTime();

        // An offer that a kill has left finished stays open for as long as any window shows.
        if (_merchant.IsComplete)
            SayFarewell();
    }

    protected override void OnFrame()
    {
        if (!IsOpen)
            return;
        if (Game.MerchantSystem.IsRunning(_merchant))
        {
            ShowRemainingTime();
            return;
        }
        CloseQuestion<MessageDialog>();
        CloseQuestion<ConfirmHardDialog>();
        Close();
    }

    /// <summary>What it asks is about an offer that is over.</summary>
    static void CloseQuestion<T>() where T : WindowBehaviour
    {
        if (Game.Gui!.WindowManager.TryGet(out T? question))
            question.Close();
    }

    void ShowRemainingTime()
    {
        if (_merchantEntity.Match(out Timer timer))
            _remain.Show(_remainingTime, timer.Remain, key: TimeKey);
    }

    public virtual void OnSlotUpdated(MerchantDealSlotGui slotGui, DealSlotState newState)
    {
        var deal = slotGui.DealSlot!;
        deal.State = newState;
        if (_merchant.IsComplete)
            SayFarewell();
        else
            StartSlot(slotGui, _slots.IndexOf(slotGui), GetClosedSlotFromDeck(deal.Resource.Guid));
        UpdateProgress();
        _merchantEntity.Set(new NeedSave());
    }

    void SayFarewell()
    {
        foreach (var card in _slots)
            card.HideForced();
        _blockPanel.Active = _completeText.Object.Active = true;
        Motion.Pop([_completeText]);
        Own(Delay.After(FarewellSeconds, Close, this));
    }

    /// <summary>Ends the offer that this dialog shows, and never a later one.</summary>
    protected void CloseMerchant()
    {
        if (Game.MerchantSystem.IsRunning(_merchant))
            Game.MerchantSystem.CloseMerchant(_merchantType, cooldown: true);
    }

    protected override void OnClosing()
    {
        if (_merchant.IsComplete)
            CloseMerchant();
        Game.FieldView?.Gui?.Show();
        Game.Save();
    }
}
