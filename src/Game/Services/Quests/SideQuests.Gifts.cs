namespace VazuZududuv;

// On an event island the favours pay its currency, and shares of all that they pay open its chests.
public partial class SideQuests
{
    void InitializeGifts(World world)
    {
        bool HasGifts() => world.Group<EventQuestGift>().HasEntities();
        if (HasGifts() || !world.Group<EventSideQuest>().HasEntities())
            return;
        if (Game.IslandsController.activeEventIsland.Name == world.Name)
            foreach (var (gift, _) in Game.HomeWorld.Group().Enumerate<EventQuestGift>().ToList())
                MoveFromHome(gift, world);
        if (HasGifts() || !Game.IslandsController.TryGetIslandCurrency(world.Name, out var currency) || currency == null)
            return;

        var total = GetEventTotalResourceReward(currency);
        foreach (var (index, chest) in Game.BalanceManager.SideAndEventQuestsBalance.GetDescription(world.Name)!.Chests.Index())
            CreateGifts(chest, index, total);
    }

    /// <summary>Older saves kept an event's quests and chests at home.</summary>
    static Entity MoveFromHome(Entity entity, World world)
    {
        var copy = world.CreateEntity(entity);
        entity.Destroy(imidiatly: true);
        return copy;
    }

    public int GetEventTotalResourceReward(ResourceMeta currency) => GetQuests().Sum(quest => CountReward(SettingsOf(quest), currency));

    static int CountReward(SideQuestSettings? quest, ResourceMeta currency) =>
        quest?.CreateReward().Values.Where(item => item.Guid == currency.Guid).Sum(static item => item.Count) ?? 0;

    /// <summary>Unlike a daily chest, which draws from each of its sets, this one holds them all.</summary>
    public void CreateGifts(DailyQuestChestDescription chest, int index, int totalCurrency)
    {
        var reward = new ItemsSet();
        foreach (var (name, item) in chest.Reward.SelectMany(static set => set))
            if (!reward.TryAdd(name, new ResourceMeta(item)))
                reward[name].SetCount(reward[name].Count + item.Count);
        var entity = Game.CurrentWorld.CreateEntity();
        entity.Add(new EventQuestGift(reward, chest.RequiredPoints * totalCurrency / 100, index));
        entity.Add(new Serializable(nameof(Collections.Types.SideAndEventQuests)));
    }

    /// <summary>Pays a chest whose points are reached, once. The counters wait for the reward to fly there.</summary>
    public static bool CollectGift(Entity chest, Gift gift)
    {
        if (!chest.Has<IsCompleted>() || chest.Has<IsCollected>() || IslandLeftovers.AreHandedOver)
            return false;
        chest.Set(new IsCollected());
        var number = gift.Index + 1;
        EventPrize.Pay(gift.Reward, $"event_gift_{number}");
        foreach (var (id, count) in gift.Reward.Where(static item => EventPrize.IsResource(item.Key)))
            Analytics.SendEventGiftChestEvent(number, id, count);
        if (gift.Reward.Count > 0)
            Analytics.DailyChestObtained(number, (long)DailyQuests.TimeLeft.TotalSeconds, "event");
        Game.Save();
        return true;
    }

    /// <summary>What the chests hold that are reached and still shut. A favour that is done counts, collected or not.</summary>
    public static List<ObjectsSet> ListGiftsLeft(World world, Entity island)
    {
        if (!Game.IslandsController.TryGetIslandCurrency(world.Name, out var currency) || currency == null)
            return [];
        var favours = new SideQuests();
        favours.ParseQuests(world.Name);
        var points = Resource.GetValue(currency.Guid) + world.Group<EventSideQuest, IsCompleted, Without<IsCollected>>().Enumerate<Quest>()
            .Sum(found => CountReward(favours._quests.GetValueOrDefault(found.Component1), currency));
        var chests = world.Group().Enumerate<EventQuestGift>().OrderBy(static found => found.Component1.PointsRequired).ToList();
        return
        [
            .. from chest in chests
               where !chest.Entity.Has<IsCollected>() && (chest.Entity.Has<IsCompleted>() || points >= chest.Component1.PointsRequired)
               select GetGift(chest.Component1, island, isLast: chest.Entity == chests[^1].Entity).Reward,
        ];
    }

    /// <summary>The last chest holds the island's keepsake as well.</summary>
    public static Gift GetGift(EventQuestGift chest, Entity island, bool isLast)
    {
        var gift = new Gift(chest);
        if (isLast && EventPrize.FindKeepsake(island).Match(out ID keepsake))
            gift.Add(keepsake.Value, 1);
        return gift;
    }
}
