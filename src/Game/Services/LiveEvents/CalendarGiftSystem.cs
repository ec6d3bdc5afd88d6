namespace VazuZududuv;

/// <summary>The kitchen calendar: one leaf on each day on which the player comes, and the first again after the last. Days go by the game's clock.</summary>
public class CalendarGiftSystem
{
    readonly CalendarDescription _calendarDescription = ParseCalendar();
    CalendarProgress _calendarProgress;

    /// <summary>Tests that are about something else switch it off.</summary>
    public static bool OpensUnasked { get; set; } = true;

    /// <summary>Today's gift hasn't been taken.</summary>
    public bool IsGiftWaiting => GetSlots().Count > 0 && _calendarProgress.CollectTime.Date < Game.Now.Date;

    static CalendarDescription ParseCalendar() => Game.BalanceManager.Profile.Calendar;

    public List<CalendarSlotDescription> GetSlots() => _calendarDescription.Slots;

    public CalendarProgress GetCalendarProgress() => _calendarProgress;

    public void Initialize()
    {
        if (!Game.HomeWorld.Singleton.Match(out CalendarProgress saved))
        {
            ResetCalendar();
            return;
        }
        Store(Math.Clamp(saved.GiftIndex, 0, GetSlots().Count), TimeUtils.IsFarAhead(saved.CollectTime, Game.Now) ? Game.Now : saved.CollectTime);
        CheckGiftAvailable();
    }

    public void ResetCalendar()
    {
        Store(0, DateTime.MinValue);
        CheckGiftAvailable();
    }

    void Store(int giftIndex, DateTime collectTime) => Game.HomeWorld.Singleton.Set(_calendarProgress = new CalendarProgress(giftIndex, collectTime));

    public void CheckGiftAvailable()
    {
        if (OpensUnasked && Game.PlayerProfile.GetPlayerLevel() >= _calendarDescription.StartLevel && IsGiftWaiting)
            ActivateGift(cheat: false);
    }

    /// <param name="cheat">The next gift may be taken at once, in the window that is open.</param>
    public void ActivateGift(bool cheat)
    {
        if (cheat || _calendarProgress.GiftIndex >= GetSlots().Count)
            Store(_calendarProgress.GiftIndex < GetSlots().Count ? _calendarProgress.GiftIndex : 0, DateTime.MinValue);
        if (!cheat && Game.Gui is { } gui && !gui.WindowManager.HasWindowOpenOrQueue(typeof(CalendarWindow)))
            Pool.GetInstance(gui.CalendarWindow, gui.DialogsContainer).Show();
    }

    /// <summary>Pays today's slot, once, and no other. The reward is the player's before its dialog shows.</summary>
    public bool TryCollect(int index)
    {
        if (!IsGiftWaiting || index != _calendarProgress.GiftIndex || index >= GetSlots().Count)
            return false;
        var reward = GetSlots()[index].Reward;
        OnGiftCollected();
        foreach (var item in reward.Values)
            Events.Push(new CollectEvent(item.Guid, item.Count));
        SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(
            reward, Strings.Windows.Revenue.Description, "calendar", IncomeSource.Reward, addReward: true, WindowPriority.OnTop, x2mode: true);
        Game.Save();
        return true;
    }

    public void CollectOnClosing() => TryCollect(_calendarProgress.GiftIndex);

    void OnGiftCollected()
    {
        Store(_calendarProgress.GiftIndex + 1, Game.Now);
        Analytics.OnCalendarGiftCollected(_calendarProgress.GiftIndex);
    }

    public static void Forget() => OpensUnasked = true;
}
