namespace TestScenes;

/// <summary>What the player has at one moment, in a form that outlasts the game.</summary>
sealed class Belongings
{
    /// <summary>Amounts, with what lies on the ground. Animals count here: they come with a level, and that with work.</summary>
    readonly Dictionary<string, int> _amounts = [];

    /// <summary>Buildings and decorations by kind, wherever they are. What isn't paid for yet doesn't count.</summary>
    readonly Dictionary<string, int> _owned = [];

    /// <summary>How far each object has got, by its kind and place, and which tins of the day's chores and gifts of islands are taken.</summary>
    readonly Dictionary<string, string> _progress = [];

    /// <summary>Each by its kind and place, with its kind and whether its price was taken.</summary>
    readonly Dictionary<string, (string Kind, bool IsPaidFor)> _obstacles = [];

    /// <summary>How many of each kind were cleared. The quests count them, also those that give nothing, such as a bomb.</summary>
    readonly Dictionary<string, int> _records = [];

    /// <summary>A kill forgets the orders that aren't paid for yet, and then a bomb may clear for nothing what a hero would have.</summary>
    readonly bool _mayBombSpareEnergy =
        Game.CurrentWorld.Group<Removing, WithAny<BombWithRadius, BombWithCost>>().HasEntities() && Game.CurrentWorld.Group<ToRemove, Without<Removing>>().HasEntities();

    public Belongings()
    {
        foreach (var (_, amount) in Game.HomeWorld.Group<Without<Offer>>().Enumerate<Resource>())
            Add(_amounts, amount.Meta!.Name, amount.Value);
        foreach (var (thing, id) in Game.CurrentWorld.Group<Serializable>().Enumerate<ID>())
        {
            if (thing.Match(out GiftResource gift))
                Add(_amounts, gift.Resource.Name, gift.Resource.Count);
            else if (thing.Has<Obstacle>() && thing.Match(out Position cell))
                _obstacles[$"{id.Value} at {cell.x},{cell.y}"] = (id.Value, thing.Has<Removing>());
            else if (thing.Match(out Position place))
                _progress[$"{id.Value} {place.x},{place.y}"] = $"{(thing.Match(out Level level) ? level.Value : 0)} {thing.Has<BuildStage>()} {new Multi<GenerateSession>(thing).Count} {new Multi<ProductionSession>(thing).Count} {thing.Has<GardenFieldSession>()}";
            if (thing.Has<BuildingBalance>() || thing.Has<DecorBalance>())
                Add(_owned, id.Value, 1);
            else if (thing.Has<AnimalBalance>())
                Add(_amounts, id.Value, 1);
        }
        foreach (var (tin, chest) in Game.HomeWorld.Group().Enumerate<DailyQuestChest>())
            _progress[$"tin {chest.Index}"] = $"{tin.Has<IsCollected>()}";
        foreach (var (gift, island) in Game.HomeWorld.Group().Enumerate<Island>())
            _progress[$"gift of {island.Name}"] = $"{gift.Has<IsCollected>()}";
        foreach (var (_, record) in Game.CurrentWorld.Group().Enumerate<RemovedObstacle>())
            if (Game.Settings.TryGet((Settings)record.Settings, out ID kind))
                Add(_records, kind.Value, 1);
    }

    /// <summary>Changes whenever something is paid or gained.</summary>
    public static string Purse() => Game.HomeWorld is { } home ? string.Join(' ', home.Group().Enumerate<Resource>().Select(found => found.Component1.Value)) : "";

    static void Add(Dictionary<string, int> counts, string name, int count) => counts[name] = counts.GetValueOrDefault(name) + count;

    /// <summary>Work that wasn't paid for yet may be forgotten, so amounts are compared only when the same work was done.</summary>
    /// <param name="start">From which both went on.</param>
    public List<string> DifferencesTo(Belongings expected, Belongings start)
    {
        List<string> differences = [.. Compare(_owned, expected._owned)];
        List<string> amounts = [.. Compare(_amounts, expected._amounts)];
        List<string> cleared = [.. start._obstacles.Keys.Where(thing => _obstacles.ContainsKey(thing) != expected._obstacles.ContainsKey(thing) && !HasMoved(this, thing) && !HasMoved(expected, thing))];
        differences.AddRange(cleared.Where(thing => start._obstacles[thing].IsPaidFor).Select(thing => $"{thing} was paid for, and is gone only once"));
        if (cleared.Count == 0)
            differences.AddRange(Compare(RecordsOf(this), RecordsOf(expected)));
        if (start._mayBombSpareEnergy || start._progress.Keys.Any(thing => _progress.GetValueOrDefault(thing) != expected._progress.GetValueOrDefault(thing)))
            return differences;
        if (cleared.Count == 0)
            differences.AddRange(amounts);
        else if (amounts.Count == 0)
            differences.AddRange(cleared.Where(thing => !(IsTaken(this, thing) && IsTaken(expected, thing))).Select(thing => $"{thing} is paid for both times, and gone only once"));
        return differences;

        // A picked bush that has only ripened in one of them is another thing in the same place.
        static bool IsTaken(Belongings end, string thing) => end._obstacles.Keys.Any(other => other.EndsWith(thing[thing.LastIndexOf(' ')..], StringComparison.Ordinal));

        // A start brings out what has grown behind a building.
        bool HasMoved(Belongings end, string thing) =>
            !end._obstacles.ContainsKey(thing) && end._obstacles.Any(other => other.Value.Kind == start._obstacles[thing].Kind && !start._obstacles.ContainsKey(other.Key));

        Dictionary<string, int> RecordsOf(Belongings end) =>
            start._obstacles.Values.Select(thing => thing.Kind).Distinct().ToDictionary(kind => $"cleared {kind}", kind => Math.Min(end._records.GetValueOrDefault(kind), Game.MostRecordsAlike));

        // The two don't come to rest in the same second, and energy grows.
        static IEnumerable<string> Compare(Dictionary<string, int> found, Dictionary<string, int> expected) =>
            from name in found.Keys.Union(expected.Keys)
            let counts = (Found: found.GetValueOrDefault(name), Expected: expected.GetValueOrDefault(name))
            where Math.Abs(counts.Found - counts.Expected) > (name == "energy" ? 1 : 0)
            select $"{counts.Found} {name} in place of {counts.Expected}";
    }
}
