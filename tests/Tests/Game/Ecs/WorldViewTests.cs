/*
 * Follows entities from the world to their scene objects: pictures that appear, are replaced and
 * fade out, the sorting order, clouds over closed areas and the joining of roads. The constructor
 * draws a field of ten by three cells with a root in one corner. Show hands an entity a ready-made
 * view and runs a Step, after which ObjectOf and PictureOf give access to what is on screen.
 * Sorting, clouds and roads react to later changes, so those tests change the world and step again
 * before they look.
 */
using System.Numerics;

namespace Tests;

/// <summary>How what there is in the world comes onto the screen.</summary>
public class WorldViewTests : FieldTest
{
    public WorldViewTests()
    {
        Texts.Add(("templates/Field/Missing.xml", "<PrefabView />"));
        Draw(WorldType.Home, "..........", "..........", "..........");
        PutRoot(0, 0);
        Open();
    }

    public override void Dispose()
    {
        Game.FieldView = null;
        base.Dispose();
    }

    static void Step()
    {
        World.Update();
        World.PostUpdate();
        Animation.Update();
    }

    /// <summary>A view with one picture, as a template would bring it.</summary>
    static PrefabView Picture(int order = 0)
    {
        var view = new SceneObject("view").Add<PrefabView>();
        new SceneObject("picture", view.Object).Add<SpriteRenderer>().Order = order;
        return view;
    }

    static Entity Show(Entity entity, int order = 0)
    {
        entity.Add(new PrefabLazyLoad(Picture(order)));
        Step();
        return entity;
    }

    static SceneObject? ObjectOf(Entity entity) => entity.Match(out PrefabView view) ? view.Object : null;

    /// <summary>
    /// Inactive objects are included because things under a cloud are switched off, and the cloud
    /// test still has to reach them.
    /// </summary>
    static SpriteRenderer PictureOf(Entity entity) => ObjectOf(entity)!.GetInChildren<SpriteRenderer>(includeInactive: true)!;

    // ---- pictures come and go

