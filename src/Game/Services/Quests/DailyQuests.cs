using Newtonsoft.Json;

namespace VazuZududuv;

/// <summary>The day's chores and the chests that their points open. All are entities of the home world, and last until the player's midnight.</summary>
public partial class DailyQuests
{
    const string FileName = "dailyquests";
    const int Retries = 100;

    /// <summary>Null when the design data has none; then there are no chores.</summary>
    DailyQuestSystemDescription? _questSystemDescription;

    public DailyQuests() => Initialize();

    /// <summary>The entity that counts down to the next set; null before the first one.</summary>
    public static Entity Day
    {
        get
        {
            foreach (var (entity, _) in Game.HomeWorld.Group().Enumerate<DailyQuestTag>())
                return entity;
            return Entity.Null;
        }
    }

    public static TimeSpan TimeLeft => Day.Match(out Timer timer) ? timer.Remain : TimeSpan.Zero;

    static int PlayerLevel => Game.PlayerProfile.GetPlayerLevel();

    static long Today => TimeUtils.ConvertToTimestamp(DateTime.SpecifyKind(Time.LocalNow.Date, DateTimeKind.Utc));

    public void Initialize()
    {
        _questSystemDescription = ParseDailyQuests(fromResources: false);
        InitializeLoadedQuest();
    }

    /// <summary>In place of a downloaded file that can't be read stands the built-in one.</summary>
    static DailyQuestSystemDescription? ParseDailyQuests(bool fromResources)
    {
        var isDownloaded = false;
        try
        {
            var text = BalanceManager.ReadBalanceTextAsset(FileName, !fromResources && Game.BalanceManager.LoadBalanceFromAppData, out isDownloaded) ?? "null";
            return BalanceManager.DeserializeDescription<DesignFile>(text).DailyQuests?.FirstOrDefault();
        }
        catch (Exception exception) when (exception is JsonException or FormatException or OverflowException or ArgumentException)
        {
            Log.Error($"The design data \"{FileName}\" can't be read: {exception.Message}");
            return isDownloaded ? ParseDailyQuests(fromResources: true) : null;
        }
    }

    static void InitializeLoadedQuest()
    {
        foreach (var (entity, quest) in Game.HomeWorld.Group().Enumerate<DailyQuest>().ToList())
            CreateRuntime(entity, quest);
    }

    /// <summary>Replaces chores and chests, whatever their state. Below the first level it is called in every frame, and does nothing.</summary>
    public void GenerateNewSet()
    {
        var level = PlayerLevel;
        if (_questSystemDescription is not { } design || level < design.StartLevel)
            return;

        // The countdown runs on the game's clock and midnight on the device's. One that ends early doesn't end the day.
        var isSameDay = !Day.Has<Timer>() && Day.Match(out StartTimestamp date) && date.Value == Today;
        CreateTimer();
        if (isSameDay)
            return;

        DestroyCurrentQuests();
        ResetCurrency();
        foreach (var kind in Draw(design, level))
            CreateDailyQuest(kind, level);
        for (var i = 0; i < design.Chests.Count; i++)
            CreateDailyChest(design.Chests[i], i);
        SetNew(true);
        Game.Save();
    }

    static void DestroyCurrentQuests()
    {
        var home = Game.HomeWorld;
        foreach (var (entity, _) in home.Group().Enumerate<DailyQuest>().ToList())
            entity.SafeDestroy(immediately: true);
        foreach (var (entity, _) in home.Group().Enumerate<DailyQuestChest>().ToList())
            entity.SafeDestroy(immediately: true);
    }

    /// <summary>The seconds are real ones: the day on which summer time begins has 23 hours.</summary>
    static void CreateTimer()
    {
        var day = Day;
        if (day.IsNull)
            (day = CreateSavedEntity()).Add(new DailyQuestTag());
        day.Set(new StartTimestamp(Today));
        if (!day.Has<Timer>())
            day.Add(new Timer((int)Math.Ceiling((Time.LocalNow.Date.AddDays(1).ToUniversalTime() - Time.UtcNow).TotalSeconds)));
    }

    static void ResetCurrency() => Resource.SetValue(Game.Settings.Resources.DailyCurrency, 0);

