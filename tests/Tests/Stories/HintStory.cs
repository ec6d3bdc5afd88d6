/*
 * Checks that hints lead the player from something missing to where it can be had, and back to
 * whoever needed it. LookFor opens the dialog about missing resources and taps its magnifier;
 * WatchHint lets the hint unfold, and the tests then ask what the arrows point at, or follow them
 * with ClearWhatIsOffered. Hints work over time: they go on by themselves when enough is gathered
 * or an obstacle is cleared, so many checks wait for a while or allow a time limit. Some tests
 * skip the dialog and add a hint or call HintsHelper directly.
 */
using System.Numerics;

namespace Tests;

/// <summary>Something is missing. The player taps the magnifier beside it, and does only what the hints show.</summary>
public sealed class HintStory : PlayerTest
{
    /// <summary>
    /// Everything is short except energy and storage room, 500 of each, so that neither can stop
    /// the gathering and the resource looked for is what's missing.
    /// </summary>
    static State Rested(int level) => States.AtLevel(level) + States.ShortOfEverything + States.Owning("energy", 500) + States.Owning("storage_capacity", 500);

    /// <summary>
    /// Searches the stage at each use, so the list tells which arrows there are at that moment.
    /// </summary>
    static List<HintGui> Arrows => Stage.Root.GetAllInChildren<HintGui>();

    /// <summary>
    /// Opens the dialog without going through a building. Whoever needs the resource is set before
    /// the magnifier is tapped, since the hint later leads back there; with the default entity
    /// there is no such place.
    /// </summary>
    void LookFor(string resource, int count = 1, Entity neededBy = default)
    {
        var notice = SingletonWindowBehaviour.GetInstance<NoResourcesDialog>();
        notice.Open("test", States.GuidOf(resource), count, null, null);
        notice.SetHintEntity(neededBy);
        TapMagnifier(_player.WaitFor<NoResourcesDialog>());
    }

    /// <summary>
    /// The first letter is left out so that the name matches with a capital or without.
    /// </summary>
    void TapMagnifier(Behaviour window) => _player.Tap(window.Object.GetAllInChildren<Button>().First(button => button.Object.Name.Contains("agnifier")));

    [Theory]
    [InlineData("grass", 1)]
    [InlineData("sticks", 1)]
    [InlineData("wood", 1)]
    [InlineData("stones", 1)]
    [InlineData("clay", 2)]
    [InlineData("berry", 3)]
    [InlineData("cone", 4)]
    [InlineData("bark", 6)]
    [InlineData("mushroom", 6)]
    [InlineData("flower", 8)]
    public void What_is_gathered_is_offered_obstacle_by_obstacle_until_there_is_enough_and_then_the_arrow_leads_back(string resource, int level)
    {
        _player.StartIn(Rested(level));
        LookFor(resource, count: 3, GamePlayer.Thing("house"));
        var cleared = _player.ClearWhatIsOffered();
        // An obstacle may give more than one piece, so the count may go past three. On failure the
        // message tells what was cleared and where the arrow ended up.
        Assert.True(Held(resource) >= 3, $"{Held(resource)} after {string.Join(", ", cleared)}; the arrow is at {GamePlayer.PointedThing().GetId()}");
        _player.WaitFor(static () => GamePlayer.PointedThing().GetId() == "house", atMost: 12);
    }

    [Fact]
    public void Who_has_gathered_enough_can_look_at_it_before_the_view_goes_back()
    {
        _player.StartIn(Rested(8));
        LookFor("flower", count: 1, GamePlayer.Thing("house"));
        _player.ClearWhatIsOffered();
        // The view has to stay where the gathering ended for six seconds. The way back to the
        // house must then begin within another four.
        var view = Game.Camera!.Object.Position;
        Assert.NotEmpty(Arrows);
        _player.Wait(6);
        Assert.Equal(view, Game.Camera.Object.Position);
        _player.WaitFor(static () => GamePlayer.PointedThing().GetId() == "house", atMost: 4);
    }

