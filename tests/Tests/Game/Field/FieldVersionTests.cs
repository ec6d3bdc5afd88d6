/*
 * Tests what happens to a saved island when the maps have moved on: numbered versions that add or
 * remove objects, repairs of old leftovers, objects taken over from the scene, and obstacles
 * replaced by a successor. The version tests queue map texts in Texts, draw the island and only
 * then call Open, which applies them. Results are read back from the World, as the MapVersion
 * singleton and the positions of tagged entities, or from the Field cell by cell.
 */
namespace Tests;

/// <summary>Saved islands meet newer maps.</summary>
public class FieldVersionTests : FieldTest
{
    static readonly Guid Tree = new("11111111-1111-1111-1111-111111111111");

    /// <summary>
    /// Gives 0 while the world has no MapVersion, so an untouched island can be told from version
    /// 1.
    /// </summary>
    int Version => World.Singleton.Match(out MapVersion version) ? version : 0;

    /// <summary>
    /// Queues the two halves of a version separately; null leaves that text out, so a test can have
    /// a version that only adds or only removes.
    /// </summary>
    void AddVersion(int version, string? added, string? removed = null)
    {
        if (added != null)
            Texts.Add(($"maps/testland_version{version}.json", added));
        if (removed != null)
            Texts.Add(($"maps/testland_version{version}destroy.json", removed));
    }

    /// <summary>
    /// With three dollar signs only triple braces are filled in, so the single and double braces of
    /// the JSON stay as they are.
    /// </summary>
    static string Objects(params string[] entities) => $$$"""{"version":2000000,"objects":{"Obstacles":[{{{string.Join(',', entities)}}}]}}""";

    /// <summary>
    /// All trees lie in row 0, so x alone names a tree in the expected strings.
    /// </summary>
    static string TreeAt(int x, string tag = "") => $$"""{"Settings":"{{Tree}}","Position":{"x":{{x}},"y":0},"ObjectTag":"{{tag}}"}""";

    /// <summary>
    /// Sorts by x because the order of enumeration doesn't matter here; gives an empty string when
    /// there are no tagged entities.
    /// </summary>
    static string Trees() => string.Join(' ', World.Group<ObjectTag>().Enumerate<Position>().Select(found => found.Component1.x).Order());

