/*
 * Looks at the home island just after a new game has begun. The constructor starts the game, and
 * xunit makes a new instance for each test, so none sees what another has changed. The tests wait
 * a little for the picture to settle, then read entities from the home world and ask the field
 * view about reach, fog and free cells.
 */
using System.Numerics;

namespace Tests;

/// <summary>Kettle as a new player sees it, before he has moved the camera.</summary>
public sealed class FirstViewStory : PlayerTest
{
    public FirstViewStory() => _player.StartToIsland();

    static Field Field => Game.FieldView!;

    [Fact]
    public void What_the_first_lessons_and_quests_ask_for_is_in_sight_and_in_reach()
    {
        _player.Wait(0.5);
        // At hand means in reach, out of the fog and with its middle in the inner part of the
        // picture: on a screen 1000 wide, between 100 and 900.
        var atHand = Game.HomeWorld.Group<Position, Size>().Enumerate().Where(IsAtHand).ToList();
        string[] tags = ["first_thistle", "first_bramble", "first_bed", "house", "altar", "home_bell", "gherkin", "queue_of_chairs"];
        // What remains after Except are the tags that aren't at hand, so a failure names them.
        // Things without a tag count as an empty one and match none.
        Assert.Empty(tags.Except(atHand.Select(entity => entity.Match(out ObjectTag tag) ? tag.Tag : "")));
        foreach (var (id, count) in new[] { ("thistle", 4), ("bramble", 3), ("stump", 3), ("driftwood", 3), ("pebbles", 3), ("npc_pell", 1) })
            Assert.True(atHand.Count(entity => entity.GetId() == id) >= count, id);

        // The edges of the picture belong to the HUD.
        static bool IsAtHand(Entity entity) => entity.Match(out Position position, out Size size) && Field.IsReachable(entity) && !Field.IsUnderFog(entity)
            && Camera.Main!.WorldToScreen(Field.FieldToWorldPosition(position, size.x / 2f, size.y / 2f)) / new Vector2(Screen.Width, Screen.Height)
                is { X: > 0.1f and < 0.9f, Y: > 0.1f and < 0.9f };
    }

    [Fact]
    public void Strolling_heroes_stop_clear_of_clouds_things_and_each_other()
    {
        var places = new HashSet<Cell>();
        for (var second = 0; second < 180; second++)
        {
            _player.Wait(1);
            // Only heroes at rest count; those on their way may cross any cell.
            var standing = Game.HomeWorld.Group().Enumerate<HeroView>().Select(found => found.Component1).Where(hero => hero.IsIdle())
                .Select(hero => Field.WorldToFieldPosition(hero.Object.Position.XY())).ToList();
            Assert.Distinct(standing);
            places.UnionWith(standing);
        }
        // Heroes who never moved would pass the checks below too easily.
        Assert.True(places.Count > 6, $"They stood at {places.Count} places only.");
        Assert.All(places, place =>
        {
            // The free block of 2 by 2 ends at the hero's cell: for (5, 5) it is (4, 4) to (5, 5).
            // Fog is tested two cells further on, at (7, 7).
            Assert.True(Field.CanAddEntity(new Cell(place.X - 1, place.Y - 1), new Cell(2, 2), default));
            Assert.False(Field.IsUnderFog(new Cell(place.X + 2, place.Y + 2)));
        });
    }

    [Fact]
    public void Stepping_stones_join_and_lie_on_the_ground()
    {
        Assert.True(Game.Settings.TryGet("path", out Entity kind));
        // A row of three with two more going off from its middle. The pictures below are expected
        // in this same order, and the two stones of the branch are the flipped ones.
        var stones = new Cell[] { new(12, 18), new(13, 18), new(14, 18), new(13, 19), new(13, 20) }.Select(cell =>
        {
            var stone = Game.HomeWorld.CreateEntity(kind);
            stone.Set(new Position(cell.X, cell.Y));
            Field.AddEntity(stone);
            return stone;
        }).ToList();
        _player.Wait(0.5);

        var pictures = stones.Select(stone => stone.Match(out PrefabView view) ? view.Object.GetInChildren<SpriteRenderer>() : null).ToList();
        Assert.Equal(
            [("decor/path_end_near", false), ("decor/path_fork_up", false), ("decor/path_end_far", false), ("decor/path", true), ("decor/path_end_far", true)],
            pictures.Select(picture => (picture!.Sprite!.Name, picture.FlipX)));
        Assert.All(pictures, picture => Assert.Equal(SortingLayers.Ground, picture!.SortingLayerId));
    }
}
