/*
 * Shows the season's reward track, tasks and perks, and keeps them current while the window is
 * open. The static Open decides between this window and the last day's offer; OpenInternal then
 * fills everything from the pass and keeps a copy in _shown. Two paths bring changes in: a
 * listener on the season's currency calls RefreshPoints, and OnFrame compares the pass with _shown
 * to catch a purchase, a new day or another season. A season is recognised by its EndTime, and
 * once that differs the window closes instead of being refilled.
 */
namespace VazuZududuv;

/// <summary>The season's window: the track with both rows, the tasks, and the perks of the bought pass.</summary>
public class GoldPassDialog : WindowBehaviour
{
    const int CheatPoints = 100;

    static readonly TimeSpan _lastDay = TimeSpan.FromHours(24);

    /// <summary>The offer of the last day has not been made since the program started.</summary>
    static bool lastChance = true;

    [Field] SceneObject goldPassTransform = null!;
    [Field] ProgressBar goldPassProgress = null!;
    [Field] TimeGui endTime = null!;
    [Field] Tabs tabs = null!;
    [Field] SceneObject[] _pages = [];
    [Field] ObjectsCounter rewardCounter = null!, questsCounter = null!, bufsCounter = null!;

    [Field] PassTrack _track = null!;
    [Field] Label _points = null!, _price = null!;
    [Field] SceneObject goldPassRewardsTransform = null!, freeRewardsTransform = null!;
    [Field] GoldPassDialogReward goldPassRewardTemplate = null!, freeRewardTemplate = null!;
    [Field] GoldPassDialogReward goldPassFinalReward = null!, freeFinalReward = null!, finalReward2 = null!;
    [Field] Label finalPoints2 = null!;
    [Field] GoldPassDialogBank bank = null!;
    [Field] SceneObject goldPassActiveTransform = null!, goldPassInactiveTransform = null!, goldPassLockTransform = null!;
    [Field] Button getGoldPassButton = null!;

    [Field] SceneObject longQuestsTransform = null!, dailyQuestsTransform = null!;
    [Field] GoldPassDialogQuest questTemplate = null!;
    [Field] TimeGui dailyEndTime = null!;
    [Field] Label _seasonName = null!;

    [Field] Label getEnergyText = null!, addSlotText = null!, boostEnergyText = null!, maxEnergyText = null!, boostPandoraText = null!;
    [Field] SceneObject getEnergyInactive = null!, addSlotInactive = null!, boostEnergyInactive = null!, maxEnergyInactive = null!, boostPandoraInactive = null!;
    [Field] Button getEnergyButton = null!;
    [Field] SceneObject getEnergyTransform = null!, getEnergyTimerTransform = null!;
    [Field] TimeGui getEnergyTimer = null!;

    [Field] Button infoButton = null!;
    [Field] InfoPanel infoPanel = null!;
    [Field] SceneObject cheatTransform = null!;
    [Field] Button cheatAddPointsButton = null!, cheatResetButton = null!;

    /// <summary>
    /// Holds the slots of both rows and the three final cards, so that RefreshPoints can update
    /// them in one loop. FillTrack empties it first, or slots would pile up with each opening.
    /// </summary>
    readonly List<GoldPassDialogReward> rewardItems = [];

    /// <summary>The season as it was last shown.</summary>
    GoldPass _shown;

    /// <summary>Where the points land.</summary>
    public SceneObject GoldPassTransform => goldPassTransform;

    static Entity Home => Game.HomeWorld.Singleton;
    static Balance.GoldPass Design => Game.BalanceManager.GoldPass;
    static Guid Currency => Game.Settings.Resources.GoldPassCurrency;
    static int Points => Resource.GetValueView(Currency);

    /// <summary>
    /// Lets the last day's offer be made once more.
    /// </summary>
    public static void Forget() => lastChance = true;

