/*
 * Plays the moving and placing of buildings and of what hangs over them. Lift, Carry and Answer
 * are the three steps of a move and come in that order; a building has the Move component from the
 * lift until it is accepted or cancelled. Cell is the place in the data and View the picture in
 * the world, and the two differ while the building is in the hand. The later tests check that
 * bubbles, prices, windows and the confirm buttons don't get in each other's way.
 */
using System.Numerics;

namespace Tests;

/// <summary>A long press lifts a building, a drag carries it, and two buttons decide where it stays.</summary>
public sealed class MovedBuildingStory : PlayerTest
{
    /// <summary>
    /// Cell, View, Lift and Layers work on this entity, so a test has to set it after the start,
    /// and again after each restart.
    /// </summary>
    Entity _altar;

    [Fact]
    public void A_building_follows_the_hand_and_stays_where_it_was_put()
    {
        _player.StartToIsland();
        _altar = FindAltar();
        var start = Cell;
        var goal = FindFreeCell(_altar);

        Lift();
        Assert.Contains(Layers, layer => layer == "Selected Buildings");
        Carry(start, goal);
        // Carrying moves only the picture; the position in the data waits for the answer.
        Assert.Equal(start, Cell);
        Assert.True(Vector2.Distance(PlaceOf(goal), View.Object.LocalPosition.XY()) < 0.15f, $"It hangs at {View.Object.LocalPosition}, not over {PlaceOf(goal)}.");
        Assert.NotNull(GamePlayer.Find<MoveView>());
        // The grid of occupied cells shows through at a quarter of its strength during a move, and
        // is fully clear afterwards.
        Assert.Equal(0.25f, GamePlayer.Find<OccupancyFieldView>()!.Color.A);

        Answer("cancel");
        // Cancelling has to bring the picture back too, not only leave the cell as it was.
        Assert.Equal((start, PlaceOf(start)), (Cell, View.Object.LocalPosition.XY()));

        Lift();
        Carry(start, goal);
        Answer("ok");
        Assert.Equal((goal, PlaceOf(goal)), (Cell, View.Object.LocalPosition.XY()));
        Assert.Equal(["Buildings"], Layers.Distinct());
        Assert.Null(GamePlayer.Find<MoveView>());
        Assert.Equal(0, GamePlayer.Find<OccupancyFieldView>()!.Color.A);

        _player.WaitForSave();
        _player.Kill();
        _player.StartToIsland();
        _altar = FindAltar();
        Assert.Equal(goal, Cell);
    }

    /// <summary>Work under way, a dish and the mark of a next stage hang over the middle of the footprint, which goes to the other side.</summary>
    [Fact]
    public void What_hangs_over_a_building_is_turned_with_it()
    {
        _player.StartIn(States.AtLevel(14) + States.BesideTheHouse("ropewalk") + States.Ordered("ropewalk", 1, "rope"));
        // The last of the ropewalks is the one that is moved and turned.
        var ropewalk = GamePlayer.Things("ropewalk")[^1];
        _player.Hold(ropewalk);
        _player.Drag(ropewalk, FindFreeCell(ropewalk));
        Answer("ok");
        // The dish hangs in a list of flying resources, so the first of them stands for the list;
        // the two bubbles below are behaviours themselves.
        Turn<Multi<FlyResourceView>>(static flyers => flyers[0]);

        // Without the finished order, the ropewalk can go on to show the mark of its next stage.
        ropewalk.Remove<Multi<ProductionSession>>();
        States.BuildingAtStage("ropewalk", 1).Apply();
        Turn<RestoreBubble>(static bubble => bubble);

        States.BuildingAtWork("ropewalk", 1, 600).Apply();
        Turn<HasteBubble>(static bubble => bubble);

        void Turn<T>(Func<T, Behaviour> find) where T : IComponent
        {
            // T is the component that the ropewalk must carry, and find picks out the part whose
            // place is measured.
            _player.WaitFor(ropewalk.Has<T>, atMost: 1);
            AssertOverIt();
            _player.Hold(ropewalk);
            _player.Decide("flip");
            Answer("ok");
            Assert.False(ropewalk.Has<Move>());
            AssertOverIt();

            void AssertOverIt()
            {
                Assert.True(ropewalk.Match(out T held));
                // Position and size are read anew at each call, so the check after the flip uses
                // the turned footprint.
                ropewalk.Match(out Position cell, out Size size);
                Assert.Equal(Game.FieldView!.MiddleOf(cell.Value, size).X, find(held).Object.Get<CanvasTarget>()!.WorldPosition.X, 0.01f);
            }
        }
    }