    /// <summary>
    /// Each product is looked for twice. Without its building the arrow goes to the build button
    /// and then to the right card in the shop; with the building standing it goes there, and the
    /// recipe must be ready to use.
    /// </summary>
    [Theory]
    [InlineData("turnip_mash", 3, "kitchen")]
    [InlineData("plank", 4, "sawpit")]
    [InlineData("porridge", 5, "kitchen")]
    [InlineData("brick", 6, "kiln")]
    [InlineData("plate", 7, "kiln")]
    [InlineData("flour", 8, "windmill")]
    [InlineData("bread", 9, "bakery")]
    [InlineData("egg_soldiers", 9, "kitchen")]
    public void What_is_made_leads_to_the_shop_and_once_its_building_stands_to_that(string resource, int level, string maker)
    {
        _player.StartIn(Rested(level));
        LookFor(resource);
        _player.WatchHint();
        Assert.True(GamePlayer.IsPointedAt(GamePlayer.Hud.BuildButton));
        _player.Tap(GamePlayer.Hud.BuildButton);
        var shop = _player.WaitFor<ShopDialog>();
        _player.Wait(1);
        var card = (Behaviour)shop.Object.GetAllInChildren<IShopSlot>().Single(slot => slot.GetSettings() == States.GuidOf(maker));
        // It isn't enough that an arrow exists: its position must lie within the card of the
        // building that makes the product.
        Assert.True(card.Object.Gui!.WorldRect.Contains(Assert.Single(Arrows).Object.Position.XY()));
        // The shop has to be closed before the building is put down and the search starts again.
        _player.Escape();

        States.BuildingStanding(maker, 1).Apply();
        LookFor(resource);
        _player.WatchHint();
        _player.Tap(GamePlayer.PointedThing());
        Assert.True(Recipe(_player.WaitFor<ProductionWindow>(), resource).IsAvailable);
    }

    static ProductionItem Recipe(ProductionWindow window, string product) => window.Object.GetAllInChildren<ProductionItem>().Single(item => item.ProducedResource.Name == product);

    [Theory]
    [InlineData("turnip", "wheat")]
    [InlineData("wheat", "turnip")]
    public void A_crop_leads_to_a_free_bed_or_to_the_one_where_it_grows(string crop, string other)
    {
        _player.StartIn(Rested(2));
        var beds = GamePlayer.Things("garden_field");
        _player.LookAt(beds[0]);
        // The first bed is taken by the other crop. With turnip and wheat: looking for turnip
        // opens the sowing menu at the second, free bed, and looking for wheat points at the
        // first, where it already grows.
        Garden.TrySow(beds[0], Game.BalanceManager.ResourcesBalance.GetDescription(other)!);
        LookFor(crop);
        _player.WatchHint();
        Assert.NotNull(GamePlayer.Find<GardenFieldGui>());
        Assert.True(beds[1].Has<Select>());

        _player.Escape();
        _player.Wait(1);
        LookFor(other);
        _player.WatchHint();
        Assert.Equal(beds[0], GamePlayer.PointedThing());
    }

    [Fact]
    public void Eggs_lead_to_a_hen_and_the_arrow_walks_with_her()
    {
        _player.StartIn(States.WithAnimalsOfLevel(5));
        LookFor("egg");
        // Hens move about, so the arrow is checked after a second and a half and must still belong
        // to one.
        _player.Wait(1.5);
        Assert.Equal("hen", GamePlayer.PointedThing().GetId());
    }

    [Fact]
    public void A_missing_ingredient_leads_from_one_recipe_to_the_next()
    {
        _player.StartIn(Rested(9) + States.BuildingStanding("bakery", 1) + States.BuildingStanding("windmill", 1));
        _player.Tap(GamePlayer.Thing("bakery"));
        var bakery = _player.WaitFor<ProductionWindow>();
        _player.Tap(Recipe(bakery, "bread"));
        _player.Wait(0.5);
        // Flour is an ingredient of bread, so this search starts within the bakery's window. It
        // has to end in the windmill's window, with the arrow on the flour recipe.
        bakery.OnFindClick(States.GuidOf("flour"), 2);
        _player.WatchHint();
        Assert.True(GamePlayer.Thing("windmill").Has<Select>());
        Assert.True(GamePlayer.IsPointedAt(Recipe(_player.WaitFor<ProductionWindow>(), "flour")));
    }

    [Fact]
    public void An_obstacle_that_shows_its_price_by_itself_is_pointed_at_and_not_paid_for()
    {
        _player.StartIn(Rested(5));
        LookFor("plank");
        _player.WatchHint();
        Assert.Equal("queue_of_chairs", GamePlayer.PointedThing().GetId());
        // Eight seconds would be time enough for a hint to act on its own. All 500 energy must
        // still be there.
        _player.Wait(8);
        Assert.Equal(500, Held("energy"));
    }

