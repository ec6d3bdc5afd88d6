/*
 * Walks each island in the planned order and checks at every landmark which zones are in reach and
 * which clouds still hang. The test alternates between ClearGrowth, which removes ordinary
 * obstacles until no more come in reach, and Open, which mends or removes the next landmark. Both
 * end in LookAround, so the reach is up to date before the next assertions. Things are read afresh
 * from the current world each time, and zones come from the island's shown map.
 */
namespace Tests;

/// <summary>Every island opens zone by zone, through the ways that were planned and through no other.</summary>
public sealed class IslandWaysStory : PlayerTest
{
    static Field Field => Game.FieldView!;

    /// <param name="zones">
    /// For each zone the tags of its landmarks, in the story's order; the last is the way on to the next zone. Whatever has
    /// no tag is growth, and is cleared unless it grows back, costs crystals or asks for a higher level than the island does.
    /// </param>
    [Theory]
    [InlineData("teaspoon", 0, "polite_rope", "teaspoon_stove", "teaspoon_bell")]
    [InlineData("saucer", 3, "tide_pool", "saucer_jetty", "saucer_pigeonholes saucer_bell")]
    [InlineData("ladle", 3, "ladle_gap", "second_gap", "ladle_bridge", "ladle_bell")]
    [InlineData("butterdish", 3, "first_ice", "snow_lamp", "second_lamp", "halva_shop butterdish_bell")]
    [InlineData("eggcup", 3, "eggcup_stairs", "great_egg eggcup_clock twig_wall", "table_for_two eggcup_bell")]
    [InlineData("cakestand", 0, "icing_block", "cherry", "great_candle")]
    [InlineData("crumb", 0, "")]
    [InlineData("pepperpot", 3, "slipper_rack", "first_pool hot_rock", "volcano blocked_vent", "pepperpot_bell")]
    [InlineData("colander", 3, "sluice_low", "plums_crate sluice_middle", "sluice_top", "last_hole thin_place colander_bell")]
    [InlineData("gravyboat", 0, "barrel", "barrel", "admirals_wheel")]
    public void The_landmarks_come_in_reach_in_the_order_of_the_story(string island, int secrets, params string[] zones)
    {
        _player.StartIn(States.NewPlayer);
        Game.ToIslandView(island);
        _player.Wait(3);
        Assert.Equal(island, Game.CurrentWorld.Name);
        AssertAllStandsOnGroundOfItsOwn();
        Assert.Equal(secrets, Tagged(IslandsController.SecretTag).Count);
        var level = Game.IslandsController.GetIslandBalance(island)!.PlayerLevel;
        var clouds = Clouds().CountBy(ZoneOf).ToDictionary();
        // Zone 1 has no clouds and each later zone has some: three zones expect clouds over 2 and
        // 3, a single zone expects none.
        Assert.Equal(Enumerable.Range(2, zones.Length - 1), clouds.Keys.Order());

        for (var zone = 1; zone <= zones.Length; zone++)
            foreach (var tag in zones[zone - 1].Split(' ', StringSplitOptions.RemoveEmptyEntries).DefaultIfEmpty())
            {
                ClearGrowth(level);
                // Checked before each landmark, so one that opens the next zone too early fails at
                // the following tag. In saucer's third zone, reach must still be 1 to 3 after the
                // pigeonholes.
                Assert.Equal(Enumerable.Range(1, zone), ZonesInReach());
                Assert.Equal(clouds.Where(bank => bank.Key > zone).OrderBy(bank => bank.Key), Clouds().CountBy(ZoneOf).OrderBy(bank => bank.Key));
                if (tag != null)
                    Open(tag);
            }

        ClearGrowth(level);
        // With all landmarks open, an obstacle still out of reach could never be got at by the
        // planned ways.
        Assert.Empty(Things().Where(thing => thing.Has<Obstacle>() && !Field.IsReachable(thing)).Select(Describe));
    }