    [Fact]
    public void A_building_gets_a_new_picture_when_asked_and_none_in_the_storage()
    {
        var house = Put(2, 1);
        house.Add(new BuildingBalance(new BuildingDescription()));
        var first = ObjectOf(Show(house));
        Assert.NotNull(first);

        // DisableView takes the picture away for one step, and the step after that makes a new
        // object. In the storage the second step must bring nothing.
        house.Add(new DisableView());
        Step();
        Assert.Null(ObjectOf(house));
        Step();
        Assert.NotNull(ObjectOf(house));
        Assert.NotSame(first, ObjectOf(house));

        house.Add(new InStorage());
        house.Add(new DisableView());
        Step();
        Step();
        Assert.Null(ObjectOf(house));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_goes_fades_out_unless_it_has_to_be_quick(bool quick)
    {
        var bush = Show(PutObstacle(2, 1));
        var picture = ObjectOf(bush)!;
        if (quick)
            bush.Raise<FastView>();
        bush.Destroy();
        Step();
        // The entity is gone at once, but its picture lives on to fade. FastView, raised before
        // the entity is destroyed, cuts this down to a single frame.
        Assert.False(bush.Exists());
        Frames(1);
        Assert.Equal(quick, picture.IsDestroyed);
        Frames(60);
        Assert.True(picture.IsDestroyed);
    }

    [Fact]
    public void An_object_whose_picture_is_missing_can_still_be_seen()
    {
        var entity = Put(2, 1);
        // A default PrefabLazyLoad carries no view. The entity gets an object all the same, and
        // the error is logged once, not again with the next step.
        entity.Add(default(PrefabLazyLoad));
        Step();
        Assert.NotNull(ObjectOf(entity));
        Assert.Single(Errors);
        Step();
        Assert.Single(Errors);
    }

    // ---- order

    [Theory]
    [InlineData(0, 0, 1, 1, 0, 0)]
    [InlineData(1, 0, 1, 1, 0, -200)]
    [InlineData(0, 0, 2, 2, 0, -200)]
    [InlineData(3, 2, 2, 1, 0, -1100)]
    [InlineData(3, 2, 2, 1, 2, -900)]
    public void Objects_stand_in_order_and_their_parts_keep_theirs(int x, int y, int width, int height, int offset, int order)
    {
        var entity = Put(9, 9, width, height);
        if (offset != 0)
            entity.Add(new SortingOffset(offset));
        Show(entity, order: 7);
        // The rows fit 100 * offset - 100 * (2x + 2y + width + height - 2). At (3, 2) with size 2
        // by 1 that is -1100, and an offset of 2 makes it -900. The picture's own order of 7 is
        // added on top.
        entity.Set(new Position(x, y));
        Step();
        // Setting the same position again must give the same order; one that was added to the last
        // result would drift.
        entity.Set(new Position(x, y));
        Step();
        Assert.Equal(order + 7, PictureOf(entity).Order);
        Assert.Equal(Field.FieldToWorldPosition(new Cell(x, y)), ObjectOf(entity)!.LocalPosition.XY());
    }

    // ---- clouds

    [Fact]
    public void A_cloud_goes_whenever_a_way_opens()
    {
        // The gate fills a whole column, so everything to its right is cut off from the root. The
        // cloud covers columns 5 to 9.
        var gate = Put(3, 0, 1, 3);
        gate.Add(new Obstacle());
        var cloud = Put(5, 0, 5, 3);
        cloud.Add(new Fog());
        var (hidden, halfHidden) = (Put(6, 1), Put(4, 1, 2, 1));
        Field.AddEntity(gate);
        Field.UpdateReachable(fullUpdate: true);
        Field.InitializeFog();
        Show(hidden);
        Show(halfHidden);
        World.UpdateObjectsVisibility();
        // An object is switched off only if the cloud covers it entirely. The second one stands on
        // columns 4 and 5 and stays visible.
        Assert.False(PictureOf(hidden).Object.Active);
        Assert.True(PictureOf(halfHidden).Object.Active);

        // Something late in the frame removes the gate, so that the next frame has nothing to see of it.
        Field.DestroyEntity(gate, immediately: true);
        Field.UpdateReachable(fullUpdate: true);
        Step();
        Assert.False(cloud.Exists());
        Assert.True(PictureOf(hidden).Object.Active);
    }

    // ---- roads

    static Sprite MakeSprite(string name) => new() { Name = name, Texture = new Texture(1, 1, [255, 255, 255, 255]), Uv = new Rect(0, 0, 1, 1), Size = new Vector2(100) };

    [Theory]
    [InlineData("LRUD", "Cross")]
    [InlineData("LRU", "CrossUp")]
    [InlineData("LRD", "CrossDown")]
    [InlineData("LUD", "CrossLeft")]
    [InlineData("RUD", "CrossRight")]
    [InlineData("LR", "LineLeft")]
    [InlineData("UD", "LineUp")]
    [InlineData("LU", "TurnLeftUp")]
    [InlineData("RD", "TurnRightDown")]
    [InlineData("R", "EndLeft")]
    [InlineData("L", "EndRight")]
    [InlineData("D", "EndUp")]
    [InlineData("U", "EndDown")]
    [InlineData("", "LineLeft")]
    public void Roads_join(string neighbours, string piece)
    {
        var pieces = MakePieces();
        // The middle is paved first, so its piece has to change as neighbours arrive. Up is y + 1.
        // An end is named after its closed side: a neighbour on the right gives "EndLeft".
        var middle = Pave(pieces, 4, 1);
        foreach (var side in neighbours)
            _ = side switch { 'L' => Pave(pieces, 3, 1), 'R' => Pave(pieces, 5, 1), 'U' => Pave(pieces, 4, 2), _ => Pave(pieces, 4, 0) };
        Assert.Equal(piece, PictureOf(middle).Sprite!.Name);
    }

    [Fact]
    public void A_road_joins_where_it_is_carried_and_back_again()
    {
        var pieces = MakePieces();
        pieces.LineLeft!.Sprite = null;
        var (middle, carried) = (Pave(pieces, 4, 1), Pave(pieces, 5, 1));
        carried.Add(new Move(new Cell(5, 1), false));
        // A carried road counts where it is held, not at its Position. Here that is above the
        // middle.
        carried.Set(new Move(new Cell(4, 2), false));
        Step();
        Assert.Equal("EndDown", PictureOf(middle).Sprite!.Name);

        // The cross stands in for the piece that is missing.
        carried.Set(new Move(new Cell(8, 2), false));
        // At (8, 2) it touches nothing, so the middle wants LineLeft, which has no sprite.
        Step();
        Assert.Equal(("Cross", true), (PictureOf(middle).Sprite!.Name, PictureOf(middle).FlipX));

        // Without Move its own place at (5, 1) counts again, to the right of the middle.
        carried.Remove<Move>();
        Step();
        Assert.Equal("EndLeft", PictureOf(middle).Sprite!.Name);
    }

    static RoadSettings MakePieces()
    {
        var pieces = new RoadSettings();
        // Sprites are named after their fields, so tests can compare names. Cross alone is
        // flipped, which shows that a replacement brings its flip along.
        foreach (var field in typeof(RoadSettings).GetFields())
            field.SetValue(pieces, new RoadSettings.SpriteInfo { Sprite = MakeSprite(field.Name), FlipX = field.Name == "Cross" });
        return pieces;
    }

    static Entity Pave(RoadSettings pieces, int x, int y)
    {
        var road = Put(x, y);
        road.Add(new Road { Settings = pieces });
        return Show(road);
    }
}
