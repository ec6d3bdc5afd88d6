/*
 * Tallies screens, lessons, deeds, gains and events under a group and a name, so that a run's
 * reach can be judged. Look is called after a step and compares the game with what the last look
 * has kept: screens, measures and places. Read adds the reports from the data folder once the
 * steps are done, and ToString prints the counts and what is still at zero. One tally can serve
 * many runs, since its counts are never reset.
 */
using System.Text.RegularExpressions;

namespace TestScenes;

/// <summary>Counts what restless runs have reached. A run that finds nothing means little until this shows where it has been.</summary>
public sealed class RestlessTally
{
    /// <summary>A deed is done when its number rises from one step to the next.</summary>
    static readonly (string Deed, Func<int> Measure)[] _deeds =
    [
        ("clearing", () => Count<Obstacle>(thing => thing.Has<ToRemove>() || thing.Has<Removing>())),
        ("building", () => Count<BuildStage>(thing => thing.Has<Timer>())),
        ("upgrading", () => Count<Upgrading>(thing => !thing.Has<BuildStage>())),
        ("sowing", () => Count<GardenFieldSession>(_ => true)),
        ("harvesting", () => -Count<GardenFieldSession>(_ => true)),
        ("ordering", () => Sum<BuildingBalance>(thing => new Multi<ProductionSession>(thing).Count)),
        ("laying the table", () => Sum<BuildingBalance>(thing => new Multi<AltarSession>(thing).Count)),
        ("collecting", () => -Sum<BuildingBalance>(thing => new Multi<ProductionSession>(thing).Count)),
        ("buying", () => Count<Serializable>(thing => thing.Has<BuildingBalance>() || thing.Has<DecorBalance>() || thing.Has<AnimalBalance>())),
        ("lifting", () => Count<Move>(_ => true)),
        ("storing", () => Count<InStorage>(_ => true)),
        ("bombing", () => Count<BombWithCost>(thing => thing.Has<Removing>())),
        ("feeding", () => Count<AnimalBalance>(thing => thing.Has<Timer>())),
        ("finishing a quest", () => Game.Quests.GetCompleteQuestsCount(Game.CurrentWorld.Name)),
        ("rising", () => Game.PlayerProfile.GetPlayerLevel()),
    ];

    /// <summary>
    /// Sorted by group and then name, which gives ToString its order.
    /// </summary>
    readonly SortedDictionary<(string Group, string Name), int> _counts = [];
    HashSet<string> _shown = [];
    /// <summary>
    /// Runs parallel to _deeds and holds only for _world; the first look at another world just
    /// fills it.
    /// </summary>
    int[] _measures = [];
    Dictionary<Entity, Cell> _places = [];
    World? _world;

    public int this[string group, string name] => _counts.GetValueOrDefault((group, name));

    static int Count<T>(Func<Entity, bool> counts) where T : struct, IComponent => Sum<T>(thing => counts(thing) ? 1 : 0);

    /// <summary>
    /// Needs a current world, which Look makes sure of before it measures.
    /// </summary>
    static int Sum<T>(Func<Entity, int> amountOf) where T : struct, IComponent => Game.CurrentWorld.Group<T>().Enumerate<ID>().Sum(found => amountOf(found.Entity));

    static bool IsScreen(Type type) => type.IsAssignableTo(typeof(IWindowBehaviour)) || Regex.IsMatch(type.Name, "(Bubble|Tooltip)$");

    public void Count(string group, string name) => _counts[(group, name)] = this[group, name] + 1;

    /// <summary>After each step.</summary>
    public void Look()
    {
        var shown = Stage.Root.GetAllInChildren<Behaviour>().Select(part => part.GetType()).Distinct().Where(IsScreen).Select(type => type.Name).ToHashSet();
        // Counts an appearance, not a step: a window open for ten looks counts once, and two
        // bubbles of one type are one screen.
        foreach (var name in shown.Except(_shown))
            Count("screen", name);
        _shown = shown;
        // Unlike a screen, a lesson counts at each look, so its number tells how many steps it was
        // current. It stands before the return below, as it needs no loaded world.
        if (Game.CurrentWorld != null && GamePlayer.LessonStep is { Id.Length: > 0 } step)
            Count("lesson", step.Id);
        // Leaves the kept measures as they are, so a later look at the same world compares with
        // those from before the gap.
        if (Game.CurrentWorld is not { Loaded: true } world || Game.FieldView == null)
            return;

        var measures = Array.ConvertAll(_deeds, deed => deed.Measure());
        // A rise counts once, however great. Negated measures catch a fall: from 3 garden sessions
        // to 2 is from -3 to -2, which counts as harvesting.
        for (var i = 0; world == _world && i < measures.Length; i++)
            if (measures[i] > _measures[i])
                Count("deed", _deeds[i].Deed);
        var places = world.Group<WithAny<BuildingBalance, DecorBalance>>().Enumerate<Position>().ToDictionary(found => found.Entity, found => found.Component1.Value);
        // The pairs of entity and cell are compared, so a new thing and a moved one both count,
        // while a removed one does not.
        if (world == _world && places.Except(_places).Any())
            Count("deed", "placing");
        (_world, _measures, _places) = (world, measures, places);
    }

    /// <summary>After a run: what the game itself has reported, and for what it has given something.</summary>
    public void Read(string dataFolder)
    {
        // Play gets here only after its last step, so a run that throws adds no gains or events.
        foreach (var report in Report.ReadAll(dataFolder).Where(report => report.Service == "analytics"))
            if (report.Name == "$accrual")
                Count("gain", report.Text("source"));
            else
                Count("event", report.Name);
    }

    public override string ToString()
    {
        // Only screens that some gallery case has as its subject are listed as never seen,
        // together with the deeds that were never done.
        var unseen = typeof(Game).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Behaviour)) && !type.IsAbstract && IsScreen(type) && this["screen", type.Name] == 0)
            .Select(type => type.Name).Where(name => GalleryCase.All.Any(item => item.Subject.Name == name))
            .Concat(_deeds.Select(deed => deed.Deed).Where(deed => this["deed", deed] == 0));
        return string.Join('\n', _counts.GroupBy(count => count.Key.Group, count => $"{count.Key.Name} {count.Value}")
            .Select(group => $"{group.Key}: {string.Join(", ", group)}")
            .Append($"never: {string.Join(", ", unseen)}"));
    }
}
