/*
 * Builds the list of local reminders whenever the game gains or loses focus. OnFocus cancels the
 * old ones, lets each enabled Plan method add entries through Schedule, then sends them in order
 * of time and commits them. The methods work with intervals from now, which SendLocalNotification
 * turns into points in UTC. The list _schedule is filled and emptied within one OnFocus call.
 */
namespace VazuZududuv;

// What the player is reminded of, and when. The whole plan is made anew each time he comes or goes.
public partial class Notifications
{
    const int MinutesInDay = 1440;

    static readonly TimeSpan Soonest = TimeSpan.FromSeconds(5);

    // Times of day at the player's place.
    static readonly TimeSpan GoldPassTime = new(18, 47, 0), EventTime = new(8, 47, 0), PresentTime = new(12, 53, 0);

    static readonly TimeSpan EventPeriod = TimeSpan.FromDays(3);

    readonly List<(string Text, TimeSpan Interval, string Id)> _schedule = [];

    protected override void OnFocus(bool focus)
    {
        // Returns before anything is cancelled, so reminders that were set earlier stay as they
        // are.
        if (!_initialized || Loading.IsReloading)
            return;
        if (focus)
            CheckSystemEnabled();
        ResetSchedule();
        if (IsEnergyEnabled)
            PlanEnergy();
        if (IsGoldPassEnabled)
            PlanGoldPass();
        if (IsEventEnabled)
            PlanEvents();
        if (IsPresentEnabled)
            PlanPresents();
        // In test mode the order is kept but the waiting is cut short: the first reminder comes
        // after one minute, the third after three.
        foreach (var (index, (text, interval, id)) in _schedule.OrderBy(entry => entry.Interval).Index())
            SendLocalNotification(text, isTestMode ? TimeSpan.FromMinutes(index + 1) : interval, id);
        _schedule.Clear();
        Reminders.Commit(isInFront: focus);
    }

    void PlanEnergy()
    {
        // The time until energy is full. With 10 of 30 held, 5 minutes a unit and 3 minutes gone
        // since the last recovery, it is 20 * 5 - 3 = 97 minutes. Full energy, or an entity that
        // lacks one of the four parts, plans nothing.
        var energy = Resource.GetEntity(Game.Settings.Resources.Energy);
        if (energy.Match(out Resource held) && energy.Match(out Maximum maximum) && energy.Match(out RecoveryTimeSpan minutes) && energy.Match(out RecoveryDateTime since)
            && held.Value < maximum.Value)
            Schedule(Strings.Get("notifications/energy_notification"), TimeSpan.FromMinutes((maximum.Value - held.Value) * minutes.Value) - (Game.Now - since.Value), "energy");
    }

    void PlanGoldPass()
    {
        var now = Game.GetServerTime();
        // Takes the first two coming periods in the order of the list, which isn't sorted here.
        foreach (var period in Game.BalanceManager.GoldPass.Periods.Where(period => period.Start > now).Take(2))
            Schedule(Strings.Get("notifications/gold_pass_notification"), Until(period.Start + GoldPassTime), "gold_pass");
    }

    void PlanEvents()
    {
        SendIslandNotifications();
        var now = Game.GetServerTime();
        var starts = Game.Server.Leagues.Competitions.Select(competition => Valdrix.ServerBase.LongToDateTime(competition.StartTime)).ToList();
        var text = Strings.Get(Game.IslandsController.IsEventsStarted() ? "notifications/event_notification" : "notifications/no_event_notification");
        // If a competition is still to start, every coming start counts. Otherwise one start is
        // moved on by three days, if that is still ahead: with a start on day 8 and now on day 10,
        // day 11 is used.
        var coming = starts.Exists(start => start > now) ? starts.Where(start => start > now) : starts.Select(start => start + EventPeriod).Where(start => start > now).Take(1);
        foreach (var start in coming)
            for (var i = 0; i < 4; i++)
                Schedule(text, Until(start + EventTime) + i * EventPeriod, "event");
    }

    void SendIslandNotifications()
    {
        // With no Tutorial object the comparison with false fails, and nothing is planned.
        if (!Game.Quests.IsQuestCompleted(Game.Settings.Quests.LastQuestOfMainTutorial) && Game.Tutorial?.IsDefaultTutorialFinished() == false)
            Schedule(Strings.Notifications.ReminderTutorial, TimeSpan.FromMinutes(MinutesInDay), "tutorial");
    }

    void PlanPresents()
    {
        if (Game.HomeWorld.Singleton.Match(out GameTime saved) && EnergyBoost.TryGet(Game.GetInGameTime() - saved.CurrentTime, out _, out var delay))
            Schedule(Strings.Get("notifications/present_notification"), delay, "energy_boost");
        // Lands on 12:53 of the target day. At 15:00 the difference is minus 2:07, and with 7 days
        // added it leaves 6 days, 21 hours and 53 minutes.
        foreach (var days in (int[])[7, 14, 28])
            Schedule(Strings.Get($"notifications/local_present_notification_after_{days}days"), PresentTime - Time.LocalNow.TimeOfDay + TimeSpan.FromDays(days), $"present_{days}");
    }

    /// <summary>Until the player's own clock shows that time.</summary>
    static TimeSpan Until(DateTime time) => time - TimeZoneInfo.Local.GetUtcOffset(Time.UtcNow) - Game.GetServerTime();

    /// <summary>
    /// Drops what is past or less than five seconds away, so the planners may pass negative
    /// intervals without a check of their own.
    /// </summary>
    void Schedule(string text, TimeSpan interval, string id)
    {
        if (interval >= Soonest)
            _schedule.Add((text, interval, id));
    }

    static void SendLocalNotification(string text, TimeSpan interval, string id)
    {
        // A missing text costs only this one reminder; the others are still sent.
        if (string.IsNullOrEmpty(text))
            Log.Error("Empty notification text");
        else
            Reminders.Send(new Reminders.Reminder(id, ProductName, text, Time.UtcNow + interval));
    }

    static void ResetSchedule() => Reminders.CancelAll();
}
