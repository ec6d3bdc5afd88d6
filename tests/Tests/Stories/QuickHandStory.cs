/*
 * Sends taps in quick succession to bubbles over a kitchen, to crystal prices and to windows, and
 * checks what they collect, pay or leave alone. Helpers such as Cook, OpenPacks and
 * OpenBeforePrice bring the game to the moment in question, and some return a screen place to tap.
 * Such a place is measured once and tapped later, so the view has to be at rest by then. The
 * outcome is mostly read from the crystal balance, the camera position or the window that is open.
 */
using System.Numerics;

namespace Tests;

/// <summary>A quick hand gets what it clicks on, and where it slips off a bubble, the view stays.</summary>
public sealed class QuickHandStory : PlayerTest
{
    /// <summary>
    /// The two kinds alternate, so a bubble's index tells which dish it must yield. Three dishes
    /// are turnip_mash, porridge, turnip_mash.
    /// </summary>
    static readonly string[] _dishes = ["turnip_mash", "porridge", "turnip_mash", "porridge"];

    /// <summary>
    /// Read anew at each use. Tests keep an earlier value and compare it to see whether the camera
    /// has moved.
    /// </summary>
    static Vector3 View => Game.Camera!.Object.Position;

    /// <summary>
    /// Screen places of the bubbles, or an empty list when the kitchen has none.
    /// </summary>
    static List<Vector2> Row(Entity kitchen) =>
        kitchen.Match(out Multi<FlyResourceView> flyers) ? [.. flyers.Select(static flyer => EventSystem.PlaceOf(flyer.Object))] : [];

    /// <summary>Finished dishes hang before the clouds.</summary>
    Entity Cook(int dishes)
    {
        _player.StartIn(States.PlayedTo(12) + States.LongTable);
        _player.HearEverybodyOut();
        // Both stocks start at zero, so what is held later equals the number of picks.
        foreach (var dish in _dishes)
            Resource.SetValue(States.GuidOf(dish), 0);
        var (field, kitchen) = (Game.FieldView!, States.PutBesideTheHouse("kitchen"));
        kitchen.Match(out Size size);
        // The kitchen leaves the field before its Position changes and is added again once the new
        // one is set.
        field.RemoveFromField(kitchen);
        // Turns a running number into a cell, row by row over 48 by 48: 50 gives (2, 1). First
        // throws if no cell fits.
        var place = Enumerable.Range(0, 48 * 48).Select(static i => new Cell(i % 48, i / 48))
            .First(cell => field.CanAddEntity(cell, size, default) && IsBeforeClouds(field.MiddleOf(cell, size)));
        kitchen.Set(new Position(place));
        field.AddEntity(kitchen);
        foreach (var dish in _dishes.Take(dishes))
        {
            // Marked as done at once, the order counts as finished goods without any production
            // time.
            var order = new ProductionSession(dish, 1);
            order.Done();
            kitchen.Add(order);
        }
        _player.LookAt(kitchen);
        // The view must settle here, because callers note bubble places and the camera position
        // right after this method returns.
        Game.Camera!.Stop();
        _player.Wait(2);
        return kitchen;

        // Probes 20 points above the middle, from -1.2 to 1.2 across and from 1.8 to 3.0 up. Each
        // must hit an obstacle that can't be reached, so that a tap just off a bubble has
        // something behind it to fall through to.
        bool IsBeforeClouds(Vector2 middle) =>
            Enumerable.Range(-2, 5).All(x => Enumerable.Range(0, 4).All(y => field.GetTouched(middle + new Vector2(x * 0.6f, 1.8f + y * 0.4f)) is var thing && thing.Has<Obstacle>() && !field.IsReachable(thing)));
    }

