namespace VazuZududuv;

/// <summary>
/// Begins and ends the seasons by the server's clock. What is saved of one is the <see cref="GoldPass"/> on the home world's
/// singleton, its quests and its currency; the service keeps nothing that these don't tell.
/// </summary>
public partial class GoldPassService
{
    const int LongQuests = 8, DailyQuests = 4;

    /// <summary>The world whose quests have been taken up. Another player's game brings another.</summary>
    World? _home;
    bool isInitialized;

    /// <summary>The season that runs or comes next, while the player has none.</summary>
    Balance.GoldPass.Period? startPeriod;

    public bool IsStarted => Home.Has<GoldPass>();

    /// <summary>The pass is bought. That holds before the server has spoken too, so that the perks count for the time away.</summary>
    public bool IsActive => Home.Match(out GoldPass pass) && pass.IsGoldPass;

    /// <summary>The design record of the running season, unless the design data has lost it.</summary>
    public Balance.GoldPass.Period? Period => Home.Match(out GoldPass pass) ? Design.Periods.Find(period => period.End == pass.EndTime) : null;

    static Entity Home => Game.HomeWorld.Singleton;
    static Balance.GoldPass Design => Game.BalanceManager.GoldPass;
    static Guid Currency => Game.Settings.Resources.GoldPassCurrency;

    public void Update()
    {
        if (_home != Game.HomeWorld)
        {
            (_home, isInitialized, startPeriod) = (Game.HomeWorld, false, null);
            ResumeQuests();
        }
        if (!Game.Server.TryGetTime(out var now))
            return;
        if (!isInitialized)
            Initialize();

        if (Home.Match(out GoldPass pass))
        {
            if (now >= pass.EndTime)
                StopGoldPass(now);
            else if (TimeUtils.IsFarAhead(pass.DailyEndTime, now))
                BringDatesBack(pass, now);
            else
                KeepQuests(pass, now);
        }
        else if (startPeriod != null && now >= startPeriod.End)
        {
            // The computer has slept through all of it.
            CalcStartPeriod(now);
        }
        else if (startPeriod != null && now >= startPeriod.Start)
        {
            StartGoldPass();
            if (IsStarted)
                SingletonWindowBehaviour.GetInstance<GoldPassSrartDialog>().Open();
        }
    }

    /// <summary>
    /// The clock was far ahead and has been put right. Today's tasks and energy don't come again, but tomorrow's come tomorrow.
    /// A season from further off than the next keeps its points and its purchase, and ends with the one that really runs.
    /// </summary>
    void BringDatesBack(GoldPass pass, DateTime now)
    {
        pass.DailyEndTime = NextDay(pass.DailyEndTime, now);
        if (pass.EnergyTime > pass.DailyEndTime)
            pass.EnergyTime = pass.DailyEndTime;
        if (FindPeriod(now) is { } running && FindPeriod(running.End) is { } next && pass.EndTime > next.End)
            pass.EndTime = running.End;
        Home.Set(pass);
        ShowChange();
        Game.Save();
    }

    public void Initialize()
    {
        if (!Game.Server.TryGetTime(out var now))
            return;
        isInitialized = true;
        if (!Home.Match(out GoldPass pass))
            CalcStartPeriod(now);
        else if (pass.FreeFinalReward.Items == null)
            AddFreeFinalReward(pass, now);
        ShowChange();
    }

    /// <summary>Saves from before the free row had a final reward.</summary>
    void AddFreeFinalReward(GoldPass pass, DateTime now)
    {
        CalcStartPeriod(now);
        if (StartRewards is not { } rewards)
        {
            StopGoldPass(now);
            return;
        }
        pass.FreeFinalReward = new GoldPass.Reward(rewards.FreeFinal);
        Home.Set(pass);
        startPeriod = null;
    }

    public void OnLevelUp()
    {
        if (!IsStarted && Game.Server.TryGetTime(out var now))
            CalcStartPeriod(now);
    }