    protected override void OnCreated()
    {
        // Pages and tabs are paired by index, so their order must match and each page needs a tab.
        foreach (var (i, page) in _pages.Index())
            tabs[i].SetContent(page);
        getGoldPassButton.Init(OnGetGoldPass, addDefaultSound: true);
        getEnergyButton.Init(OnGetEnergy, addDefaultSound: true);
        infoButton.Init(OnInfo, addDefaultSound: true);
        cheatAddPointsButton.Init(() => GoldPassService.AddPoints(CheatPoints, "", IncomeSource.Cheat, cheatAddPointsButton.Object.Position), addDefaultSound: true);
        cheatResetButton.Init(OnCheatReset, addDefaultSound: true);
        cheatTransform.Active = CheatPanel.ShowsDialogButtons;
        getEnergyTimer.onEnd += OnGetEnergyTimerEnd;
    }

    /// <param name="showLastChance">On the last day of a season that isn't bought, the offer comes first, once.</param>
    public static void Open(bool showLastChance)
    {
        // Without a pass there is no season to show, and a window already open or queued isn't
        // queued a second time.
        if (!Home.Match(out GoldPass pass) || Game.Gui!.WindowManager.HasWindowOpenOrQueue(typeof(GoldPassDialog)))
            return;
        // With 20 hours left an unbought pass gets the offer; with 30 hours left this window opens
        // directly. The flag falls only when the offer is really made, so a closed store doesn't
        // use it up.
        if (showLastChance && lastChance && !pass.IsGoldPass && pass.EndTime - Game.GetServerTime() <= _lastDay && Game.IAP.IsOpen)
        {
            lastChance = false;
            SingletonWindowBehaviour.GetInstance<GoldPassLastChanceDialog>().Open();
        }
        else
            SingletonWindowBehaviour.GetInstance<GoldPassDialog>().OpenInternal(pass);
    }

    void OpenInternal(GoldPass pass)
    {
        GoldPassService.MarkQuestsSeen();
        // OnFrame closes the window when the end time differs from this copy, so it has to be set
        // before the window opens.
        _shown = pass;
        endTime.Init(pass.EndTime, true);
        _seasonName.Text = GoldPassSrartDialog.SeasonName;
        _price.Text = Game.IAP.GetPriceText(Design.InApp, Design.Price);
        FillTrack(pass);
        FillQuests(pass);
        ShowPerks();
        RefreshGoldPass(pass);
        RefreshProgressBar(pass, isSoft: false);
        rewardCounter.InitExclamation(static () => Home.Match(out GoldPass now) && now.HasNewRewards ? 1 : 0);
        questsCounter.InitExclamation(static () => HasQuestToCollect() ? 1 : 0);
        bufsCounter.InitExclamation(static () => Home.Match(out GoldPass now) && now.IsEnergyDue(Game.GetServerTime()) ? 1 : 0);
        Enqueue(WindowPriority.Low);
        Analytics.DialogOpen("season_pass_event", "");
    }

    void FillTrack(GoldPass pass)
    {
        // The last entry of Points is the threshold for the final rewards and the bank, so the
        // list must not be empty.
        var (points, steps, last) = (Points, pass.GoldPassReward.Length, pass.Points[^1]);
        _track.Init(pass.Points, points);
        rewardItems.Clear();
        // Slot i of either row takes its threshold from pass.Points[i], so Points needs at least
        // as many entries as the longer row.
        rewardItems.AddRange(_track.FillRow(goldPassRewardsTransform, goldPassRewardTemplate, steps,
            (slot, i) => slot.Init(pass, GoldPass.RewardType.Paid, i, points, pass.Points[i])));
        rewardItems.AddRange(_track.FillRow(freeRewardsTransform, freeRewardTemplate, pass.FreeReward.Length,
            (slot, i) => slot.Init(pass, GoldPass.RewardType.Free, i, points, pass.Points[i])));
        goldPassFinalReward.Init(pass, GoldPass.RewardType.PaidFinal, steps, points, last);
        freeFinalReward.Init(pass, GoldPass.RewardType.FreeFinal, pass.FreeReward.Length, points, last);
        // A second card with the type and threshold of goldPassFinalReward. Taking the reward on
        // one card refreshes only that card; OnFrame brings the other up to date.
        finalReward2.Init(pass, GoldPass.RewardType.PaidFinal, 0, points, last);
        rewardItems.AddRange([goldPassFinalReward, freeFinalReward, finalReward2]);
        finalPoints2.Text = Strings.Number(last);
        // The count is one past the last step's index: with 30 steps, 0 to 29, the bank is placed
        // at 30.
        _track.Place(bank.Object, pass.Points.Count);
        bank.Init(steps + 1, points, last);
    }

