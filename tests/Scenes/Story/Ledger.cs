namespace TestScenes;

/// <summary>
/// Sees to it that each quest, level, island and chest pays once. A reward must come in the frame in which it counts
/// as paid, crystals must come in no other unless they are dug up or traded for, and a start must bring back goods and rewards as they were together just before.
/// </summary>
public sealed class Ledger(Diary diary)
{
    /// <summary>A kill may undo what is younger. Saves rest while a lesson runs.</summary>
    static readonly TimeSpan _unsaved = TimeSpan.FromSeconds(15);

    readonly List<Page> _pages = [Page.Now(diary)];
    int _fingerprint;

    /// <param name="Paid">The rewards, by the name of what has paid them.</param>
    /// <param name="Coming">What the obstacles give that are being cleared, what work under way and the merchants owe, and the calendar's next leaf.</param>
    sealed record Page(TimeSpan Since, int Level, Dictionary<string, int> Goods, Dictionary<string, ItemsSet> Paid, List<ResourceMeta> Coming)
    {
        public static Page Now(Diary diary) => new(
            diary.Played,
            StoryPlayer.Level,
            Game.HomeWorld.Group<Without<Offer>>().Enumerate<Resource>().Select(found => found.Component1).Where(held => held.Value > 0).ToDictionary(held => held.Meta!.Name, held => held.Value),
            Game.Quests.Definitions.Where(IsPaid).Select(quest => ($"{quest.WorldName}/{quest.ID}", RewardOf(quest)))
                .Concat(Enumerable.Range(2, StoryPlayer.Level - 1).Except(LevelRewards.Owed).Select(level => ($"level {level}", LevelRewards.Of(level))))
                .Concat(Game.HomeWorld.Group<IsCollected>().Enumerate<IslandBalance>().Select(found => (found.Component1.Name, found.Component1.Description.Reward)))
                .Concat(Game.HomeWorld.Group<IsCollected>().Enumerate<DailyQuestChest>().Select(found => ($"chest {found.Component1.Index}", found.Component1.Reward)))
                .ToDictionary(),
            [.. Game.CurrentWorld.Group<WithAny<ToRemove, Removing>>().Enumerate<Obstacle>().SelectMany(found => RevenueOf(found.Entity)), .. OwedByBuilders(), .. OwedByMerchants(), .. NextLeaf()]);

        /// <summary>
        /// Energy grows while the game is closed. A start finishes the clearing that was paid for, and may finish a quest. When
        /// that brings a new level, it takes experience away.
        /// </summary>
        public bool GoesOnFrom(Page earlier)
        {
            var rewards = Paid.Where(reward => !earlier.Paid.ContainsKey(reward.Key)).SelectMany(reward => reward.Value.Values).ToList();
            return earlier.Paid.Keys.All(Paid.ContainsKey) && Goods.Keys.Union(earlier.Goods.Keys).Except(["energy", Level > earlier.Level ? "experience" : ""]).All(name =>
                Goods.GetValueOrDefault(name) - earlier.Goods.GetValueOrDefault(name) - Sum(rewards, name) is >= 0 and var gain && gain <= Sum(earlier.Coming, name));
        }

        public override string ToString() => $"{string.Join(", ", Goods.Select(good => $"{good.Value} {good.Key}"))}; paid: {string.Join(", ", Paid.Keys)}";
    }

    public IEnumerable<string> Paid => _pages[^1].Paid.Keys;

    static int Sum(IEnumerable<ResourceMeta> goods, string name) => goods.Where(good => good.Name == name).Sum(good => good.Count);

    static bool IsPaid(QuestSettings quest) =>
        Game.Quests.IsQuestCompleted(quest.Guid) || Game.CurrentWorld.Quests.TryGet(quest.Guid, out Entity entity) && entity.Has<IsCompleted>();