    [Fact]
    public void A_gift_on_the_ground_comes_before_the_building_that_makes_it()
    {
        // The kiln could make bricks too, so both sources are present and the hint has to choose.
        _player.StartIn(Rested(6) + States.BuildingStanding("kiln", 1) + States.Lying("brick", 2));
        HintsHelper.FindResource(States.GuidOf("brick"));
        _player.WatchHint();
        Assert.True(GamePlayer.PointedThing().Has<GiftResource>());
    }

    [Fact]
    public void From_another_island_the_arrows_lead_over_the_chart_to_what_only_home_has()
    {
        _player.StartIn(Rested(6));
        Game.ToIslandView("teaspoon");
        _player.Wait(3);
        // Sticks can be had on this island as well, so they are gathered here and the chart isn't
        // needed. The kitchen and the wheat below are only at home, and the arrow goes to the map
        // button.
        LookFor("sticks");
        Assert.NotEmpty(_player.ClearWhatIsOffered());
        Assert.True(Held("sticks") > 0);

        Game.Gui!.Hints.Add(new VazuZududuv.Hints.Building(States.GuidOf("kitchen")));
        _player.WatchHint();
        Assert.True(GamePlayer.IsPointedAt(GamePlayer.Hud.MapButton));

        LookFor("wheat");
        _player.WatchHint();
        Assert.True(GamePlayer.IsPointedAt(GamePlayer.Hud.MapButton));
        var chart = _player.OpenChart();
        // The hint goes on inside the chart, where exactly one button must be pointed at. Tapping
        // it sails home and opens the sowing menu there.
        _player.WatchHint();
        _player.Tap(chart.Object.GetAllInChildren<Button>().Single(GamePlayer.IsPointedAt));
        _player.WaitFor<GardenFieldGui>();
        Assert.Equal(WorldType.Home, Game.CurrentWorldType);
    }

    [Fact]
    public void What_belongs_to_the_active_story_island_leads_over_the_chart_to_that()
    {
        _player.StartIn(States.ReadyToSail + Rested(9) + States.BellRung(3) + States.Unlocked("saucer"));
        LookFor("chalk");
        _player.WatchHint();
        Assert.True(GamePlayer.IsPointedAt(GamePlayer.Hud.MapButton));
        var saucer = _player.OpenChart().GetSlot("saucer")!;
        _player.WatchHint();
        // Only the horizontal place is compared, with a tolerance of 0.1, as the arrow needn't lie
        // on the button itself.
        Assert.True(saucer.SelfButton.Object.Gui!.WorldRect.Center.X is var middle && Math.Abs(Assert.Single(Arrows).Object.Position.X - middle) < 0.1f);
    }

    [Fact]
    public void Energy_leads_to_what_gives_some_and_is_offered_for_sale_when_nothing_does()
    {
        _player.StartIn(Rested(9));
        var energy = States.GuidOf("energy");
        // The expected source is worked out before the search, by the same navigation that answers
        // for resources.
        var nearest = VazuZududuv.Hints.Resource.GetResourceHintNavigation(energy, allowObstacle: true).Entity;
        HintsHelper.FindResource(energy);
        _player.Wait(1);
        Assert.Equal(nearest, GamePlayer.PointedThing());
        Assert.Null(GamePlayer.Find<BuyManaDialog>());

        // What covers no cells isn't searched.
        var sources = new VazuZududuv.Hints.Resource(energy, allowObstacles: true, allowAllResources: true);
        // The list is made before any Size is removed, because the loop changes the entities it
        // goes through. With the sources out of the search, the offer to buy energy has to take
        // over.
        foreach (var (source, _) in Game.CurrentWorld.Group().Enumerate<Position>().ToList())
            if (sources.ObjectFilter(source) || sources.ObjectRareFilter(source))
                source.Remove<Size>();
        HintsHelper.FindResource(energy);
        _player.WaitFor<BuyManaDialog>();
    }

    [Fact]
    public void What_is_nowhere_to_be_had_is_said_to_be()
    {
        _player.StartIn(Rested(9));
        LookFor("compass");
        _player.Wait(0.5);
        Assert.Empty(Arrows);
        // With no arrow to show, the player must be told in words. The label is looked for after
        // half a second, while it is still on the stage.
        Assert.Contains(Stage.Root.GetAllInChildren<Label>(), label => label.Text == Strings.Get("resources/resource_not_found"));
    }