    void FillQuests(GoldPass pass)
    {
        dailyEndTime.Init(pass.DailyEndTime, true);
        // Completed long tasks are left out when the list is filled, while daily ones stay and
        // appear as done. A long task collected while the window is open remains until the next
        // fill.
        Fill<Without<Daily, IsCompleted>>(longQuestsTransform);
        Fill<Daily>(dailyQuestsTransform);

        void Fill<TFilter>(SceneObject list) where TFilter : IFilter =>
            list.Fill(questTemplate, Game.HomeWorld.Group<TFilter>().Enumerate<GoldPassQuest>().ToList(), (slot, found) => slot.Init(this, found.Entity));
    }

    void ShowPerks()
    {
        getEnergyText.Text = Perk("gui/goldpass/energy_description", Design.EnergyAdd);
        addSlotText.Text = Strings.Get("gui/goldpass/slot_description");
        boostEnergyText.Text = Perk("gui/goldpass/energy_recovery_description", Design.EnergyBoost);
        maxEnergyText.Text = Perk("gui/goldpass/energy_max_description", Design.EnergyMax);
        boostPandoraText.Text = Perk("gui/goldpass/pandora_description", Design.PandoraBoost);
    }

    public static string Perk(string key, int value) => Strings.Get(key, ("value", Strings.Number(value)));

    /// <summary>
    /// Looks only at tasks still marked New and stops at the first that can be collected, as the
    /// counter needs no more than yes or no.
    /// </summary>
    static bool HasQuestToCollect()
    {
        foreach (var (entity, _) in Game.HomeWorld.Group<New>().Enumerate<GoldPassQuest>())
            if (GoldPassService.IsCollectable(entity))
                return true;
        return false;
    }

    protected override bool AnswerEscape() => infoPanel.TryHide();

    protected override void OnOpen()
    {
        Game.FieldView?.Gui?.Hide(includeResource: true);
        Listen(EntityListener.Register);
        _track.ScrollToFill();

        // Behind the store's question nobody would see the lesson. It waits for the next look into the drawer.
        if (Game.GoldPass.IsActive || Valdrix.IAP.PurchaseInProgress || !Home.Match(out GoldPass pass) || !pass.ShowTutorial)
            return;
        Game.Tutorial?.StartOnce(Game.Tutorial.GoldPass);
        Home.Set(pass with { ShowTutorial = false });
    }

    /// <summary>
    /// OnOpen passes Register and OnClosing UnRegister. Sharing the arguments here keeps entity,
    /// event and handler the same in both calls, so that the handler is really removed.
    /// </summary>
    void Listen(Action<Entity, ComponentType, ComponentType, Action<Entity>> how) =>
        how(Resource.GetEntity(Currency), ComponentType.Get<ResourceView>(), ComponentType.Get<ResourceView>().ChangedEvent, RefreshPoints);