    [Fact]
    public void What_gets_ready_while_something_is_being_placed_shows_its_bubble_afterwards()
    {
        // The work on the house has 5 to go, so it ends while the altar is in the hand.
        _player.StartIn(States.AtLevel(8) + States.BesideTheHouse("kitchen") + States.BuildingAtWork("house", 1, 5));
        _altar = FindAltar();
        _player.WaitFor(GamePlayer.Thing("house").Has<HasteBubble>, atMost: 1);
        Lift();
        Assert.Equal(0, AlphaOf<HasteBubble>());
        States.Ordered("kitchen", 1, "turnip_mash").Apply();
        _player.WaitFor(GamePlayer.Thing("house").Has<RestoreBubble>, atMost: 10);
        _player.Wait(1);
        // Both bubbles exist by now but have to stay invisible until the placing is over.
        Assert.Equal((0, 0), (AlphaOf<FlyResourceView>(), AlphaOf<RestoreBubble>()));
        Answer("cancel");
        Assert.Equal((1, 1), (AlphaOf<FlyResourceView>(), AlphaOf<RestoreBubble>()));

        // The highest value counts: 0 means that every bubble of the kind is hidden, 1 that at
        // least one is fully visible. Without a bubble Max throws, so a missing one can't pass as
        // hidden.
        static float AlphaOf<T>() where T : Behaviour => Stage.Root.GetAllInChildren<T>().Max(static bubble => bubble.Object.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void The_price_of_a_pepper_sack_makes_way_for_the_buttons_of_a_bomb()
    {
        _player.StartIn(States.AtLevel(12) + States.AmongWeeds("pepper_sack") + States.Owning("hard", 50) + States.Owning("bomb", 3));
        var sack = GamePlayer.Thing("pepper_sack");
        _player.LookAt(sack);
        _player.WaitFor(sack.Has<ObstacleBubble>);
        Game.FieldView!.PlaceBomb();
        _player.Wait(1);
        Assert.Null(GamePlayer.Find<ObstacleBubble>());
        _player.Decide("cancel");

        // The second half of a double click comes now, and would pay.
        _player.Wait(0.2);
        // The bubble is back already, but a tap on it pays only after the reading time: the first
        // leaves the sack and the 50 crystals alone, the second clears it.
        sack.Match(out ObstacleBubble price);
        _player.Tap(EventSystem.PlaceOf(price.Paper.Object));
        _player.Wait(QuickHand.ReadingTime);
        Assert.Equal((true, 50), (sack.Exists(), Crystals));
        _player.Tap(EventSystem.PlaceOf(price.Paper.Object));
        _player.WaitFor(() => !sack.Exists(), atMost: 5);
    }

    /// <summary>Its price in crystals lay beside the tick, and under it.</summary>
    [Fact]
    public void The_countdown_to_a_merchant_makes_way_for_the_buttons_beside_his_house()
    {
        _player.StartIn(States.MerchantsIn(11) + States.WithWares(50));
        _player.TradeWith(MerchantType.Tia);
        _player.Wait(10);
        var countdown = _player.WaitFor<MerchantTimer>().Object.Get<CanvasGroup>()!;
        States.Lift("kitchen", level: 0);
        _player.Wait(0.5);
        // Being invisible is not enough, because the countdown would still catch the clicks meant
        // for the buttons beneath it.
        Assert.Equal((0, false), (countdown.Alpha, countdown.BlocksRaycasts));
        _player.Decide("cancel");

        // The second half of a double click comes now, and would pay.
        _player.Wait(0.2);
        // For a moment after the cancel, it must not take clicks yet; 0.4 seconds later it does.
        Assert.False(countdown.BlocksRaycasts);
        _player.Wait(0.4);
        Assert.Equal((1, true), (countdown.Alpha, countdown.BlocksRaycasts));
    }

    /// <summary>
    /// The shares of the window's width and height put the building near each of its four sides in
    /// turn.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.85f)]
    [InlineData(0.01f, 0.5f)]
    [InlineData(0.99f, 0.5f)]
    [InlineData(0.5f, 0.01f)]
    public void The_buttons_of_a_building_at_the_edge_stay_in_the_window_and_below_the_counters(float x, float y)
    {
        _player.StartIn(States.AtLevel(4));
        _altar = FindAltar();
        Lift();
        _player.Hand.Drag(Middle(Cell), new Vector2(Screen.Width * x, Screen.Height * y));
        _player.Wait(0.5);
        foreach (var button in GamePlayer.Find<ConfirmGui>()!.Object.GetAllInChildren<Button>())
            Assert.Equal(button.Object, EventSystem.FindHandler(EventSystem.HitAt(EventSystem.PlaceOf(button.Object)), PointerEventKind.Click));
        var counter = GamePlayer.Hud.Resources.GetRectTransform(Game.Settings.Resources.Hard);
        // The upper edge of the buttons has to stay below the lower edge of the crystal counter.
        Assert.True(GamePlayer.Find<ConfirmGui>()!.Object.Gui!.WorldRect.Top < counter.Gui!.WorldRect.Y);
        Answer("cancel");
        Assert.False(_altar.Has<Move>());
    }

    /// <summary>They come under the pointer while the player zooms.</summary>
    [Fact]
    public void The_wheel_zooms_also_over_the_buttons()
    {
        _player.StartToIsland();
        _altar = FindAltar();
        Lift();
        var size = Game.Camera!.Size;
        // The pointer rests on a button, so the wheel has to reach the camera through it.
        _player.Hand.MoveTo(EventSystem.PlaceOf(GamePlayer.Find<ConfirmGui>()!.CancelButton.Object));
        _player.Hand.Scroll(-1);
        _player.Wait(0.5);
        Assert.True(Game.Camera.Size > size);
        Answer("cancel");
    }

    [Fact]
    public void The_buttons_stand_on_the_roof_of_what_is_being_placed()
    {
        _player.StartIn(States.AtLevel(4));
        // Misplaced cases are collected instead of failing at once, so one run names them all.
        List<string> astray = [];
        foreach (var id in PlacingGallery.Kinds)
            foreach (var level in new[] { 0, 1, 5 })
            {
                var thing = States.Lift(id, level);
                _player.Wait(0.5);
                Assert.True(thing.Match(out PrefabView view));
                var pictures = view.Object.GetAllInChildren<SpriteRenderer>().ConvertAll(static picture => picture.Bounds);
                var buttons = GamePlayer.Find<ConfirmGui>()!.Object.Gui!.WorldRect;
                // The gap runs from the highest edge of the pictures to the lower edge of the
                // buttons; below zero, the buttons cover the roof. Sideways, the first picture
                // sets the middle.
                var (gap, aside) = (buttons.Y - pictures.Max(static picture => picture.Top), buttons.Center.X - pictures[0].Center.X);
                if (Math.Abs(gap) > 0.3f || Math.Abs(aside) > 0.3f)
                    astray.Add($"{id} at level {level}: {gap:0.0} too high, {aside:0.0} aside");
                // Each placing has to end before the next thing is lifted.
                Game.FieldView!.CancelPlacing();
            }
        Assert.True(astray.Count == 0, string.Join('\n', astray));
    }

    /// <summary>Its cells are green, because decorations may stand there.</summary>
    [Fact]
    public void The_hill_says_that_it_takes_no_buildings()
    {
        _player.StartToIsland();
        _altar = FindAltar();
        Lift();
        _player.Drag(_altar, new Cell(24, 26));
        Assert.Equal(ZoneType.ZoneOlimp, Game.FieldView!.GetZone(new Cell(24, 26)));
        Answer("ok");
        // The tick was refused, so the altar is still in the hand.
        Assert.True(_altar.Has<Move>());
        var refusal = _player.WaitFor<PopupMessage>();
        Assert.Equal(Strings.Get("gui/only_decorations"), GamePlayer.TextsOf(refusal));
        // The message has to appear above the buttons, not over them.
        Assert.True(refusal.Object.Gui!.WorldRect.Y >= GamePlayer.Find<ConfirmGui>()!.Object.Gui!.WorldRect.Top);
    }

    [Fact]
    public void A_building_that_gets_a_new_picture_stays_in_the_hand()
    {
        _player.StartToIsland();
        _altar = FindAltar();
        var goal = FindFreeCell(_altar);
        Lift();
        Carry(Cell, goal);
        _player.Wait(1);

        // The swap comes in the middle of a tap's punch.
        View.PlaySelectAnimation();
        // A pause this short leaves the punch unfinished, so its half-grown size could stick to
        // the new picture; the scale of one below rules that out.
        _player.Wait(0.15);
        View.Object.Get<BuildingLevelView>()!.RefreshWithAnimation(_altar);
        _player.Wait(3);
        Assert.True(Vector2.Distance(PlaceOf(goal), View.Object.LocalPosition.XY()) < 0.15f);
        Assert.Equal(["Selected Buildings"], Layers.Distinct());
        Assert.Equal(Vector3.One, View.Object.LocalScale);
    }

    /// <summary>
    /// The three cases are a new purchase under a window, a stored building under a window, and a
    /// new purchase when the island is left.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void A_window_or_a_trip_cancels_a_purchase_and_what_was_stored_goes_back(bool wasStored, bool leaves)
    {
        _player.StartToIsland();
        var field = Game.FieldView!;
        Assert.True(Game.Settings.TryGet("bucket", out Entity kind));
        var bucket = Game.HomeWorld.CreateEntity(kind);
        bucket.Set(new Position(0, 0));
        if (wasStored)
        {
            // The level is there to tell later whether the same building went back into storage
            // with what it had.
            bucket.Set(new InStorage());
            bucket.Set(new Level(2));
        }
        field.IsSellMode = true;
        field.BeginMove(bucket);
        bucket.Remove<Position>();

        if (leaves)
            field.OnWorldLeave();
        else
            Game.ShowErrorMessage("errors/error", "errors/view_missing", reload: false);
        _player.Wait(1);
        Assert.False(field.IsPlacing || field.IsSellMode);
        Assert.Null(GamePlayer.Find<ConfirmGui>());
        // A purchase that was never finished disappears, while a building from the storage has to
        // live on.
        Assert.Equal(wasStored, bucket.Exists());
        if (wasStored)
            Assert.True(bucket.Has<InStorage>() && !bucket.Has<Move>() && bucket.Match(out Level level) && level.Value == 2);
    }

    /// <summary>
    /// Looks the altar up by its settings key, not by its picture. Single makes the test fail if
    /// the home world holds none or more than one.
    /// </summary>
    static Entity FindAltar()
    {
        Assert.True(Game.Settings.TryGet("altar", out Entity settings) && settings.Match(out Settings _));
        settings.Match(out Settings key);
        return Game.HomeWorld.MultipleObjects[key].Single();
    }

    /// <summary>
    /// Without a position this gives the default cell, whereas View throws when there is no
    /// picture.
    /// </summary>
    Cell Cell => _altar.Match(out Position position) ? position.Value : default;
    PrefabView View => _altar.Match(out PrefabView view) ? view : throw new InvalidOperationException("It can't be seen.");
    IEnumerable<string> Layers => View.Object.GetAllInChildren<SpriteRenderer>().Select(picture => picture.SortingLayerName);

    static Vector2 PlaceOf(Cell cell) => Game.FieldView!.FieldToWorldPosition(cell);

    /// <summary>Somewhere near, but not under the present place, where the building can stand either way round.</summary>
    static Cell FindFreeCell(Entity building)
    {
        building.Match(out Position position, out Size size);
        // The longer side is used both ways: a footprint of 2 by 3 is tested as 3 by 3, so it
        // still fits after a flip.
        var (field, start, side) = (Game.FieldView!, position.Value, Math.Max(size.x, size.y));
        // The search widens row by row: at distance 2 it tries the rows two below and two above,
        // from two cells left to two cells right. Starting at 1 leaves out the present cell, and
        // beyond 11 it gives up.
        for (var distance = 1; distance < 12; distance++)
            for (var x = -distance; x <= distance; x++)
                foreach (var y in new[] { -distance, distance })
                    if (new Cell(start.X + x, start.Y + y) is var cell && field.CanAddEntity(cell, new Cell(side, side), field.GetAddEntityInfo(building)))
                        return cell;
        throw new InvalidOperationException("The island is full.");
    }

    /// <summary>
    /// Gives a point on the screen for the hand, unlike PlaceOf, which gives one in the world for
    /// comparing with the picture.
    /// </summary>
    static Vector2 Middle(Cell cell) => Camera.Main!.WorldToScreen(Game.FieldView!.FieldToWorldPosition(cell, 1));

    /// <summary>
    /// Holding the pointer still for 1.5 seconds is what makes it a long press. The assertion stops
    /// a test here if the altar wasn't lifted, before later steps fail for less obvious reasons.
    /// </summary>
    void Lift()
    {
        _player.Hand.MoveTo(Middle(Cell));
        _player.Hand.Press();
        _player.Wait(1.5);
        _player.Hand.Release();
        _player.Wait(0.5);
        Assert.True(_altar.Has<Move>());
    }

    /// <summary>
    /// The drag has to start where the picture is now, and the extra frame lets the picture follow
    /// before it is measured.
    /// </summary>
    void Carry(Cell from, Cell to)
    {
        _player.Hand.Drag(Middle(from), Middle(to));
        _player.Frame();
    }

    /// <summary>
    /// The second of waiting lets the picture settle, so its place can be compared exactly
    /// afterwards.
    /// </summary>
    void Answer(string button)
    {
        _player.Decide(button);
        _player.Wait(1);
    }
}