    [Fact]
    public void AppliesVersionsInOrderUntilOneIsMissing()
    {
        AddVersion(2, Objects(TreeAt(1), TreeAt(2), TreeAt(3, "old"), TreeAt(4)));
        // Removes the tree at 2 by kind and cell, spaces allowed, and the one at 3 by its tag. The
        // entry for 9;9 finds nothing and "x:y" can't be read, yet neither may raise an error.
        // That leaves 1 and 4, plus the new 5.
        AddVersion(3, Objects(TreeAt(5)), $$"""["{{Tree}} : 2 ; 0", "old", "{{Tree}}:9;9", "x:y"]""");
        // Version 4 is missing, so 5 must not be applied: the version stays 3 and no tree appears
        // at 6.
        AddVersion(5, Objects(TreeAt(6)));
        Draw(WorldType.Island, "........");
        Open();
        Assert.Equal(3, Version);
        Assert.Equal("1 4 5", Trees());
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Each case spoils at least one half of version 3. The fourth pairs a bad addition with a good
    /// removal of the tree at 1, which must survive: a version is taken whole or not at all.
    /// </summary>
    [Theory]
    [InlineData("[", null)]
    [InlineData(null, "[ 1, 2")]
    [InlineData("{}", "{")]
    [InlineData("[]", """["11111111-1111-1111-1111-111111111111:1;0"]""")]
    [InlineData("""{"version":2000000}""", null)]
    [InlineData("""{"version":2000000,"objects":{"Obstacles":{}}}""", null)]
    public void LeavesABrokenVersionForLater(string? added, string? removed)
    {
        AddVersion(2, Objects(TreeAt(1)));
        // A null addition is replaced by a good one, so that only the removal is broken; the tree
        // at 2 must still not appear.
        AddVersion(3, added ?? Objects(TreeAt(2)), removed);
        Draw(WorldType.Island, "....");
        Open();
        Assert.Equal(2, Version);
        Assert.Equal("1", Trees());
    }

    [Fact]
    public void AsksBeforeItChangesAnIslandThatIsBeingPlayed()
    {
        AddVersion(2, Objects(TreeAt(1)));
        Draw(WorldType.Island, "....");
        // The island stands at version 1 and is also known to the home world by the same name.
        // Opening it must then leave version 2 unapplied, with no tree added.
        World.Singleton.Add(new MapVersion(1));
        var island = Game.HomeWorld.CreateEntity();
        island.Add(new Island(new IslandMeta(), Name, null, default, false));
        island.Add(new IslandBalance(new IslandDescription { Name = Name }));
        Open();
        Assert.Equal(1, Version);
        Assert.Equal("", Trees());
    }

    [Fact]
    public void MendsWhatOlderVersionsLeftBehind()
    {
        Draw(WorldType.Island, "....");
        var house = Put(0, 0);
        house.Add(new BuildingBalance());
        // Three stones share the cell at 2 and the fourth has 3 to itself. The first of the three
        // keeps the cell, the second and third are marked Destroy, and the fourth is untouched.
        var stones = Enumerable.Range(0, 4).Select(i => PutObstacle(i < 3 ? 2 : 3, 0)).ToList();
        foreach (var stone in stones)
            stone.Add(new ID("stone"));
        Open();
        Assert.True(house.Has<Level>());
        Assert.Equal([true, false, false, true], stones.Select(stone => !stone.Has<Destroy>()));
        Assert.Equal(stones[0], Field.GetEntity(new Cell(2, 0)));
    }

    /// <summary>
    /// The limit is inclusive: a save of 1016000 still takes over the scene's objects, one of
    /// 1016001 doesn't.
    /// </summary>
    [Theory]
    [InlineData(1016000, true)]
    [InlineData(1016001, false)]
    public void TakesOverWhatTheSceneLaysOutForAnOldSave(int saveVersion, bool isTaken)
    {
        Draw(WorldType.Island, "....").Version = saveVersion;
        AddKind("cliff").Add(new StaticMapObject());
        AddKind("bush");
        GameContent.Register();
        // Holds four PrefabViews. When taken over, the cliffs at 1 and 3 remain as entities with
        // views, while the bush and the entry under DestroyObjects go. Otherwise all four views
        // stay and no entity is made.
        var field = Game.FieldView = SceneObject.Copy(TemplateReader.Parse("""
            <Field>
              <Object name="fieldObjectsContainer">
                <PrefabView name="cliff" position="1 0"><Has.EditorSortingOffset offset="3" /><SpriteRenderer order="7" /></PrefabView>
                <PrefabView name="bush" />
              </Object>
              <VersionContainer>
                <Object name="NewObjects"><PrefabView name="cliff" position="3 0" /></Object>
                <Object name="DestroyObjects"><PrefabView name="cliff" /></Object>
              </VersionContainer>
            </Field>
            """, "test")).Get<Field>()!;

        // A second visit doubles nothing.
        for (var visit = 0; visit < 2; visit++)
        {
            field.InjectWorld(World);
            field.OnInitialized();
        }
        Assert.Equal(isTaken ? [1, 3] : [], World.Group<StaticMapObject>().Enumerate<Position>().Select(found => found.Component1.x).Order());
        Assert.Equal(isTaken ? 2 : 4, field.Object.GetAllInChildren<PrefabView>().Count);
        Assert.Equal(isTaken, field.GetEntity(new Cell(1, 0)).Has<PrefabView>() && field.GetEntity(new Cell(3, 0)).Has<PrefabView>());
        // Untaken, the sprite keeps the 7 of the template; taken, the same sprite ends at 107.
        Assert.Equal(isTaken ? -200 + 300 + 7 : 7, field.Object.GetInChildren<SpriteRenderer>()!.Order);
        Assert.Empty(Errors);

        // The ID must equal the name of a PrefabView in the template, as that is all that links
        // the two.
        static Entity AddKind(string id)
        {
            var kind = Game.Settings.CreateEntity();
            kind.Add(new Settings(Guid.NewGuid()));
            kind.Add(new ID(id));
            kind.Add(new Size(1, 1));
            return kind;
        }
    }

    [Fact]
    public void PutsTheSuccessorInAnObstaclesPlace()
    {
        Draw(WorldType.Island, "....");
        PutRoot(0, 0);
        var bush = PutObstacle(1, 0, 2);
        bush.Add(new Settings(Guid.NewGuid()));
        bush.Add(new ObjectTag("berries"));
        bush.Add(new ObstacleReplace { Object = Tree });
        Open();
        // The successor's kind isn't in the settings yet, so the call returns a null entity and
        // must leave the bush in its cell.
        Assert.True(Field.ReplaceObstacle(bush).IsNull);
        Assert.Equal(bush, Field.GetEntity(new Cell(1, 0)));

        var kind = Game.Settings.CreateEntity();
        kind.Add(new Settings(Tree));
        kind.Add(new Size(1, 1));
        var tree = Field.ReplaceObstacle(bush);
        Assert.Equal(tree, Field.GetEntity(new Cell(1, 0)));
        // The tag moves on to the successor, so later map versions can still find the object by
        // it.
        Assert.True(tree.Match(out ObjectTag tag) && tag.Tag == "berries");
        Assert.True(Field.GetEntity(new Cell(2, 0)).IsNull);
    }
}
