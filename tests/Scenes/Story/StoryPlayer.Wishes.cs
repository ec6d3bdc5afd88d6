namespace TestScenes;

// A regular remembers what a quest or a level lacks, and knows where things come from.
public sealed partial class StoryPlayer
{
    const string LevelMatter = "level";

    /// <summary>He gathers ingredients for no more orders than these at a time.</summary>
    const int OrdersAhead = 6;

    /// <summary>What was lacking when he last looked, by the id of the quest or <see cref="LevelMatter"/>.</summary>
    readonly Dictionary<string, List<Need>> _wishes = [];

    /// <summary>What is spoken for by the matters that he has thought of in this turn.</summary>
    readonly Dictionary<Guid, int> _kept = [];

    /// <summary>What he wants and can't find on this island.</summary>
    readonly HashSet<Guid> _missing = [];
    List<Need>? _noting;

    /// <summary>Nothing that matters more waits for his energy.</summary>
    bool _mayClear;

    /// <summary>A quest and a level often ask for the same building.</summary>
    IEnumerable<Need> Wishes => _wishes.Values.SelectMany(needs => needs).Distinct();

    static ResourceDescription Describe(Guid good) => Game.BalanceManager.GetDescription<ResourceDescription>(good);

    int Spare(Guid good) => Resource.GetValue(good) - _kept.GetValueOrDefault(good);

    void Wish(Need need)
    {
        if (!need.IsMet && need.Resource != Game.Settings.Resources.Energy)
            _noting?.Add(need);
    }

    /// <summary>Tries a matter and notes its wishes anew. He comes back to it as soon as one of them is met.</summary>
    bool Attend(string owner, object matter, Func<bool> errand)
    {
        if (!_isRegular)
            return Try(matter, errand);
        if (_wishes.GetValueOrDefault(owner) is [_, ..] wishes)
        {
            if (wishes.Exists(need => need.IsMet))
                _putAside.Remove(matter);
            else if (_putAside.ContainsKey(matter))
                return false;
        }
        return Try(matter, () =>
        {
            _noting = _wishes[owner] = [];
            try
            {
                return errand();
            }
            finally
            {
                _noting = null;
            }
        });
    }

    bool ProvideForWishes()
    {
        foreach (var quest in _wishes.Keys.Where(owner => owner != LevelMatter && IsDone(owner)).ToList())
            _wishes.Remove(quest);
        return Wishes.ToList().Exists(need => Provide(need.Resource, need.Count));
    }

    /// <summary>Sets so much of a good aside, and takes a step towards what is lacking of it.</summary>
    bool Provide(Guid good, int count)
    {
        var lack = Math.Min(count, Outstanding(new Need(good, count + _kept.GetValueOrDefault(good))));
        _kept[good] = _kept.GetValueOrDefault(good) + count;
        if (lack <= 0 || Describe(good).UnlockLevel > Level)
            return false;
        var maker = Game.HomeWorld.Group<Position, Without<BuildStage>>().Enumerate<BuildingBalance>()
            .FirstOrDefault(found => ProductionWindow.IsHasProductionResource(found.Entity, good)).Entity;
        var herd = Game.HomeWorld.Group().Enumerate<AnimalBalance>().Where(found => found.Component1.ProductionItem?.Guid == good).Select(found => found.Entity).ToList();
        return maker.Has<GardenFieldSettings>() ? Sow(good, lack)
            : !maker.IsNull ? Order(maker, good, lack)
            : herd.Count > 0 ? Tend(herd)
            : Forage(good);
    }

    bool Sow(Guid crop, int lack) =>
        IsAtHome && lack > 2 * Beds.Count(bed => bed.Match(out GardenFieldSession growing) && States.GuidOf(growing.Resource) == crop)
        && Try(("sow", crop), () => Grow(Need.More(crop, lack)));

    bool Order(Entity workshop, Guid product, int lack)
    {
        if (Resource.IsLocked(product))
            return false;
        workshop.Match(out BuildingBalance balance);
        var batch = balance.ProductionItems!.Values.First(made => made.Guid == product).Count;
        var (orders, ingredients) = (Math.Min((lack + batch - 1) / batch, OrdersAhead), Describe(product).RequiredItems!.Values);
        var atHand = Math.Min(orders, ingredients.Min(ingredient => Spare(ingredient.Guid) / ingredient.Count));
        if (atHand > 0 && IsAtHome && !workshop.Has<Upgrading>() && !ProductionQueue.IsFull(workshop))
            return Try(("order", product), () => Open(workshop, new Need(product, atHand * batch - Outstanding(new Need(product, 0))) { IsAtHand = true }));
        return ingredients.Any(ingredient => Provide(ingredient.Guid, ingredient.Count * orders));
    }

    bool Tend(List<Entity> herd)
    {
        if (herd.Find(animal => !animal.Has<Timer>()) is not { IsNull: false } hungry)
            return false;
        var food = Feeding.GetFood(hungry)!;
        return IsAtHome && Spare(food.Guid) >= food.Count ? herd.Exists(animal => !animal.Has<Timer>() && CanSee(animal) && Try(animal, () => Feed(animal))) : Provide(food.Guid, food.Count);
    }

    /// <summary>Clears what gives most of it for the energy.</summary>
    bool Forage(Guid good)
    {
        var name = ResourcesSettings.GetResourceName(good);
        var sources = Game.CurrentWorld.Group<Position>().Enumerate<ObstacleBalance>()
            .Where(found => found.Component1.RevenueResources?.ContainsKey(name) == true && Game.FieldView!.IsReachable(found.Entity) && CanBeCleared(found.Entity)).ToList();
        if (sources.Count == 0)
            _missing.Add(good);
        return _mayClear && ClearFirst(sources
            .OrderByDescending(found => MathF.Round(2f * found.Component1.RevenueResources![name].Count / found.Component1.NeedResources!["energy"].Count))
            .ThenBy(found => DistanceTo(found.Entity)).Select(found => found.Entity));
    }

    bool ClearFirst(IEnumerable<Entity> obstacles) =>
        obstacles.Where(IsWorthClearing).FirstOrDefault(CanSee) is { IsNull: false } obstacle && Try(obstacle, () => Clear(obstacle));
}
