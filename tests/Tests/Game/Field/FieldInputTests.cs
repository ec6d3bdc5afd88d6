/*
 * Feeds pointer events to an open field and checks which entity ends up with Move, Select or
 * Collect. The constructor sets the stage in order: map, root and two buildings, then the
 * tutorial, the opened field and the camera, and one frame to settle. Taps and long presses go
 * through Press, which lets frames pass between down and up, while the drag tests send their
 * events by hand.
 */
using System.Numerics;

namespace Tests;

/// <summary>What a tap, a long press and a drag do to the things on the field.</summary>
public sealed class FieldInputTests : FieldTest
{
    readonly Entity _house;
    readonly Entity _shed;

    public FieldInputTests()
    {
        // Column 6 is impassable in all four rows, which cuts columns 7 to 9 off from the root at
        // (5, 0). The cloud case uses that stretch.
        Draw(WorldType.Home, "......#...", "......#...", "......#...", "......#...");
        PutRoot(5, 0);
        _house = PutBuilding(0, 0);
        _shed = PutBuilding(3, 1);
        Game.Tutorial = new SceneObject("Tutorial").Add<TutorialService>();
        Open();
        var camera = new SceneObject("Camera");
        camera.Add<Camera>().Size = 5;
        Game.Camera = camera.Add<CameraView>();
        Game.Camera.OnInitialized();
        Frames(1);
    }

    static Entity PutBuilding(int x, int y)
    {
        var building = Put(x, y, 2, 2);
        building.Add(new BuildingBalance());
        return building;
    }

    /// <summary>
    /// Aims at the middle of the entity: half its size is added to its cell before the world point
    /// becomes a pixel.
    /// </summary>
    Vector2 PixelOf(Entity entity)
    {
        entity.Match(out Position position, out Size size);
        return Game.Camera!.WorldToScreenPoint(Field.FieldToWorldPosition(position.Value, size.x * 0.5f, size.y * 0.5f));
    }

    /// <summary>
    /// Counts 60 frames to a second, so 0.1 holds for 6 frames and 1.2 for 72. Position and
    /// PressPosition are equal, which makes this a press without movement.
    /// </summary>
    void Press(Vector2 pixel, double seconds)
    {
        var pointer = new PointerEvent { Position = pixel, PressPosition = pixel };
        Field.OnPointerDown(pointer);
        Frames((int)(seconds * 60));
        Field.OnPointerUp(pointer);
    }

    void Tap(Entity entity) => Press(PixelOf(entity), 0.1);

    /// <summary>
    /// Brackets the time it takes to lift: 60 frames are too few, 72 are enough.
    /// </summary>
    [Fact]
    public void A_long_press_lifts_what_can_be_moved()
    {
        Press(PixelOf(_house), 1);
        Assert.False(_house.Has<Move>());
        Press(PixelOf(_house), 1.2);
        Assert.True(_house.Has<Move>());
    }

    /// <summary>
    /// "elsewhere" has no case in the switch: the house stays movable and the press misses it by
    /// 400 pixels. The press lasts 180 frames, far beyond the 72 that lift a movable house.
    /// </summary>
    [Theory]
    [InlineData("fixed")]
    [InlineData("upgrading")]
    [InlineData("cloud")]
    [InlineData("island")]
    [InlineData("elsewhere")]
    public void Other_things_stay_however_long_they_are_held(string why)
    {
        var target = _house;
        switch (why)
        {
            case "fixed":
                _house.Add(new NotMovable());
                break;
            case "upgrading":
                _house.Add(new Upgrading());
                break;
            case "cloud":
                // The field is already open, so a building put into the world now has to be handed
                // over with AddEntity, and the fog is set up again afterwards.
                Put(7, 0, 3, 4).Add(new Fog());
                target = PutBuilding(7, 1);
                Field.AddEntity(target);
                Field.InitializeFog();
                break;
            case "island":
                Game.CurrentWorldType = WorldType.Island;
                break;
        }
        Press(PixelOf(target) + (why == "elsewhere" ? new Vector2(0, 400) : default), 3);
        // Looks at the whole world and not just the target, so lifting a different building fails
        // too.
        Assert.False(World.Group<Move>().HasEntities());
    }