    /// <summary>While the window stands open a purchase may arrive, the day may change and the season may end.</summary>
    protected override void OnFrame()
    {
        if (!IsOpen)
            return;
        // A missing pass or another end time means that the slots belong to a season that is over.
        if (!Home.Match(out GoldPass pass) || pass.EndTime != _shown.EndTime)
        {
            Close();
            return;
        }
        if (pass.DailyEndTime != _shown.DailyEndTime)
            FillQuests(pass);
        if (pass.IsGoldPass != _shown.IsGoldPass)
            RefreshGoldPass(pass);
        // Neither a purchase nor taking the final reward needs to change the points, so the
        // listener can't be relied on to repaint the slots. The argument only fits the listener's
        // signature and is ignored.
        if (pass.IsGoldPass != _shown.IsGoldPass || pass.GoldPassFinalReward.IsReceived != _shown.GoldPassFinalReward.IsReceived)
            RefreshPoints(Home);
        // Replaced last, because the comparisons above need the previous state.
        _shown = pass;
    }

    void RefreshGoldPass(GoldPass pass)
    {
        goldPassActiveTransform.Active = pass.IsGoldPass;
        // getEnergyInactive is missing from this list because RefreshGetEnergy sets it along with
        // the button and the timer.
        foreach (var part in (SceneObject[])[goldPassInactiveTransform, goldPassLockTransform, addSlotInactive, boostEnergyInactive, maxEnergyInactive, boostPandoraInactive])
            part.Active = !pass.IsGoldPass;
        RefreshGetEnergy();
    }

    /// <summary>
    /// Runs after a purchase, after energy was taken and when the timer ends. With a bought pass
    /// the button is visible throughout but can be pressed only when energy is due; until then the
    /// timer counts to EnergyTime, and its end leads back here to unlock the button.
    /// </summary>
    void RefreshGetEnergy()
    {
        if (!Home.Match(out GoldPass pass))
            return;
        var isDue = pass.IsEnergyDue(Game.GetServerTime());
        getEnergyInactive.Active = !pass.IsGoldPass;
        getEnergyButton.Object.Active = pass.IsGoldPass;
        getEnergyButton.Interactable = getEnergyTransform.Active = isDue;
        getEnergyTimerTransform.Active = !isDue;
        if (pass.IsGoldPass && !isDue)
            getEnergyTimer.Init(pass.EnergyTime, true);
    }

    void RefreshPoints(Entity _)
    {
        // The listener may call before OnFrame has noticed a new season, and the old slots must
        // not be refreshed from the new pass.
        if (!this.Exists() || !Home.Match(out GoldPass pass) || pass.EndTime != _shown.EndTime)
            return;
        var points = Points;
        _track.Refresh(points);
        RefreshProgressBar(pass, isSoft: true);
        foreach (var slot in rewardItems)
            slot.Refresh(pass, points);
        bank.Refresh(points);
    }

    /// <summary>
    /// The bar shows progress within the span that GetSpan returns, while the label shows the
    /// total. It moves softly on changes, but is set at once when the window is filled.
    /// </summary>
    void RefreshProgressBar(GoldPass pass, bool isSoft)
    {
        var (value, span) = PassTrack.GetSpan(pass.Points, Points);
        goldPassProgress.SetValues(value, span, softText: false, softBar: isSoft);
        _points.Text = Strings.Number(Points);
    }

    void OnGetEnergyTimerEnd() => RefreshGetEnergy();

    void OnGetEnergy()
    {
        GoldPassService.TakeEnergy(getEnergyButton.Object.Position);
        RefreshGetEnergy();
    }

    void OnGetGoldPass()
    {
        Close();
        GoldPassBuyDialog.Open();
    }

    void OnInfo() => infoPanel.Show();

    void OnCheatReset()
    {
        Game.GoldPass.StopGoldPass(Game.GetServerTime());
        Game.GoldPass.StartGoldPass();
        // Close has to come before Open, which returns at once while this window is open or
        // queued.
        Close();
        Open(showLastChance: false);
    }

    protected override void OnClosing()
    {
        // The tasks of a season that has begun behind the window have not been seen.
        if (Home.Match(out GoldPass pass) && pass.EndTime == _shown.EndTime)
            GoldPassService.MarkQuestsSeen();
        Game.FieldView?.Gui?.Show();
        Listen(EntityListener.UnRegister);
    }
}