    /// <summary>A stage or a level may be finished while the game is closed.</summary>
    static IEnumerable<ResourceMeta> OwedByBuilders() =>
        Game.HomeWorld.Group<WithAny<Upgrading, BuildSession>>().Enumerate<Level>()
            .SelectMany(found => FieldObjectLevel.GetLevelsFromEntity(found.Entity)![found.Component1.LevelIndex].RevenueResources.Values);

    static IEnumerable<ResourceMeta> OwedByMerchants() =>
        Game.HomeWorld.Group<IsOpen>().Enumerate<Merchant>().SelectMany(found => MerchantSystem.GetMaxReward(found.Component1, out _).Values);

    static IEnumerable<ResourceMeta> NextLeaf()
    {
        var leaves = Game.CalendarSystem.GetSlots();
        return leaves[Game.CalendarSystem.GetCalendarProgress().GiftIndex % leaves.Count].Reward.Values;
    }

    static IEnumerable<ResourceMeta> RevenueOf(Entity obstacle) =>
        obstacle.Match(out GiftResource gift) ? [gift.Resource] : obstacle.Match(out ObstacleBalance balance) ? (balance.RevenueResources ?? []).Values : [];

    static ItemsSet RewardOf(QuestSettings quest)
    {
        var reward = new ItemsSet();
        foreach (var item in quest.RewardItems.Select(item => ResourcesSettings.CreateResourceMeta(item.Resource, item.Count)))
            reward.Add(item.Name, item);
        return reward;
    }

    public void Check()
    {
        if (_fingerprint == (_fingerprint = Fingerprint()))
            return;
        var (before, now) = (_pages[^1], Page.Now(diary));
        _pages.Add(now);

        // A new level takes experience away in the same frame, and an obstacle that a hero begins to clear may take its price.
        var paid = now.Paid.Where(reward => !before.Paid.ContainsKey(reward.Key)).ToList();
        var prices = Game.CurrentWorld.Group<Removing>().Enumerate<ObstacleBalance>().SelectMany(found => (found.Component1.NeedResources ?? []).Values).ToList();
        foreach (var (name, reward) in paid)
            foreach (var good in reward.Values.Where(good => good.Name != "experience"))
                if (now.Goods.GetValueOrDefault(good.Name) - before.Goods.GetValueOrDefault(good.Name) < good.Count - Sum(prices, good.Name))
                    throw new InvalidOperationException($"{name} counts as paid without its {good.Count} {good.Name}.");
        var crystals = before.Goods.GetValueOrDefault("hard") + paid.Sum(reward => reward.Value.GetValueOrDefault("hard")?.Count ?? 0);
        var dugUp = Sum(before.Coming, "hard");
        if (now.Goods.GetValueOrDefault("hard") - crystals is var more && (more < 0 || more > dugUp))
            throw new InvalidOperationException($"The rewards come to {crystals} crystals, but he has {now}.");
    }

    /// <summary>Spares the frames in which nothing has changed.</summary>
    static int Fingerprint()
    {
        var hash = new HashCode();
        foreach (var (_, held) in Game.HomeWorld.Group().Enumerate<Resource>())
            hash.Add(held.Value);
        return HashCode.Combine(hash.ToHashCode(), Game.HomeWorld.Group<IsCompleted>().GetCount(), Game.CurrentWorld.Group<IsCompleted>().GetCount(), LevelRewards.Owed.Count,
            Game.HomeWorld.Group<IsCollected>().GetCount(), Game.CurrentWorld.Group<WithAny<ToRemove, Removing>>().GetCount());
    }

    /// <param name="wasKilled">Only then may the last moments be lost.</param>
    public void CheckAfterStart(bool wasKilled)
    {
        var now = Page.Now(diary);
        var mayBeLost = wasKilled ? _pages.Count(page => now.Since - page.Since < _unsaved) : 0;
        if (!_pages.TakeLast(mayBeLost + 1).Any(now.GoesOnFrom))
            throw new InvalidOperationException($"He comes back to what he hasn't had lately:\n{now}\nin place of\n{_pages[^1]}");
        _pages.Add(now);
    }
}
