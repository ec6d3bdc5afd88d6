namespace Tests;

public sealed class NotificationsTests : PlayerTest
{
    public NotificationsTests() => _player.StartToIsland();

    static string[] Plan()
    {
        Engine.Stage.Focus(false);
        return Array.ConvertAll(Reminders.Planned, reminder => reminder.Id);
    }

    [Fact]
    public void The_plan_follows_the_switches_and_replaces_the_one_before()
    {
        Assert.DoesNotContain("energy", Plan());
        Resource.RemoveWithoutAnalytics(Game.Settings.Resources.Energy, 10);
        Assert.Equal(["energy", "present_7", "present_14", "present_28"], Plan().Where(id => id != "energy_boost"));
        Assert.Equal(new TimeSpan(12, 53, 0).TotalMinutes, Reminders.Planned[^1].Due.ToLocalTime().TimeOfDay.TotalMinutes, 0.01);
        Assert.Equal(Reminders.Planned.Length, File.ReadAllLines(DataFolder.PathOf(Reminders.FileName)).Length);

        (Notifications.IsEnergyEnabled, Notifications.IsPresentEnabled) = (false, false);
        Assert.Empty(Plan());
    }

    [Theory]
    [InlineData(new[] { 2, 16 }, 8)]
    [InlineData(new[] { -20, -1 }, 4)]
    [InlineData(new[] { -4 }, 0)]
    public void Contests_and_the_next_two_seasons_are_announced(int[] startDays, int contestReminders)
    {
        foreach (var day in startDays)
            Game.Server.Leagues.Competitions.Add(new CompetitionData { StartTime = Game.GetServerTimeStamp() + day * 86400 });
        Game.BalanceManager.GoldPass.Periods = [.. new[] { -3, 25, 53, 81 }.Select(day => new VazuZududuv.Balance.GoldPass.Period { Start = _player.Now.Date.AddDays(day) })];

        var plan = Plan();
        Assert.Equal((contestReminders, 2), (plan.Count(id => id == "event"), plan.Count(id => id == "gold_pass")));
    }

    [Fact]
    public void The_energy_reminder_comes_when_the_energy_is_full_and_comes_once()
    {
        var (energy, shown) = (Game.Settings.Resources.Energy, new List<string>());
        var full = Resource.GetValue(energy);
        Resource.RemoveWithoutAnalytics(energy, 3);
        Plan();
        Reminders.Presenter = reminder => shown.Add(reminder.Id);
        try
        {
            _player.Away(Reminders.Planned[0].Due - _player.Now - TimeSpan.FromSeconds(2));
            _player.Wait(0.5);
            Reminders.ShowDue();
            Assert.Equal((0, full - 1), (shown.Count, Resource.GetValue(energy)));

            _player.Wait(3);
            Reminders.ShowDue();
            Reminders.ShowDue();
            Assert.Equal(("energy", full), (Assert.Single(shown), Resource.GetValue(energy)));
            Assert.Equal("energy", Notifications.GetOpenNotificationID());
        }
        finally
        {
            Reminders.Presenter = null;
        }
    }
}