    [Fact]
    public void Compliments_lead_to_the_house_that_Tia_waits_for()
    {
        // Without the house the way leads to the build button. Once it stands at its first stage,
        // the same search points at the house itself.
        _player.StartIn(Rested(11));
        HintsHelper.FindResource(States.GuidOf("decoration_point"));
        _player.WatchHint();
        Assert.True(GamePlayer.IsPointedAt(GamePlayer.Hud.BuildButton));

        (States.BuildingStanding("tia_house", 1) + States.BuildingAtStage("tia_house", 1)).Apply();
        HintsHelper.FindResource(States.GuidOf("decoration_point"));
        _player.WatchHint();
        Assert.Equal("tia_house", GamePlayer.PointedThing().GetId());
    }

    [Fact]
    public void Asking_about_other_sources_does_not_make_the_game_forget_what_the_player_gathers_for()
    {
        _player.StartIn(Rested(1));
        LookFor("grass", count: 1, GamePlayer.Thing("house"));
        // Both calls only ask a question about another resource while the search for grass is
        // running. If either replaced what that search remembers, the arrow wouldn't get back to
        // the house.
        Assert.True(VazuZududuv.Hints.Resource.HasResourceOnMap(States.GuidOf("wood")));
        Assert.True(VazuZududuv.Hints.Resource.GetResourceHintNavigation(States.GuidOf("stones"), allowObstacle: true).IsExists);
        _player.ClearWhatIsOffered();
        Assert.Equal("house", GamePlayer.PointedThing().GetId());
    }

    [Fact]
    public void A_new_game_knows_nothing_of_what_was_gathered_in_the_old_one()
    {
        _player.StartIn(Rested(1));
        LookFor("grass", count: 5);
        _player.WatchHint();
        // The old game ends in the middle of a search for five pieces of grass. If that search
        // lived on, clearing a thistle in the new game would make it select the next obstacle and
        // open its bubble, which the last check rules out.
        Game.Reset(null);
        _player.WaitFor(static () => GamePlayer.Find<Loading>() != null);
        _player.WaitForIsland();
        _player.Clear(GamePlayer.Things("thistle").First(Game.FieldView!.IsReachable));
        _player.Wait(4);
        Assert.False(Game.CurrentWorld.Group<Select, ObstacleBubble>().HasEntities());
    }

    /// <summary>
    /// With one piece needed the hint turns back to the house after the first thistle; with five it
    /// goes on to the next obstacle. Both happen while the settings are open, and neither may close
    /// them.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void A_hint_that_comes_back_by_itself_closes_no_window(int count)
    {
        _player.StartIn(Rested(1));
        LookFor("grass", count, GamePlayer.Thing("house"));
        _player.WatchHint();
        // The last button in the bubble is the one that pays.
        _player.Tap(_player.WaitFor<ObstacleBubble>().Object.GetAllInChildren<Button>()[^1]);
        _player.Tap(GamePlayer.Hud.SettingsButton);
        var settings = _player.WaitFor<SettingsDialog>();
        _player.Wait(5);
        Assert.Equal((1, true), (Held("grass"), settings.IsOpen));
    }

    [Fact]
    public void A_hint_that_comes_back_by_itself_leaves_the_camera_alone_when_its_target_is_in_view()
    {
        _player.StartIn(Rested(1));
        LookFor("grass", count: 5, GamePlayer.Thing("house"));
        _player.WatchHint();
        var place = Game.Camera!.Object.Position;
        _player.Tap(_player.WaitFor<ObstacleBubble>().Object.GetAllInChildren<Button>()[^1]);
        _player.WaitFor(() => Held("grass") > 0, atMost: 20);
        // By now the next obstacle has been selected and shows its bubble, yet the camera must not
        // have moved, since that obstacle was already in view.
        _player.Wait(2);
        Assert.True(Game.CurrentWorld.Group<Select, ObstacleBubble>().HasEntities());
        Assert.Equal(place, Game.Camera.Object.Position);
    }

    /// <summary>
    /// With a second heap of pebbles both orders are needed for the four stones. With a thistle,
    /// the offered obstacle alone brings the two, and the thistle is ordered first, so that
    /// something not asked for is cleared on the way.
    /// </summary>
    [Theory]
    [InlineData("pebbles", 4)]
    [InlineData("thistle", 2)]
    public void The_magnifier_leads_back_to_who_asked_also_when_two_things_are_ordered_at_once(string other, int stones)
    {
        _player.StartIn(Rested(1));
        LookFor("stones", stones, GamePlayer.Thing("house"));
        _player.WatchHint();
        var offered = GamePlayer.OfferedObstacle();
        var second = GamePlayer.Things(other).Where(thing => thing != offered && Game.FieldView!.IsReachable(thing)).MinBy(HintNavigation.DistanceTo);
        List<Entity> orders = other == "thistle" ? [second, offered] : [offered, second];
        orders.ForEach(Order);
        _player.WaitFor(() => !orders.Exists(static thing => thing.Exists()));
        _player.WaitFor(static () => GamePlayer.PointedThing().GetId() == "house", atMost: 3);
        // Ten more seconds show that the search is really over: not a stone has been added, and
        // the house is still in view.
        _player.Wait(10);
        Assert.Equal(stones, Held("stones"));
        Assert.True(IsInView(GamePlayer.Thing("house")));
    }