    /// <summary>The end of a drag comes after the release. It must not look like another press.</summary>
    [Fact]
    public void A_drag_leaves_nothing_held()
    {
        // The house lies under the window's lower left corner.
        Game.Camera!.MoveTo(new Vector3(Game.Camera.ScreenToWorldPoint(PixelOf(_house)) - Game.Camera.ScreenToWorldPoint(Vector2.Zero) + Game.Camera.Object.Position.XY(), 0), 0, null);
        // The press is far from the house, which lies at pixel (0, 0). A press left over at the
        // default position would therefore find the house, and the 180 frames below are long
        // enough to lift it.
        var pointer = new PointerEvent { Position = new Vector2(700, 500), PressPosition = new Vector2(600, 500), IsDragging = true };
        Field.OnPointerDown(pointer);
        Field.OnPointerBeginDrag(pointer);
        Field.OnPointerDrag(pointer);
        Field.OnPointerUp(pointer);
        Field.OnPointerEndDrag(pointer);
        Frames(180);
        Assert.False(World.Group<Move>().HasEntities());
    }

    /// <summary>
    /// PressPosition decides, for in both cases the pointer is already 200 pixels away from it. The
    /// house starts on (0, 0), the default cell, so a different Move position means that it was
    /// carried.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_drag_that_begins_on_the_lifted_object_carries_it(bool beginsOnIt)
    {
        _house.Add(new SceneObject("House").Add<PrefabView>());
        Field.BeginMove(_house);
        var press = PixelOf(beginsOnIt ? _house : _shed);
        var pointer = new PointerEvent { Position = press + new Vector2(0, 200), PressPosition = press, IsDragging = true };
        Field.OnPointerBeginDrag(pointer);
        Field.OnPointerDrag(pointer);
        _house.Match(out Move move);
        Assert.Equal(beginsOnIt, move.Position != default);
    }

    /// <summary>
    /// With a running session a tap still selects; once the session is done the same tap gives
    /// Collect and takes Select away. In a world of type Guest it selects nothing.
    /// </summary>
    [Fact]
    public void A_tap_collects_what_is_ready_and_else_selects()
    {
        Tap(_house);
        World.PostUpdate();
        Tap(_shed);
        Assert.True(_shed.Has<Select>() && !_house.Has<Select>());

        World.PostUpdate();
        var session = new ProductionSession("wood", 1);
        _house.Add(session);
        Tap(_house);
        Assert.True(_house.Has<Select>() && !_house.Has<Collect>());
        session.Done();
        _house.Add(session);
        Tap(_house);
        Assert.True(_house.Has<Collect>() && !_house.Has<Select>());

        Game.CurrentWorldType = WorldType.Guest;
        Tap(_shed);
        Assert.False(_shed.Has<Select>());
    }

    [Fact]
    public void While_something_is_placed_taps_elsewhere_do_nothing_but_a_source_of_energy_ends_it()
    {
        Field.BeginMove(_house);
        _house.Set(new Move(new Cell(0, 2), false));
        Tap(_shed);
        Assert.True(_house.Has<Move>() && !_shed.Has<Select>());

        _shed.Add(new GenerateEnergyBalance());
        Tap(_shed);
        Assert.True(_shed.Has<Select>() && !_house.Has<Move>());
        // The move was cancelled, not completed: put down at (0, 2), the house would cover rows 2
        // and 3 and leave (0, 0) empty.
        Assert.Equal(_house, Field.GetEntity(new Cell(0, 0)));
    }

    [Fact]
    public void The_tutorial_says_what_may_be_touched()
    {
        Game.Tutorial!.FieldEntity = _shed;
        Tap(_house);
        Tap(_shed);
        Assert.True(_shed.Has<Select>() && !_house.Has<Select>());
        Game.Tutorial.FieldIgnoreTap = true;
        // Drops the selection made by the tap above, so that the last check depends on
        // FieldIgnoreTap alone.
        Field.ResetSelect();
        Tap(_shed);
        Assert.False(_shed.Has<Select>());
    }

    /// <summary>
    /// At 60 frames a second 0.05 seconds are 3 frames, so the first frame runs only "a". The other
    /// two fall due together and keep the order in which they were asked for.
    /// </summary>
    [Fact]
    public void Calls_that_are_due_together_come_in_their_order()
    {
        var calls = "";
        Field.CallAfterSeconds(0.05f, () => calls += "b");
        Field.CallAfterSeconds(0, () => calls += "a");
        Field.CallAfterSeconds(0.05f, () => calls += "c");
        Frames(1);
        Assert.Equal("a", calls);
        Frames(5);
        Assert.Equal("abc", calls);
    }

    /// <summary>
    /// Game's members are static and would outlive the test, so the tutorial and the camera are
    /// taken out here.
    /// </summary>
    public override void Dispose()
    {
        (Game.Tutorial, Game.Camera) = (null, null);
        base.Dispose();
    }
}