    /// <summary>Once the weights are used up every kind is as likely as any other, so each pick is checked by itself.</summary>
    List<DailyQuestDescription> Draw(DailyQuestSystemDescription design, int level)
    {
        var (weights, chosen, retries) = (GetWeightList(level), new List<DailyQuestDescription>(), Retries);
        while (chosen.Count < design.QuestsAmount && retries >= 0 && Utils.GetRandomWeightedIndex(weights) is >= 0 and var index)
        {
            var kind = design.Quests[index];
            var isGroupTaken = kind.Group != DailyQuestGroup.NoGroup && chosen.Exists(other => other.Group == kind.Group);
            if (isGroupTaken || kind.Type == DailyQuestType.WatchAds || GetNeededValue(kind, level) < 1 || !CanBeDone(kind.Type))
                retries--;
            else
                chosen.Add(kind);
            weights[index] = 0;
        }
        return chosen;
    }

    List<int> GetWeightList(int playerLevel) =>
        _questSystemDescription!.Quests.ConvertAll(kind => kind.RequiredAmount.ElementAtOrDefault(StepOf(playerLevel)) >= 1 ? kind.GenerationWeight : 0);

    int StepOf(int playerLevel) => Math.Max(playerLevel - _questSystemDescription!.StartLevel, 0);

    /// <summary>The last amount serves all higher levels.</summary>
    int GetNeededValue(DailyQuestDescription kind, int playerLevel) =>
        kind.RequiredAmount.ElementAtOrDefault(Math.Min(StepOf(playerLevel), kind.RequiredAmount.Count - 1));

    void CreateDailyQuest(DailyQuestDescription kind, int playerLevel)
    {
        var quest = new DailyQuest(GetGoalTarget(kind.Type), 0, GetNeededValue(kind, playerLevel), kind.Type, kind.RewardPoints);
        var entity = CreateSavedEntity();
        entity.Add(quest);
        CreateRuntime(entity, quest);
        Analytics.Event("daily_quest_new",
            ("quest_name", Game.Settings.TryGet(quest.TargetGuid, out ID id) ? $"{quest.Type}_{id.Value}" : $"{quest.Type}"),
            ("quest_target", quest.NeededValue),
            ("hard_balance", Resource.GetValue(Game.Settings.Resources.Hard)),
            ("energy_balance", Resource.GetValue(Game.Settings.Resources.Energy)),
            ("current_story_island", Game.IslandsController.activeStoryIsland.Name));
    }

    /// <summary>It holds one amount out of each group of alternatives.</summary>
    static void CreateDailyChest(DailyQuestChestDescription description, int index)
    {
        var reward = new ItemsSet();
        foreach (var alternatives in description.Reward.Where(static group => group.Count > 0))
        {
            var amount = new ResourceMeta(Dice.Pick(alternatives.Values.ToList()));
            if (!reward.TryAdd(amount.Name, amount))
                reward[amount.Name].SetCount(reward[amount.Name].Count + amount.Count);
        }
        CreateSavedEntity().Add(new DailyQuestChest(reward, description.RequiredPoints, index));
    }

    static Entity CreateSavedEntity()
    {
        var entity = Game.HomeWorld.CreateEntity();
        entity.Set(new Serializable(nameof(Collections.Types.DailyQuests)));
        return entity;
    }

    /// <summary>Adds the chore of watching the day's remaining ads, once for each set. Ads without a limit would never end.</summary>
    public void CreateAdsQuest()
    {
        const AdvertisingPlacementType placement = AdvertisingPlacementType.DailyQuest;
        if (_questSystemDescription == null || Game.HomeWorld.Group<DailyQuest, AdReward>().HasEntities()
            || Game.AdvertisingManager.GetPlacementState(placement, out _, checkReady: true) != AdvertisingPlacementState.Available)
            return;
        Game.AdvertisingManager.GetAvailableCount(placement, out var max, out var watched);
        if (watched < max && max != int.MaxValue)
            CreateDailyQuest(new DailyQuestDescription { Group = DailyQuestGroup.NoGroup, Type = DailyQuestType.WatchAds, RequiredAmount = [max - watched] }, 0);
    }

    /// <param name="value">The player hasn't looked at the set yet.</param>
    public void SetNew(bool value)
    {
        if (Day is not { IsNull: false } day)
            return;
        if (value)
            day.Set(new New());
        else
            day.Remove<New>();
    }

    /// <summary>Gives the point of a finished chore; its counter waits for a flight. False when there is none to take.</summary>
    public static bool Collect(Entity quest)
    {
        if (!quest.Has<IsCompleted>() || quest.Has<IsCollected>())
            return false;
        quest.Set(new IsCollected());
        Resource.Add(Game.Settings.Resources.DailyCurrency, 1, "daily_quest", IncomeSource.Reward, UpdateMode.Model);
        Game.Save();
        return true;
    }

    sealed class DesignFile
    {
        public List<DailyQuestSystemDescription>? DailyQuests { get; set; }
    }
}