    [Theory]
    [InlineData(3, 0, 1, 2)]
    [InlineData(4, 3, 1, 0)]
    public void Goods_are_picked_where_they_hung_and_the_rest_closes_up_afterwards(int dishes, params int[] picks)
    {
        var kitchen = Cook(dishes);
        // The places are noted before the first pick, and each pick indexes this old row, not the
        // one that is left after earlier picks.
        var (row, view) = (Row(kitchen), View);
        foreach (var pick in picks)
        {
            _player.Tap(row[pick]);
            _player.Wait(0.2);
        }
        // Picks 3, 1, 0 must give two porridge and one turnip_mash; picks 0, 1, 2 give two
        // turnip_mash and one porridge.
        Assert.All(_dishes, dish => Assert.Equal(picks.Count(pick => _dishes[pick] == dish), Held(dish)));

        _player.Wait(1.5);
        Assert.Equal(view, View);
        Assert.Equal(dishes - picks.Length, Row(kitchen).Count);
        // With one of four dishes left, its bubble must hang within a pixel of the old row's
        // middle. With none left the check passes on an empty list. A case that leaves two would
        // not fit it, as they can't both hang in the middle.
        Assert.All(Row(kitchen), place => Assert.Equal((row[0].X + row[^1].X) / 2, place.X, 1f));
    }

    [Theory]
    [InlineData("beside it")]
    [InlineData("twice")]
    public void A_slip_off_a_bubble_leads_nowhere_but_a_click_on_the_clouds_does(string how)
    {
        var kitchen = Cook(dishes: 1);
        // The edge has to be measured while the bubble still hangs, since EdgeOf needs exactly
        // one.
        var (bubble, edge, view) = (Row(kitchen).Single(), EdgeOf(kitchen), View);
        if (how == "twice")
            _player.Tap(bubble);
        _player.Wait(0.1);
        // Either three pixels past the bubble's rim, or where the only bubble was taken a tenth of
        // a second ago.
        _player.Tap(how == "twice" ? bubble : edge + new Vector2(3, 0));
        _player.Wait(1.5);
        Assert.Equal(view, View);

        // Sixty pixels off is no slip any more, so this tap must lead to the obstacle.
        _player.Tap(edge + new Vector2(60, 0));
        _player.Wait(1.5);
        Assert.True(GamePlayer.PointedThing().Has<Obstacle>());
    }

    [Fact]
    public void Who_taps_beside_a_bubble_once_more_means_what_is_there()
    {
        var edge = EdgeOf(Cook(dishes: 1));
        var view = View;
        _player.Tap(edge + new Vector2(3, 0));
        _player.Wait(1.5);
        Assert.Equal(view, View);
        // The very same pixel as before. Only the repetition, after a pause of 1.5 seconds, makes
        // the tap count for what lies behind.
        _player.Tap(edge + new Vector2(3, 0));
        _player.Wait(1.5);
        Assert.True(GamePlayer.PointedThing().Has<Obstacle>());
    }

    /// <summary>Another card, or a hero, has taken the goods of this one. Or work has begun, and the price not to wait comes up under the pointer.</summary>
    [Theory]
    [InlineData("a card that had the goods")]
    [InlineData("a building that was paid for")]
    public void Where_it_gave_goods_a_moment_ago_it_pays_crystals_only_after_a_pause(string where)
    {
        _player.StartIn(States.MerchantsIn(11) + States.WithWares(50) + States.Owning("hard", 900));
        var price = where.StartsWith("a card", StringComparison.Ordinal) ? TakeGoodsOfCard() : BeginWork();
        // Four taps a quarter of a second apart, the first one 0.25 seconds after the price was
        // found, and each must leave the balance at 900.
        for (var i = 0; i < 4; i++)
        {
            _player.Wait(0.25);
            _player.Tap(EventSystem.PlaceOf(price.Object));
            Assert.Equal(900, Crystals);
        }
        // The pause runs from the last refused tap. The tap after it must pay, which also proves
        // that the earlier ones were aimed at a working price.
        _player.Wait(QuickHand.ReadingTime);
        _player.Tap(EventSystem.PlaceOf(price.Object));
        Assert.InRange(Crystals, 1, 899);

        CrystalButton TakeGoodsOfCard()
        {
            var card = GamePlayer.CardsOf(_player.OpenMerchant(MerchantType.Ship))[0];
            _player.Wait(1);
            // With the goods gone the card can no longer be served from stock, and one frame lets
            // it show its crystal price before the button is looked up.
            Resource.SetValue(card.DealSlot!.Resource.Guid, 0);
            _player.Frame();
            return card.Object.GetAllInChildren<CrystalButton>()[^1];
        }

        CrystalButton BeginWork()
        {
            _player.LookAt(GamePlayer.Thing("tia_house"));
            // Applied to the running game, so that the price comes up during play and not with the
            // start.
            States.BeingEnlarged("tia_house", 9000).Apply();
            return _player.WaitFor<HasteBubble>().Object.GetInChildren<CrystalButton>()!;
        }
    }