    void CalcStartPeriod(DateTime time) => startPeriod = (Home.Match(out PlayerLevel level) ? level.Value : 1) < Design.StartLevel ? null : FindPeriod(time);

    /// <summary>The season that runs at that time, or else the next to come.</summary>
    static Balance.GoldPass.Period? FindPeriod(DateTime time) => Design.Periods.Where(period => time < period.End).MinBy(static period => period.Start);

    Balance.GoldPass.Reward? StartRewards => startPeriod?.Reward is { } name ? Design.Rewards.GetValueOrDefault(name) : null;

    public void StartGoldPass()
    {
        if (startPeriod is not { } period || StartRewards is not { } rewards)
            return;
        var pass = new GoldPass
        {
            DailyEndTime = period.Start,
            EndTime = period.End,
            EnergyTime = period.Start.AddDays(1),
            Points = [.. rewards.Points],
            FreeReward = [.. rewards.Free.Select(static items => new GoldPass.Reward(items))],
            GoldPassReward = [.. rewards.GoldPass.Select(static items => new GoldPass.Reward(items))],
            FreeFinalReward = new GoldPass.Reward(rewards.FreeFinal),
            GoldPassFinalReward = new GoldPass.Reward(period.Decor, rewards.GoldPassFinal),
            ShowTutorial = true,
        };
        pass.HasNewRewards = pass.UpdateRewards(-1, 0);
        Home.Set(pass);
        Resource.SetValue(Currency, 0);
        startPeriod = null;
        DestroyQuests<GoldPassQuest>();
        Update();
        ShowChange();
        Game.Save();
    }

    public void StopGoldPass(DateTime time)
    {
        if (!Home.Match(out GoldPass pass))
            return;
        // All of it goes into the same save as the season's end; the windows only show it.
        CollectFinishedQuests<GoldPassQuest>();
        HandOverRewardsLeft(pass);
        if (pass.IsGoldPass && pass.GetBankEnergy(Resource.GetValue(Currency)) is > 0 and var energy)
        {
            Resource.Add(Game.Settings.Resources.Energy, energy, "gold_pass_bank", IncomeSource.Reward, UpdateMode.Model);
            SingletonWindowBehaviour.GetInstance<GoldPassBankRewardDialog>().Open(energy);
        }
        DestroyQuests<GoldPassQuest>();
        Resource.SetValue(Currency, 0);
        foreach (var (_, item) in pass.RemoveItems ?? [])
            Resource.RemoveWithoutAnalytics(item.Guid, Math.Min(item.Count, Resource.GetValue(item.Guid)));
        Home.Remove<GoldPass>();
        CalcStartPeriod(time);
        ShowChange();
        Game.Save();
    }

    public void ActivateGoldPass()
    {
        if (!Home.Match(out GoldPass pass))
            return;
        var points = Resource.GetValue(Currency);
        pass.IsGoldPass = true;
        pass.HasNewRewards = pass.UpdateRewards(points, points, -1, points);
        Home.Set(pass);
        ShortenParcelWait();
        StorageSystem.UpdateCapacity();
        Game.Save();
    }

    /// <summary>The countdown of an office that is being built or rebuilt is no wait for a parcel.</summary>
    static void ShortenParcelWait()
    {
        foreach (var (office, timer) in Game.HomeWorld.Group<PandoraBoxBalance, Without<Upgrading, BuildStage>>().Enumerate<Timer>().ToList())
            office.Set(timer with { Length = timer.Length * ((100 - Design.PandoraBoost) / 100f) });
    }

    static void ShowChange()
    {
        StorageSystem.UpdateCapacity();
        Game.FieldView?.Gui?.CheckGoldPassButton();
    }

    /// <summary>The first moment after <paramref name="now"/> that lies whole days from <paramref name="time"/>.</summary>
    static DateTime NextDay(DateTime time, DateTime now) => time.AddDays(Math.Floor((now - time).TotalDays) + 1);
}