    static void AssertAllStandsOnGroundOfItsOwn()
    {
        var taken = new HashSet<(int, int)>();
        foreach (var (thing, position, size) in Game.CurrentWorld.Group<Settings, Without<Fog>>().Enumerate<Position, Size>())
            if (thing.Has<Obstacle>() || thing.Has<RestorableObjectBalance>() || thing.Has<PassabilityRoot>())
                for (var x = position.x; x < position.x + size.x; x++)
                    for (var y = position.y; y < position.y + size.y; y++)
                        Assert.True(IslandGround.ShownMap!.IsPassable(x, y) && taken.Add((x, y)), $"{Describe(thing)} has no ground of its own.");
    }

    void ClearGrowth(int level)
    {
        int before;
        // Clearing can bring more growth in reach, so passes repeat until one leaves the count no
        // lower than before.
        do
        {
            before = Things().Count;
            // ToList settles what is in reach before the first thing is destroyed.
            foreach (var thing in Things().Where(thing => IsGrowth(thing, level) && Field.IsReachable(thing)).ToList())
                Field.DestroyEntity(thing, immediately: true);
            LookAround();
        }
        while (Things().Count < before);
    }

    /// <summary>
    /// The or belongs to the pattern, so the tag must be empty or the secret one and the other
    /// conditions hold as well. At level 9 an obstacle asking for 9 goes and one asking for 10
    /// stays.
    /// </summary>
    static bool IsGrowth(Entity thing, int level) =>
        thing.Match(out ObstacleBalance obstacle) && obstacle.LevelRequired <= level && TagOf(thing) is "" or IslandsController.SecretTag
        && !thing.Has<GenerateResourceBalance>() && !ObstacleReplace.GrowsBack(thing) && !SelectSystem.IsBomb(thing);

    /// <summary>Mends or removes what has this tag and is in reach. Price and quest don't matter here.</summary>
    void Open(string tag)
    {
        // Leaving out what is mended or out of reach lets one tag serve twice, as gravyboat's two
        // barrels do.
        var landmarks = Tagged(tag).FindAll(thing => Field.IsReachable(thing) && !IsMended(thing));
        Assert.True(landmarks.Count > 0, $"No {tag} is in reach.");
        // Restoring is tried before removing, so a thing that is both gets its full level and
        // stays standing.
        foreach (var landmark in landmarks)
            if (landmark.Match(out RestorableObjectBalance restorable))
                landmark.Set(new Level(restorable.LevelsCount));
            else if (landmark.Has<Obstacle>())
                Field.DestroyEntity(landmark, immediately: true);
        LookAround();
    }

    void LookAround()
    {
        Field.UpdateReachable(fullUpdate: true);
        _player.Wait(0.1);
    }

    static bool IsMended(Entity thing) => thing.Match(out RestorableObjectBalance restorable, out Level level) && level.Value >= restorable.LevelsCount;

    /// <summary>
    /// Things already marked with Destroy don't count, and the result is a new list that stays
    /// valid while the world changes.
    /// </summary>
    static List<Entity> Things() => [.. Game.CurrentWorld.Group<Without<Destroy>>().Enumerate<Position, Size>().Select(found => found.Entity)];

    static List<Entity> Clouds() => Things().FindAll(thing => thing.Has<Fog>());

    static List<Entity> Tagged(string tag) => Things().FindAll(thing => TagOf(thing) == tag);

    static string TagOf(Entity thing) => thing.Match(out ObjectTag tag) ? tag.Tag ?? "" : "";

    /// <summary>A cloud may hang out over the sea.</summary>
    static int ZoneOf(Entity cloud) => cloud.Match(out Position position, out Size size)
        ? Enumerable.Range(0, size.x * size.y).Max(i => IslandGround.ShownMap!.Zone(position.x + i % size.x, position.y + i / size.x))
        : 0;

    /// <summary>
    /// One reachable land cell is enough for a zone to count, and the sorted result can be compared
    /// with a plain range.
    /// </summary>
    static IEnumerable<int> ZonesInReach()
    {
        var map = IslandGround.ShownMap!;
        return map.LandFromBack().Where(cell => Field.IsReachable(new Cell(cell.X, cell.Y))).Select(cell => map.Zone(cell.X, cell.Y)).Distinct().Order();
    }

    static string Describe(Entity thing) => thing.Match(out ID id, out Position position) ? $"{id} at {position.x} {position.y}" : "?";
}