    /// <summary>The first one closes a window, and under the pointer something on the field takes crystals.</summary>
    [Theory]
    [InlineData("storage", 0.25, false)]
    [InlineData("storage", 0.6, false)]
    [InlineData("storage", 0.25, true)]
    [InlineData("garden_field", 0.1, false)]
    public void Two_clicks_beside_a_window_pay_no_crystals_for_what_lies_behind_it(string window, double pause, bool isBomb)
    {
        var beside = OpenBeforePrice(window, isBomb);
        _player.Tap(beside);
        _player.Wait(pause);

        // A finger never hits the same place twice.
        _player.Tap(beside + new Vector2(0, 15));
        _player.Wait(QuickHand.ReadingTime);
        // Both are compared at once: the window must be closed, and nothing paid. Otherwise a
        // window that had stayed open would explain the full balance.
        Assert.Equal((false, 900), (Game.Gui!.WindowManager.HasAnyWindow(), Crystals));
        _player.Tap(beside);
        _player.Wait(1);
        Assert.InRange(Crystals, 1, 899);
    }

    /// <summary>He thinks that the first click was lost, and clicks on at his own pace.</summary>
    [Theory]
    [InlineData(1.05, 0, false)]
    [InlineData(0.75, 3, false)]
    [InlineData(0.75, 3, true)]
    [InlineData(0.55, 4, false)]
    [InlineData(0.4, 5, false)]
    public void Whoever_goes_on_clicking_on_a_price_gets_what_it_is_for(double pause, int refused, bool isBomb)
    {
        var beside = OpenBeforePrice("storage", isBomb);
        _player.Tap(beside);
        // Runs refused + 1 times and checks the balance before each click, so only the last click
        // may pay. With a pause of 0.75 and 3 refused, clicks at 0.75, 1.5 and 2.25 seconds after
        // the closing one do nothing, and the one at 3 seconds pays.
        for (var click = 0; click <= refused; click++)
        {
            Assert.Equal(900, Crystals);
            _player.Wait(pause);
            _player.Tap(beside);
        }
        _player.Wait(0.3);
        Assert.InRange(Crystals, 1, 899);
    }

