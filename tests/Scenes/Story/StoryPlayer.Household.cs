namespace TestScenes;

// What he does without being asked.
public sealed partial class StoryPlayer
{
    /// <summary>With less energy than this he thinks of the next meal.</summary>
    const int Provident = 30;

    /// <summary>With less he goes to eat, and with this much back to work.</summary>
    const int Fed = 10;

    /// <summary>One tap takes all the stars, even while the bar is full. So many he lets lie.</summary>
    const int Litter = 20;

    static readonly string[] _materials = ["wood", "stones", "clay"];

    /// <summary>What he holds, for the diary.</summary>
    public static string Stock =>
        string.Join(", ", Game.HomeWorld.Group<Without<Offer>>().Enumerate<Resource>().Select(found => found.Component1).Where(held => held.Value > 0 && !held.Meta!.Name.EndsWith("_capacity"))
            .Select(held => $"{held.Value} {held.Meta!.Name}")) + $"; {Stars} stars lie about";

    /// <summary>The drops of experience on this island.</summary>
    public static int Stars => Game.CurrentWorld.Group().Enumerate<GiftResource>().Count(static found => found.Component1.Resource.Guid == Game.Settings.Resources.Experience);

    /// <summary>The dish that he cooks for energy.</summary>
    static Guid Staple => States.GuidOf("turnip_mash");

    static List<Entity> Beds => All<GardenFieldSettings>().FindAll(bed => !bed.Has<BuildStage>());

    bool IsStorageFull => Storage.Capacity - Storage.Size < (_isRegular ? 15 : 5);

    static Entity Built(string id) => GamePlayer.Things(id).Find(building => !building.Has<BuildStage>() && !building.Has<Upgrading>());

    /// <summary>Takes what is ready, and makes room for it.</summary>
    bool Tidy()
    {
        if (IsStorageFull)
        {
            Tap(GamePlayer.Hud.Storage);
            Serve(_player.WaitFor<StorageDialog>(), need: null);
        }
        else if (All<BuildingBalance>().Find(building => IsReady(building) && !IsPutAside(building)) is { IsNull: false } building)
            Try(building, () => Collect(building));
        else if (All<BuildSession>().Concat(All<Upgrading>()).FirstOrDefault(site => IsFreeToHasten(site) && !IsPutAside(site)) is { IsNull: false } site)
            Try(site, () => Hasten(site));
        else if (Beds.Find(bed => bed.Has<GardenFieldSession>() && !bed.Has<Timer>() && !IsPutAside(bed)) is { IsNull: false } ripe)
            Try(ripe, () => Open(ripe, need: null));
        else if (All<GiftResource>().Where(CanPickUp).OrderBy(DistanceTo).FirstOrDefault(CanSee) is { IsNull: false } gift)
            Try(gift, () => Clear(gift));
        else
            return false;
        return true;
    }

    bool CanPickUp(Entity thing) =>
        thing.Match(out GiftResource gift) && !thing.Has<ToRemove>()
        && (RemoveObstacleSystem.IsExperienceGift(thing) ? !Game.Olimp.IsExperienceCollected || _isRegular && Stars > Litter : Resource.CanAdd(gift.Resource.Guid, gift.Resource.Count));

    /// <summary>Once his energy runs low he keeps the beds and the pot going, between all that he does.</summary>
    bool KeepHouse() =>
        IsAtHome && Energy < Provident && Built("kitchen") is { IsNull: false } kitchen && (Eat() || Cook(kitchen) || StockUp() || ReadAPage() || TakeWhatChoresPay());

    bool ReadAPage() => Built("library") is { IsNull: false } library && library.Has<LibraryBubble>() && Open(library, need: null);

    bool TakeWhatChoresPay()
    {
        if (!GamePlayer.Hud.DailyQuestButton.IsRunning || !Game.HomeWorld.Group<IsCompleted, WithAny<DailyQuest, DailyQuestChest>, Without<IsCollected>>().HasEntities())
            return false;
        Tap(GamePlayer.Hud.DailyQuestButton);
        return Serve(_player.WaitFor<DailyQuestWindow>(), need: null);
    }

    bool Eat() => Energy < Fed && Resource.Has(Staple, 2) && Built("altar") is { IsNull: false } table && Open(table, need: null);

    bool Cook(Entity kitchen) =>
        new Multi<ProductionSession>(kitchen).Count < 2 && Resource.CanAdd(Staple, 3)
        && Resource.Has(Game.BalanceManager.GetDescription<ResourceDescription>(Staple).RequiredItems!) && Open(kitchen, need: null);

    bool StockUp() => new Need(States.GuidOf("turnip"), 9) is var turnips && Outstanding(turnips) > 0 && Grow(turnips);

    bool Grow(Need crop) =>
        Beds.Find(bed => !bed.Has<GardenFieldSession>() && !IsPutAside(bed)) is { IsNull: false } empty ? Try(empty, () => Open(empty, crop))
        : Beds.Find(IsFreeToHasten) is { IsNull: false } growing && Hasten(growing);

    /// <summary>While he waits with energy to spare, or the story waits for a level, he clears what is near and gives what he has least of.</summary>
    bool Gather()
    {
        if (!IsAtHome || !(OpenQuests.Any() ? Energy >= Provident && OpenQuests.All(quest => NextGoal(quest) is { } goal && IsPutAside(goal)) : !Game.Olimp.IsExperienceCollected && HasBeenQuiet))
            return false;
        var scarce = _materials.MinBy(name => Resource.GetValue(States.GuidOf(name)))!;
        bool GivesIt(Entity thing) => thing.Match(out ObstacleBalance balance) && balance.RevenueResources?.ContainsKey(scarce) == true;
        return All<ObstacleBalance>().Where(IsWorthClearing).OrderByDescending(GivesIt).ThenBy(DistanceTo).FirstOrDefault(CanSee) is { IsNull: false } obstacle && Clear(obstacle);
    }

    /// <summary>A small thing may lie wholly under what hangs over its neighbour.</summary>
    bool CanSee(Entity thing) => Try(thing, () =>
    {
        LookAt(thing);
        return GamePlayer.FindSpot(thing) != null;
    });

    static bool IsWorthClearing(Entity thing) => CanBeCleared(thing) && thing.Match(out ObstacleBalance balance) && Resource.Has(balance.NeedResources!);

    /// <summary>For energy alone.</summary>
    static bool CanBeCleared(Entity thing) =>
        thing.Has<Obstacle>() && !thing.Has<Timer>() && !thing.Has<NotInteract>() && !CanRemoveObstacleBubble.IsLocked(thing)
        && thing.Match(out ObstacleBalance balance) && balance.NeedResources is { Count: 1 } cost && cost.ContainsKey("energy") && !thing.Has<RemoveByRoulette>();
}
