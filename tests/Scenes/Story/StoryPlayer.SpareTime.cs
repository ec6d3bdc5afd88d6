namespace TestScenes;

// What a regular does when the story has to wait. He uses only what no wish has spoken for.
public sealed partial class StoryPlayer
{
    /// <summary>More than any one obstacle costs.</summary>
    const int Rested = 35;

    /// <summary>For each of his levels he keeps so many coins back from what nobody asks for.</summary>
    const int NestEgg = 25;

    static readonly string[] _slowCrops = ["flax", "pumpkin", "ginger"];

    static GlobalStorage Storage => Game.HomeWorld.Singleton.Match(out GlobalStorage storage) ? storage : default;

    /// <summary>The best first.</summary>
    static IEnumerable<Guid> Dishes =>
        Game.Settings.TryGet(Game.Settings.FieldEntities.Altar, out BuildingBalance table) ? table.ExchangeItems!.OrderByDescending(pair => pair.Item2.Count).Select(pair => pair.Item1.Guid) : [];

    bool Dine() =>
        Energy < Rested && Dishes.Sum(dish => Resource.GetValue(dish) * ProductionWindow.GetEnergyProfit(ResourcesSettings.CreateResourceMeta(dish, 1))) >= Fed
        && Built("altar") is { IsNull: false } table && Try("meal", () => Open(table, need: null));

    bool UseSpareTime() => AddABed() || Supply(MerchantType.Ship) || Improve() || Supply(MerchantType.Tia) || CookAhead();

    bool AddABed()
    {
        if (!IsAtHome)
            return false;
        if (All<GardenFieldSettings>().Find(bed => bed.Has<BuildStage>()) is { IsNull: false } site)
            return UpgradeWindow.TryGetStep(site, out var step) && Afford(site, step);
        return ShopCatalogue.GetEntries(ShopTab.Tab.Buildings).Exists(entry => entry.HasRoom && entry.Entity.Has<GardenFieldSettings>()) && Do("new beds", () =>
        {
            LookAt(Beds[0]);
            _player.Pick("garden_field");
        });
    }

    /// <summary>The building whose next level has waited longest, of those that take nothing rare. A spring is left until it has run dry.</summary>
    bool Improve()
    {
        var coin = States.GuidOf("coin");
        bool CanSpare(ResourceMeta cost) =>
            cost.Guid == coin ? Spare(coin) - cost.Count >= Level * NestEgg : Describe(cost.Guid).OccupyStorage;
        var (building, next) = Game.HomeWorld.Group<Position, UpgradeCompletedGoal, Without<BuildStage>>().Enumerate<BuildingBalance>()
            .Where(found => !found.Entity.Match(out VazuZududuv.Index left) || !found.Entity.Has<GenerateEnergyBalance>() || left == 0)
            .Select(found => (found.Entity, Step: UpgradeWindow.TryGetStep(found.Entity, out var step) ? step : null))
            .Where(found => found.Step?.NeedLevelForUpgrade <= Level && !IsPutAside(found.Entity) && found.Step.NeedResources.Values.All(CanSpare))
            .OrderBy(found => found.Step!.NeedLevelForUpgrade).FirstOrDefault();
        return next != null && Afford(building, next);
    }

    bool Afford(Entity building, FieldObjectLevel step)
    {
        var costs = step.NeedResources.Values.Where((_, index) => !UpgradeDialogGoalSlot.IsPaid(building, index)).ToList();
        return IsAtHome && costs.TrueForAll(cost => Spare(cost.Guid) >= cost.Count)
            ? Try(building, () => Open(building, Need.Upgrade))
            : costs.Exists(cost => Provide(cost.Guid, cost.Count));
    }

    /// <summary>No meal is worth the energy to gather for it.</summary>
    bool CookAhead()
    {
        var (mayClear, missing) = (_mayClear, _missing.ToList());
        _mayClear = false;
        var hasCooked = IsAtHome && !Storage.IsFull(isDish: true) && Dishes.Any(dish => IsMadeAtOnce(dish) && Provide(dish, Resource.GetValue(dish) + (dish == Staple ? 3 : 1)));
        _mayClear = mayClear;
        _missing.IntersectWith(missing);
        return hasCooked;
    }

    /// <summary>He doesn't start on a dish that needs a find which he hasn't got.</summary>
    bool IsMadeAtOnce(Guid dish) =>
        Describe(dish).RequiredItems!.Values.All(ingredient => Describe(ingredient.Guid).OccupyStorage || Spare(ingredient.Guid) >= ingredient.Count);

    bool SowForTheNight() =>
        IsAtHome && _slowCrops.Select(States.GuidOf).Where(crop => Describe(crop).UnlockLevel <= Level).OrderBy(Resource.GetValue).Take(1)
            .Any(crop => Try(("sow", crop), () => Grow(Need.More(crop, 1))));

    bool SpendSpareEnergy() => _mayClear && ClearFirst(All<ObstacleBalance>().OrderBy(DistanceTo));

    /// <summary>Gives away what he has most of, with a long press.</summary>
    void MakeRoom(StorageDialog storage)
    {
        while (Storage.Size > 0.85 * Storage.Capacity)
        {
            var good = Game.HomeWorld.Group<OccupyStorage>().Enumerate<Resource>().Select(found => found.Component1.Meta!.Guid)
                .Where(good => Describe(good).Storage != StorageType.Dishes).MaxBy(good => (Resource.GetValue(good) - Wishes.Where(need => need.Resource == good).Sum(need => need.Count)) / Math.Max(1, Describe(good).Price));
            Diary.Note($"barters {ResourcesSettings.GetResourceName(good)}");
            _player.TurnTo(storage, $"gui/storage_tab_{Describe(good).Storage}".ToLowerInvariant());
            _player.Wait(Glance);
            var item = PartsOf<StorageItem>(storage).First(item => item.Entity.Match(out Resource held) && held.Meta!.Guid == good);
            if (item.Object.GetInChildren<StorageExchangeButton>() == null)
                Tap(item);
            var enough = Resource.GetValue(good) * 2 / 3;
            if (!_player.HoldUntil(item.Object.GetInChildren<StorageExchangeButton>()!, () => Resource.GetValue(good) <= enough))
                throw new InvalidOperationException("A long press barters nothing.");
        }
    }
}