    /// <summary>The price for work under way comes out from behind the loading picture.</summary>
    [Fact]
    public void Who_clicks_on_while_the_game_starts_pays_no_crystals_until_he_can_have_read_the_price()
    {
        _player.StartIn(States.AtLevel(8) + States.Owning("hard", 900) + States.BuildingAtWork("house", 1, 36000));
        _player.LookAt(GamePlayer.Thing("house"));
        // The camera position goes into the save, so that the price stands at the same screen
        // place in the later runs.
        Game.Camera!.SavePosition();
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromSeconds(20));
        // Measured in one run and tapped in the next, where the clicks begin before the price is
        // known to be up.
        var place = EventSystem.PlaceOf(_player.WaitFor<HasteBubble>().Object.GetInChildren<CrystalButton>()!.Object);
        _player.Close();
        _player.Start();
        for (var click = 0; click < 4; click++)
        {
            _player.Wait(0.7);
            _player.Tap(place);
        }
        // The bubble must be there by now, or the untouched balance would prove nothing.
        Assert.Equal((true, 900), (GamePlayer.Find<HasteBubble>() != null, Crystals));
    }

    /// <summary>A pepper sack takes its price with the first tap, and this one was meant for the loading picture.</summary>
    [Fact]
    public void A_click_that_meets_the_island_as_it_comes_up_pays_no_crystals()
    {
        _player.StartIn(States.Owning("hard", 900) + States.AmongWeeds("pepper_sack"));
        _player.LookAt(GamePlayer.Thing("pepper_sack"));
        Game.Camera!.SavePosition();
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromSeconds(20));
        GamePlayer.Thing("pepper_sack").Match(out PrefabView sack);
        var place = EventSystem.PlaceOf(sack.Object);
        // No wait comes between the return and this tap. The second tap, at the same place, shows
        // that it was the moment and not the aim that kept the first from paying.
        _player.Tap(place);
        _player.Wait(1);
        Assert.Equal(900, Crystals);
        _player.Tap(place);
        _player.Wait(1);
        Assert.InRange(Crystals, 1, 899);
    }

    /// <summary>The question comes up where he has just clicked on the price.</summary>
    [Fact]
    public void Who_has_clicked_on_a_price_may_say_yes_at_once()
    {
        _player.StartIn(States.Owning("hard", 50) + States.AskingBeforeCrystals);
        var place = OpenPacks(1);
        _player.Tap(place);
        _player.Wait(0.7);
        // Makes sure that a crystal button would take a click at this place, so the second tap
        // doesn't pass or fail by a miss.
        Assert.IsType<CrystalButton>(EventSystem.FindHandler(EventSystem.HitAt(place), PointerEventKind.Click)!.Get<Button>());
        _player.Tap(place);
        Assert.InRange(Crystals, 1, 49);
    }

    /// <summary>
    /// He goes on faster than twice a second. His first click came before the price could be read, or led to a question that
    /// comes up under the next ones.
    /// </summary>
    [Theory]
    [InlineData(0.3, false)]
    [InlineData(1, true)]
    public void An_impatient_hand_gets_one_pack_for_its_clicks(double pause, bool isAsked)
    {
        _player.StartIn(isAsked ? States.Owning("hard", 50) + States.AskingBeforeCrystals : States.Owning("hard", 50));
        // The second pack costs 14. Clicks come 0.3 seconds apart: the first three leave 50, the
        // fourth pays, and the remaining three must not buy another.
        Assert.Equal([50, 50, 50, 36, 36, 36, 36], ClickOn(OpenPacks(1, pause), clicks: 7));
    }

    /// <summary>Each finger comes down beside the other, but where it was itself.</summary>
    [Fact]
    public void Two_quick_fingers_get_one_pack_for_their_taps()
    {
        _player.StartIn(States.Owning("hard", 50));
        var place = OpenPacks();
        for (var tap = 0; tap < 6; tap++)
        {
            // Both fingers are down before either lifts, so each touch comes close in time to one
            // at a different place.
            _player.Hand.Touch(0, place);
            _player.Hand.Touch(1, place + new Vector2(2 * QuickHand.HairsBreadth, 0));
            _player.Hand.Lift(0);
            _player.Hand.Lift(1);
            _player.Wait(0.2);
        }
        // Twelve taps in all, and the first pack costs 5, so exactly one was bought.
        Assert.Equal(45, Crystals);
    }

    [Fact]
    public void An_impatient_hand_that_asks_for_another_wish_pays_once_for_it()
    {
        _player.StartIn(States.MerchantsIn(11) + States.Owning("hard", 900));
        var card = GamePlayer.CardsOf(_player.OpenMerchant(MerchantType.Ship))[0];
        _player.Answer(card, "_rerollButton");
        _player.Wait(0.3);
        var left = ClickOn(EventSystem.PlaceOf(card.Object.GetAllInChildren<CrystalButton>()[^1].Object), clicks: 8);
        // The first and third click leave the same balance, and all eight show just two values, so
        // the balance changes once in the series.
        Assert.Equal((left[0], 2), (left[2], left.Distinct().Count()));
    }

    /// <summary>On a slow computer the picture may stand still after a click, and he clicks again before he has seen what the first one did.</summary>
    [Theory]
    [InlineData("a pack of energy", 0.1)]
    [InlineData("a pack of energy", 0.3)]
    [InlineData("an order", 0.1)]
    [InlineData("an order", 0.3)]
    [InlineData("another wish", 0.1)]
    [InlineData("another wish", 0.3)]
    public void Who_clicks_again_while_the_picture_stands_still_pays_once(string what, double pause)
    {
        _player.StartIn(States.MerchantsIn(11) + States.UsedKitchen + States.Ordered("kitchen", 0, "turnip_mash", "turnip_mash") + States.Owning("hard", 900));
        if (what == "a pack of energy")
            _player.Tap(OpenPacks());
        else if (what == "an order")
            _player.Answer(OpenKitchen(), "_buttonHaste");
        else
            _player.Answer(GamePlayer.CardsOf(_player.OpenMerchant(MerchantType.Ship))[0], "_rerollButton");
        // Each branch has already paid once, which the range confirms. From here on the balance
        // must stand still.
        var left = Crystals;
        Assert.InRange(left, 1, 899);
        ClickInAStall(pause);
        Assert.Equal(left, Crystals);

        ProductionWindow OpenKitchen()
        {
            _player.Tap(GamePlayer.Thing("kitchen"));
            return _player.WaitFor<ProductionWindow>();
        }
    }

    /// <summary>Each picture stands there for a while, and he clicks at an easy pace.</summary>
    [Theory]
    [InlineData(5, 3)]
    [InlineData(2, 2)]
    public void On_a_slow_computer_each_click_on_a_pack_buys_one(double picturesPerSecond, int picturesPerClick)
    {
        _player.StartIn(States.Owning("hard", 50));
        _player.Hand.MoveTo(OpenPacks());
        // Five pictures a second make 0.2 seconds each, so three per click is a click every 0.6
        // seconds; two pictures a second with two per click is one every second.
        _player.FrameTime = 1 / picturesPerSecond;
        for (var click = 0; click < 3; click++)
        {
            _player.Hand.Press();
            _player.Hand.Release();
            // Press and release count as two of the pictures, so the second case waits for none.
            _player.Hand.Wait(picturesPerClick - 2);
        }
        // Three packs at 5 each, so no click was swallowed.
        Assert.Equal(35, Crystals);
    }

    /// <summary>The next wish comes up under the pointer, and he has the goods for that one, too.</summary>
    [Fact]
    public void Who_clicks_again_while_the_picture_stands_still_hands_over_the_goods_for_one_wish()
    {
        _player.StartIn(States.MerchantsIn(11) + States.WithWares(50));
        var card = GamePlayer.CardsOf(_player.OpenMerchant(MerchantType.Ship))[0];
        var first = card.DealSlot;
        _player.Answer(card, "_useTransform");
        var next = card.DealSlot;
        // A served wish is replaced by another slot object. Comparing references then shows
        // whether the clicks in the stall have served the next one as well.
        Assert.NotSame(first, next);
        ClickInAStall(0.3);
        Assert.Same(next, card.DealSlot);
    }

    [Fact]
    public void Who_clicks_again_before_he_sees_the_dialog_that_he_has_opened_keeps_it_open()
    {
        _player.StartToIsland();
        _player.Tap(GamePlayer.Hud.SettingsButton);
        // The hand still rests on the settings button, so these clicks fall where the dialog was
        // asked for.
        ClickInAStall();
        Assert.True(_player.WaitFor<SettingsDialog>().IsOpen);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_clicks_again_before_he_sees_a_panel_close_pays_no_crystals_for_what_lies_behind_it(bool isBomb)
    {
        _player.Tap(OpenBeforePrice("garden_field", isBomb));
        ClickInAStall();
        _player.Wait(0.5);
        Assert.Equal(900, Crystals);
    }

    /// <summary>That click took effect only when the picture went on.</summary>
    [Fact]
    public void Who_has_closed_a_panel_while_the_picture_stood_still_pays_no_crystals_until_he_can_have_read_the_price()
    {
        var beside = OpenBeforePrice("garden_field", isBomb: false);
        _player.Hand.MoveTo(beside);
        // Nothing has been clicked yet: the first click inside the stall closes the panel, and the
        // second already lies over the price.
        ClickInAStall();
        _player.Wait(0.75);
        _player.Tap(beside);
        Assert.Equal(900, Crystals);
    }

    [Fact]
    public void Who_clicks_again_before_he_sees_the_question_keeps_his_game()
    {
        _player.StartIn(States.Owning("hard", 50));
        SingletonWindowBehaviour.GetInstance<ExceptionDialog>().Open("a fault");
        _player.Answer(_player.WaitFor<ExceptionDialog>(), "reset");
        ClickInAStall();
        _player.Wait(1);
        // The odd balance of this game serves as its mark: if it is still there, the game was not
        // reset.
        Assert.Equal(50, Crystals);
    }

    /// <summary>Offers packs of energy, and tells where the price of one is.</summary>
    Vector2 OpenPacks(int pack = 0, double pause = 1)
    {
        // Needs a started game. Packs count from 0 in the order of their buttons in the dialog,
        // and pause is how long the prices have been up when the caller gets the place.
        SingletonWindowBehaviour.GetInstance<BuyManaDialog>().Open();
        var packs = _player.WaitFor<BuyManaDialog>().Object.GetAllInChildren<CrystalButton>();
        _player.Wait(pause);
        return EventSystem.PlaceOf(packs[pack].Object);
    }

    /// <summary>Faster than twice a second, and tells the crystals that each click left him.</summary>
    List<int> ClickOn(Vector2 place, int clicks)
    {
        var left = new List<int>();
        for (var click = 0; click < clicks; click++)
        {
            _player.Tap(place);
            // Noted before the wait, so each entry shows the balance straight after its own click.
            left.Add(Crystals);
            _player.Wait(0.3);
        }
        return left;
    }

    /// <param name="pause">From his last click until the picture stops.</param>
    void ClickInAStall(double pause = 0.1)
    {
        // Clicks wherever the hand already is, so the caller must have tapped or moved there
        // first. The press falls into a frame of 1.5 seconds; its release and a second whole click
        // follow in frames of a millisecond, before the player could react to a new picture.
        _player.Wait(pause);
        (var usual, _player.FrameTime) = (_player.FrameTime, 1.5);
        _player.Hand.Press();

        // What else he did meanwhile comes before the next picture.
        _player.FrameTime = 0.001;
        _player.Hand.Release();
        _player.Hand.Press();
        _player.Hand.Release();
        // Without this, later waits and taps of the test would run on in millisecond frames.
        _player.FrameTime = usual;
    }

    /// <summary>A place where a click closes the window, and the next one would pay crystals.</summary>
    Vector2 OpenBeforePrice(string window, bool isBomb)
    {
        // Both prices are on the field from the start, the building's and the sack's; isBomb only
        // chooses which one is brought under the pointer.
        _player.StartIn(States.MerchantsIn(11) + States.Owning("hard", 900) + States.BeingEnlarged("tia_house", 9000) + States.AmongWeeds("pepper_sack"));
        GamePlayer.Thing("pepper_sack").Match(out PrefabView sack);
        var price = isBomb ? sack.Object : _player.WaitFor<HasteBubble>().Object.GetInChildren<CrystalButton>()!.Object;
        if (window == "storage")
            _player.OpenStorage();
        else
            SelectSystem.SelectEntity(GamePlayer.Thing(window));
        _player.Wait(1.5);
        var beside = new Vector2(0.06f * Screen.Width, Screen.Height / 2f);
        var camera = Game.Camera!;
        // The way in the world from the place to the price. Moving the camera by it brings the
        // price to that place on the screen: a price at x 10 and a place at x 4 move the camera by
        // 6.
        var way = camera.ScreenToWorldPoint(EventSystem.PlaceOf(price)) - camera.ScreenToWorldPoint(beside);
        camera.MoveTo(new Vector3(camera.Object.Position.XY() + way, 0), 0, null);
        _player.Wait(0.5);
        return beside;
    }

    static Vector2 EdgeOf(Entity kitchen)
    {
        // Walks right from the bubble's place, a pixel at a time, to the first one that is open
        // field. Single throws unless exactly one bubble hangs there, and the walk only ends if
        // open field lies to its right.
        var edge = Row(kitchen).Single();
        while (!GamePlayer.IsOpenField(edge))
            edge.X++;
        return edge;
    }
}