    [Fact]
    public void A_boulder_that_was_ordered_before_the_magnifier_was_pressed_counts_too()
    {
        _player.StartIn(Rested(1));
        // The order is given while nobody is looking for stones yet. Its yield must still count
        // towards the two, and the arrow turn back without offering another obstacle.
        Order(GamePlayer.Things("pebbles").Where(Game.FieldView!.IsReachable).MinBy(HintNavigation.DistanceTo));
        LookFor("stones", 2, GamePlayer.Thing("house"));
        _player.WaitFor(static () => Held("stones") > 0);
        _player.WaitFor(static () => GamePlayer.PointedThing().GetId() == "house", atMost: 5);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_hand_that_aims_once_and_clicks_twice_misses_nothing(bool withMagnifier)
    {
        _player.StartIn(Rested(5));
        if (withMagnifier)
            LookFor("grass", count: 20, GamePlayer.Thing("house"));
        _player.Wait(1);
        for (var i = 0; i < 10; i++)
        {
            // The nearer to the window's edge, the more its bubble would like the view to move.
            var thistle = GamePlayer.Things("thistle").Where(static thing => Game.FieldView!.IsReachable(thing) && !thing.Has<ToRemove>() && GamePlayer.FindSpot(thing) != null).MaxBy(HintNavigation.DistanceTo);
            _player.Hand.MoveTo(GamePlayer.FindSpot(thistle)!.Value, frames: 24);
            // The hand doesn't aim again between the clicks. If the view moved after the first,
            // which opens the price, the second would miss and nothing would be paid.
            for (var click = 0; click < 2; click++)
            {
                _player.Hand.Press();
                _player.Hand.Release();
                _player.Wait(0.25);
            }
            // A thistle that was paid for is either marked for removal or already gone, depending
            // on how far the work has come.
            Assert.True(!thistle.Exists() || thistle.Has<ToRemove>(), $"The hand has missed thistle {i}.");
        }
    }

    [Fact]
    public void The_magnifier_leads_on_only_when_a_player_who_looks_round_rests()
    {
        _player.StartIn(Rested(8));
        LookFor("clay", count: 20, GamePlayer.Thing("house"));
        _player.WatchHint();
        Order(GamePlayer.OfferedObstacle());
        _player.LookAt(GamePlayer.Thing("slate"));
        _player.Wait(1);
        var view = Game.Camera!.Object.Position;
        // For eight times 60 frames the hand goes back and forth between 0.4 and 0.5 of the
        // screen's height. The clay arrives meanwhile, but the view may not leave the slate by
        // more than 0.1.
        for (var i = 0; i < 8; i++)
            _player.Hand.MoveTo(new Vector2(Screen.Width / 2f, Screen.Height * (0.4f + i % 2 * 0.1f)), frames: 60);
        Assert.True(Held("clay") > 0);
        Assert.Equal(0, Vector3.Distance(view, Game.Camera.Object.Position), 0.1f);

        // With the hand at rest, three seconds are enough for the hint to offer the next puddle
        // and take the view there.
        _player.Wait(3);
        Assert.Equal("puddle", GamePlayer.OfferedObstacle().GetId());
        Assert.True(Vector3.Distance(view, Game.Camera.Object.Position) > 1);
    }

    /// <summary>One tap for the bubble and one to pay, as quickly as a hand can.</summary>
    void Order(Entity obstacle)
    {
        _player.Tap(obstacle);
        _player.Wait(0.2);
        // The second tap depends on the first having left the obstacle selected. One that is
        // already offered has its bubble open, so a single tap can be enough there.
        if (obstacle.Has<Select>())
            _player.Tap(obstacle);
    }

    /// <summary>
    /// Only the thing's own position is tested against the whole screen, not its full picture. A
    /// thing without a view counts as not in view.
    /// </summary>
    static bool IsInView(Entity thing) => thing.Match(out PrefabView view) && Game.Camera!.Shows(view.Object.Position.XY(), new Rect(0, 0, 1, 1));

    [Fact]
    public void An_obstacle_that_can_be_seen_is_offered_before_a_hidden_one_under_the_camera()
    {
        _player.StartIn(States.PlayedTo(12));
        var field = Game.FieldView!;
        // Locked and unreachable obstacles are left out, so that being hidden is the only reason
        // to pass over those in the list.
        var hidden = Game.CurrentWorld.Group<Obstacle>().Enumerate<Position>().ToList().Select(static found => found.Entity)
            .Where(obstacle => field.IsReachable(obstacle) && field.IsHidden(obstacle) && !CanRemoveObstacleBubble.IsLocked(obstacle)).ToList();
        // Puts the first hidden obstacle in the middle of the view, where it would win by distance
        // alone. If there were none, taking the first would fail the test rather than let it pass.
        Game.Camera!.MoveTo(hidden[0], 0, null);
        Assert.DoesNotContain(HintsHelper.GetClosestFieldObject<Obstacle>(static _ => true, reachable: true, Guid.Empty).Entity, hidden);
    }

    [Fact]
    public void Every_building_of_a_kind_that_needs_work_gets_an_arrow_until_a_window_opens()
    {
        _player.StartIn(Rested(1));
        // Both garden beds are below level 2, so both get an arrow. Tapping one opens a window,
        // and then neither arrow may remain.
        Game.Gui!.Hints.Add(new VazuZududuv.Hints.Building(States.GuidOf("garden_field"), level: 2));
        _player.WatchHint();
        Assert.Equal(2, Arrows.Count);
        _player.Tap(GamePlayer.PointedThing());
        _player.Wait(0.5);
        Assert.Empty(Arrows);
    }

    [Fact]
    public void An_object_is_found_by_tag_or_kind_and_an_empty_tag_finds_nothing()
    {
        _player.StartIn(States.NewPlayer);
        // This bed carries no tag, so it can be found only by its kind, together with the
        // condition that picks it from the two.
        var second = GamePlayer.Things("garden_field").Single(static bed => !bed.Has<ObjectTag>());
        (Hint Hint, Entity Target)[] cases =
        [
            (new FieldObjectHint("altar", null), GamePlayer.Thing("altar")),
            (new FieldObjectHint(States.GuidOf("garden_field"), bed => bed == second), second),
            (new FieldObjectHint("altar", static _ => false), default),
            (new FieldObjectHint("", null), default),
        ];
        foreach (var (hint, target) in cases)
        {
            Game.Gui!.Hints.Add(hint);
            _player.WatchHint();
            Assert.Equal(target, GamePlayer.PointedThing());
            // Each hint must end by itself within two seconds, so that the next case starts with
            // no older hint still active.
            _player.Wait(2);
            Assert.False(hint.IsActive);
        }
    }

    [Fact]
    public void Every_goal_of_the_story_shows_something_even_while_nothing_is_built()
    {
        // The level is high and the story told, but no buildings are put up, so goals about
        // buildings have to show their hints without one.
        _player.StartIn(Rested(40) + States.WithAnimalsOfLevel(40) + States.StoryTold);
        List<string> silent = [];
        foreach (var quest in Game.Quests.Definitions.Where(static quest => quest.WorldName == Game.HomeIslandName))
            foreach (var goal in quest.Goals)
            {
                // The stage is cleared again and again until nothing is shown, or something left
                // from the last goal could be taken for this one's hint.
                _player.WaitFor(static () =>
                {
                    // Some of the last goal's windows open late.
                    HintsHelper.ClearStage();
                    return !IsSomethingShown;
                }, atMost: 15);
                goal.ShowHints();
                // Goals that show nothing within three seconds are collected instead of failing at
                // once, so that one run names them all.
                if (!_player.Happens(static () => IsSomethingShown, atMost: 3))
                    silent.Add($"{quest.ID}: {goal.GetType().Name}");
            }
        Assert.Empty(silent);
    }

    /// <summary>
    /// A hint may take several forms: an arrow, a waypoint, a message or an open window. Any of
    /// them counts, and the test above also uses this to know when the stage is empty.
    /// </summary>
    static bool IsSomethingShown =>
        Arrows.Count > 0 || GamePlayer.Find<Waypoint>() != null || GamePlayer.Find<PopupMessage>() != null || Game.Gui!.WindowManager.HasOpen();
}
