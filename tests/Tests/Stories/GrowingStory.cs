/*
 * Plays the game through a simulated player to check what regrows on the island, what ripens, and
 * the flyers, prices and shop marks shown for it. A test puts the game into a prepared state with
 * StartIn, often changes entities or balance directly, lets time pass with Wait, Frame or
 * ComeBackAfter, and then reads components, texts and holdings back. The waits belong to the
 * checks, because bubbles, flyers and growth appear only as the game runs. After a ComeBackAfter,
 * things are looked up anew by name or cell before they are examined.
 */
using System.Numerics;

namespace Tests;

/// <summary>What the island brings forth by itself, and the flyers over what is ready.</summary>
public sealed class GrowingStory : PlayerTest
{
    /// <summary>
    /// Copies the flyers into a list of its own, so a test can still look at them after the thing
    /// has been destroyed. A thing without any gives an empty list, which lets callers count
    /// without asking first.
    /// </summary>
    static List<FlyResourceView> FlyersOf(Entity thing) => thing.Match(out Multi<FlyResourceView> flyers) ? [.. flyers] : [];

    /// <summary>
    /// The five visits are traced by the expected counts: 1 hour brings nothing, 3.5 more bring
    /// seven, 0.1 more changes nothing, 9 more bring only five because the limit is twelve, and the
    /// last 5 bring none.
    /// </summary>
    [Fact]
    public void Driftwood_comes_back_a_round_for_each_visit_up_to_its_limit_and_stays()
    {
        _player.StartIn(States.AtLevel(2));
        // The island starts with driftwood of its own, which would blur the counts, so they begin
        // from zero.
        foreach (var wood in GamePlayer.Things("driftwood"))
            Game.FieldView!.DestroyEntity(wood, immediately: false);
        // The destruction isn't immediate, so it gets a second to finish before the reachable
        // cells are worked out again.
        _player.Wait(1);
        Game.FieldView!.UpdateReachable(true);

        var counts = new List<int>();
        foreach (var hours in new[] { 1, 3.5, 0.1, 9, 5 })
        {
            _player.ComeBackAfter(TimeSpan.FromHours(hours));
            _player.Wait(0.5);
            counts.Add(Game.FieldView!.GetObjectCount(ZoneType.Zone1, new ID("driftwood")));
        }
        Assert.Equal([0, 7, 7, 12, 12], counts);
        // One generator entity for each configured one: the visits have neither lost nor doubled
        // any.
        Assert.Equal(Game.BalanceManager.GenerateObjectBalance.Settings.Count, Game.HomeWorld.Group<GenerateBalance>().GetCount());

        // What has grown must also work as an obstacle, so a tap on it brings up its price.
        var grown = GamePlayer.Things("driftwood").First(Game.FieldView!.IsReachable);
        _player.Tap(grown);
        Assert.True(grown.Has<ObstacleBubble>());
    }

    /// <summary>
    /// Where things grow may differ from round to round, so thirty rounds give a blocking place
    /// many chances to turn up. Each round compares the cells in reach on the emptied island with
    /// those in reach after growth.
    /// </summary>
    [Fact]
    public void What_grows_back_shuts_no_way()
    {
        _player.StartIn(States.AtLevel(20));
        var field = Game.FieldView!;
        for (var round = 0; round < 30; round++)
        {
            // The list is made first, since destroying obstacles changes the group that is being
            // walked through.
            foreach (var (obstacle, _) in Game.HomeWorld.Group<Obstacle>().Enumerate<Position>().ToList())
                field.DestroyEntity(obstacle, immediately: false);
            _player.Wait(0.5);
            var open = CellsInReach();
            // With their timers gone the generators act within the next tenth of a second, and no
            // hours need to pass.
            Game.HomeWorld.Group<GenerateBalance, Timer>().ForeachDeprecated(static generator => generator.Remove<Timer>());
            _player.Wait(0.1);
            // A cell may drop out of reach only by having an obstacle on it. If something grows on
            // (10, 12) and the empty cell (10, 13) can't be reached any more, the check fails and
            // names (10, 13).
            Assert.All(open.Except(CellsInReach()), cell => Assert.True(field.GetEntity(cell).Has<Obstacle>(), $"{cell} is cut off."));
        }
        // Without this the rounds would also pass if nothing had grown at all.
        Assert.NotEmpty(GamePlayer.Things("clay_bank"));

        // Looks at a square of 48 by 48 cells, 0 to 47 each way. The full update comes first, or
        // the answer would still describe the field before the last change.
        List<Cell> CellsInReach()
        {
            field.UpdateReachable(fullUpdate: true);
            return [.. from x in Enumerable.Range(0, 48) from y in Enumerable.Range(0, 48) where field.IsReachable(new Cell(x, y)) select new Cell(x, y)];
        }
    }

    /// <summary>In this game nearly all driftwood has grown behind buildings, where nobody could click it and no more came.</summary>
    [Fact]
    public void What_grows_is_seen_past_the_buildings()
    {
        _player.StartIn(States.PlayedTo(30));
        _player.Wait(1);
        // The first round examines the game as it was played so far, the second what has grown
        // after all driftwood was cleared and a drop of experience was put on this cell.
        var behindBuildings = new Cell(16, 25);
        for (var round = 0; round < 2; round++)
        {
            var driftwood = GamePlayer.Things("driftwood");
            Assert.Equal(12, driftwood.Count);
            // Search tries points within the thing's bounds until a touch there would hit that
            // thing. Null means that other things cover it wherever it was tried.
            Assert.All(driftwood.Concat(GamePlayer.Things("drop_experience")), thing =>
                Assert.NotNull(GamePlayer.Search(GamePlayer.BoundsOf(thing), point => Game.FieldView!.GetTouched(point) == thing)));
            driftwood.ForEach(wood => Game.FieldView!.DestroyEntity(wood, immediately: false));
            States.Lying("experience", 1).Apply();
            GamePlayer.Thing("drop_experience").Set(new Position(behindBuildings));
            _player.Wait(0.5);
            // One visit brings one round of growth, seven pieces in the driftwood test above, so
            // it takes two to be back at the limit of twelve that the next round expects.
            for (var visit = 0; visit < 2; visit++)
                _player.ComeBackAfter(TimeSpan.FromHours(5));
            _player.Wait(1);
        }
    }

    /// <summary>
    /// Mends all landmarks of the island, pushes a bramble behind one of them, then leaves and
    /// comes back. The bramble must have left that cell without landing on another.
    /// </summary>
    [Fact]
    public void What_a_mended_landmark_hides_is_seen_at_the_next_visit()
    {
        _player.StartIn(States.AtLevel(20));
        GoTo("ladle");
        var field = Game.FieldView!;
        foreach (var (cloud, _) in Game.CurrentWorld.Group<Fog>().Enumerate<Position>().ToList())
            field.RemoveFog(cloud);
        // The number of levels is used as the level itself, which puts each ruin at its last
        // stage.
        foreach (var (ruin, design) in Game.CurrentWorld.Group<Position>().Enumerate<RestorableObjectBalance>().ToList())
            ruin.Set(new Level(design.LevelsCount));
        var brambles = GamePlayer.Things("bramble");
        // Only the brambles stay, which leaves free cells around for the one that has to move.
        foreach (var (obstacle, _) in Game.CurrentWorld.Group<Obstacle>().Enumerate<Position>().ToList())
            if (!brambles.Contains(obstacle))
                field.DestroyEntity(obstacle, immediately: true);
        GamePlayer.Thing("ladle_bell").Match(out Position bell);
        // One cell further along both axes lies behind: for a bell at (10, 10) that is (11, 11).
        // The pine in the next test stands in front of its house by going one cell the other way.
        var behind = new Cell(bell.x + 1, bell.y + 1);
        // The bramble leaves the field before its Position changes and joins it afterwards, so
        // that the field's cells and the Position keep telling the same.
        field.RemoveFromField(brambles[0]);
        brambles[0].Set(new Position(behind));
        field.AddEntity(brambles[0]);

        GoTo(null);
        GoTo("ladle");
        // The field is asked for again here, because the variable was filled before the views
        // changed.
        Assert.True(Game.FieldView!.GetEntity(behind).IsNull);
        // As many different places as brambles means that no two share a cell. One that had lost
        // its Position would count as the default place.
        Assert.Equal(brambles.Count, GamePlayer.Things("bramble").Select(bramble => bramble.Match(out Position place) ? place.Value : default).Distinct().Count());

        // Null stands for home. The three seconds let the new view finish coming up before
        // anything is looked for in it.
        void GoTo(string? island)
        {
            if (island == null)
                Game.ToHomeView();
            else
                Game.ToIslandView(island);
            _player.Wait(3);
        }
    }

    [Fact]
    public void A_tap_on_the_tip_of_what_grows_before_a_building_is_not_the_buildings()
    {
        _player.StartIn(States.AtLevel(4) + States.BuildingAtLevel("house", 1));
        var house = GamePlayer.Thing("house");
        house.Match(out Position place);
        var pine = States.PutBesideTheHouse("pine");
        Game.FieldView!.RemoveFromField(pine);
        pine.Set(new Position(new Cell(place.x - 1, place.y - 1)));
        Game.FieldView.AddEntity(pine);
        Game.FieldView.UpdateReachable(fullUpdate: true);
        _player.LookAt(house);
        _player.Wait(1);

        // Upwards on the screen is found by turning two world points into pixels and taking the
        // difference. From a spot on the pine the loop then climbs one pixel at a time and stops
        // at the last one that still belongs to the pine.
        var (tip, up) = (GamePlayer.FindSpot(pine)!.Value, GamePlayer.ToPixel(Vector2.UnitY) - GamePlayer.ToPixel(Vector2.Zero));
        while (GamePlayer.ThingAt(tip + Vector2.Normalize(up)) == pine)
            tip += Vector2.Normalize(up);
        _player.Hand.MoveTo(tip);
        _player.Hand.Press();
        _player.Wait(0.08);
        // While the hand is down, the same pixel already counts as the house. The release must
        // nevertheless go to the pine, which was there when the press began.
        Assert.Equal("house", GamePlayer.ThingAt(tip).GetId());
        _player.Hand.Release();
        _player.Wait(0.2);
        Assert.True(pine.Has<ObstacleBubble>());
    }

    [Fact]
    public void A_bush_is_picked_rests_and_bears_again()
    {
        _player.StartIn(States.Owning("energy", 10));
        Assert.Null(GamePlayer.Find<FlyResourceView>());
        States.AtLevel(3).Apply();
        var bush = States.PutBesideTheHouse("berry_bush");
        // The cell is remembered rather than the entity, and Bush() asks the field what stands
        // there now, before and after picking and after each visit.
        bush.Match(out Position place);
        _player.Wait(1);
        _player.LookAt(bush);
        Assert.Equal("3", GamePlayer.TextsOf(Assert.Single(FlyersOf(bush))));
        _player.Tap(FlyersOf(bush)[0]);
        _player.Wait(1);
        Assert.Equal(2, Held("berry"));
        // Once picked, the bush shows how long it rests and no longer a price. That bubble goes by
        // itself within the three seconds that follow.
        Assert.True(Bush().Has<WaitBubble>() && !Bush().Has<ObstacleBubble>());
        _player.Wait(3);
        Assert.Null(GamePlayer.Find<WaitBubble>());

        // The rest ends somewhere between the two visits: after 7 hours there is still no flyer,
        // after about 8.1 in all there is one again.
        _player.ComeBackAfter(TimeSpan.FromHours(7));
        _player.Wait(0.5);
        Assert.Empty(FlyersOf(Bush()));
        _player.ComeBackAfter(TimeSpan.FromHours(1.1));
        _player.Wait(0.5);
        Assert.Equal("berry_bush", Bush().GetId());
        Assert.Single(FlyersOf(Bush()));
        Assert.Empty(_player.Errors);

        Entity Bush() => Game.FieldView!.GetEntity(place.Value);
    }

    [Theory]
    [InlineData(3, 1)]
    [InlineData(0, 0)]
    public void A_source_of_energy_gives_while_it_has_turns_left(int turns, int flyers)
    {
        _player.StartToIsland();
        var spring = States.PutBesideTheHouse("simmer", 2);
        // The timer of one second is still running at the first check, half a second later, and
        // has run out at the second. So the count of turns, changed in between from 14, alone
        // decides whether energy is offered.
        spring.Set(new Timer(1));
        _player.Wait(0.5);
        Assert.True(spring.Match(out VazuZududuv.Index left) && left == 14);
        Assert.Empty(FlyersOf(spring));
        spring.Set(new VazuZududuv.Index(turns));
        _player.Wait(1);
        Assert.Equal(flyers, FlyersOf(spring).Count(flyer => flyer.Session.Revenue is { Name: "energy", Count: 10 }));
    }

    /// <summary>
    /// Flyers stand 0.7 apart, and the finished ones are centred. Two of them sit at -0.35 and
    /// 0.35, with the unfinished one a step further at 1.05; once all three are done they move to
    /// -0.7, 0 and 0.7.
    /// </summary>
    [Fact]
    public void Finished_dishes_hang_centred_over_the_kitchen_and_go_with_it()
    {
        _player.StartIn(States.AtLevel(8) + States.DishesWaiting);
        _player.Wait(0.5);
        var kitchen = GamePlayer.Thing("kitchen");
        Assert.Equal([(true, -0.35), (true, 0.35), (false, 1.05)], Row());
        Assert.True(kitchen.Match(out BuildingLevelView view) && view.IsWorkAnimationPlay);

        _player.ComeBackAfter(TimeSpan.FromHours(1));
        _player.Wait(0.5);
        // Row() reads this variable each time it is called, so giving it the kitchen found after
        // the visit is enough to make Row() look at that one.
        kitchen = GamePlayer.Thing("kitchen");
        Assert.Equal([(true, -0.7), (true, 0), (true, 0.7)], Row());
        Assert.True(kitchen.Match(out view) && !view.IsWorkAnimationPlay);

        // The flyers are noted before the kitchen goes, for afterwards there is nothing left to
        // ask for them.
        var flyers = FlyersOf(kitchen);
        Game.FieldView!.DestroyEntity(kitchen, immediately: false);
        _player.Wait(1);
        Assert.DoesNotContain(flyers, flyer => flyer.Object.Active);

        List<(bool, double)> Row() => [.. FlyersOf(kitchen).Select(flyer => (flyer.Session.IsDone, Math.Round(flyer.Object.Get<CanvasTarget>()!.Offset.X, 2)))];
    }

    [Fact]
    public void The_table_shows_the_dishes_that_the_player_has_as_far_as_it_has_room()
    {
        _player.StartIn(States.BuildingAtLevel("altar", 1));
        GamePlayer.Thing("altar").Match(out PrefabView table);
        // The table has room for four pictures. Going from a million to none also checks that
        // pictures are taken away again, and a single frame must be enough for either.
        foreach (var (owned, shown) in new[] { (2, 2), (1_000_000, 4), (0, 0) })
        {
            States.Owning("porridge", owned).Apply();
            _player.Frame();
            Assert.Equal(shown, table.Object.GetAllInChildren<SpriteRenderer>().Count(picture => picture.Sprite?.Name == "icons/porridge"));
        }
    }

    [Fact]
    public void A_flyer_shows_an_old_price_only_while_its_own_is_lowered()
    {
        _player.StartIn(States.AtLevel(3));
        var bush = States.PutBesideTheHouse("berry_bush");
        _player.Wait(0.1);
        var flyer = Assert.Single(FlyersOf(bush));
        bush.Match(out ObstacleBalance balance);
        var price = balance.NeedResources!["energy"];
        // The price is 3 energy. Lowered by one it reads 2 with the old 3 beside it; with no
        // modifier the 3 stands alone. Init is called again with the same session to have the
        // texts written anew.
        foreach (var (modifier, texts) in new (Func<int, int>?, string)[] { (count => count - 1, "2 | 3"), (null, "3") })
        {
            price.Modifier = modifier;
            flyer.Init(bush, flyer.Session);
            Assert.Equal(texts, GamePlayer.TextsOf(flyer));
        }
    }

    [Fact]
    public void The_shop_marks_a_building_until_the_player_has_all_that_the_level_allows()
    {
        _player.StartIn(States.AtLevel(3));
        // The mark sits on the building's settings entity, not on a building that stands on the
        // island, so these two are what has to be watched.
        Game.Settings.TryGet("kitchen", out Entity kitchen);
        Game.Settings.TryGet("smithy", out Entity smithy);
        _player.Wait(6);
        Assert.True(kitchen.Has<NewShopBuilding>() && !smithy.Has<NewShopBuilding>());
        States.PutBesideTheHouse("kitchen");
        _player.Wait(6);
        Assert.False(kitchen.Has<NewShopBuilding>());
    }

    [Fact]
    public void A_visit_leaves_the_marks_in_the_players_own_shop_alone()
    {
        _player.StartIn(States.AtLevel(3));
        Game.Settings.TryGet("kitchen", out Entity kitchen);
        Game.CurrentWorldType = WorldType.Guest;
        // Six seconds were enough for the kitchen's mark in the test above, so eleven without one
        // show that a visit holds it back. No frame runs between the return to Home and the check,
        // or the mark could still appear.
        _player.Wait(11);
        Game.CurrentWorldType = WorldType.Home;
        Assert.False(kitchen.Has<NewShopBuilding>());
    }

    /// <summary>
    /// The bush ripens in ten seconds. With three pictures it shows number 1 after four seconds and
    /// number 2 after six; with a single one it stays at 0.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(3, 1, 2)]
    public void What_grows_goes_through_its_pictures_and_a_single_one_stays(int pictures, int early, int late)
    {
        _player.StartIn(States.AtLevel(3));
        var bush = States.PutBesideTheHouse("berry_bush");
        GamePlayer.Thing("garden_field").Match(out BuildingPrefabLazyLoad look);
        var stages = look.Settings!.SessionPrefabs[0];
        stages.SessionPrefabs = stages.SessionPrefabs[..pictures];
        bush.Match(out ObstacleBalance balance);
        // The bush is made to yield the very resource that the borrowed pictures belong to.
        var crop = ResourcesSettings.CreateResourceMeta(stages.Resource!.Guid, 1);
        balance.GetDescription()!.RevenueResources = new ItemsSet { [crop.Name] = crop };
        bush.Set(new Timer(10));
        _player.Frame();
        bush.Set(look);
        bush.Set(new ChangeView());

        _player.Wait(4);
        Assert.Equal(early, Stage());
        _player.Wait(2);
        Assert.Equal(late, Stage());
        Assert.Empty(_player.Errors);

        // -1 tells a bush without any picture state from one that is at its first picture.
        int Stage() => bush.Match(out ChangeView picture) ? picture.Stage : -1;
    }

    [Fact]
    public void A_yield_that_finds_no_room_says_so_and_costs_nothing()
    {
        _player.StartIn(States.AtLevel(3) + States.FullStorage + States.Owning("energy", 10));
        var bush = States.PutBesideTheHouse("berry_bush");
        EntityMultiExtention.Add(bush, new GenerateSession(States.GuidOf("wood"), 2));
        _player.Wait(0.5);
        _player.Tap(bush);

        Assert.Equal(Strings.Get("common/nospaceinstorage"), GamePlayer.TextsOf(_player.WaitFor<PopupMessage>()));
        // All ten energy are still there and the flyer still hangs over the bush, so the yield can
        // be taken later.
        Assert.Equal((10, 1), (Held("energy"), FlyersOf(bush).Count));
    }

    [Fact]
    public void Berries_that_cost_crystals_come_with_the_players_yes()
    {
        _player.StartIn(States.AtLevel(3) + States.Owning("hard", 10) + States.AskingBeforeCrystals);
        var bush = States.PutBesideTheHouse("berry_bush");
        BombBehaviour.SetPrice(bush, ResourcesSettings.CreateResourceMeta(States.GuidOf("hard"), 4));
        _player.Wait(0.5);
        _player.Tap(bush);
        var question = _player.WaitFor<ConfirmHardDialog>();
        _player.Wait(0.5);
        // Nothing changes hands while the question is open. After the yes, 4 of 10 crystals are
        // gone and two berries have come.
        Assert.Equal((10, 0), CrystalsAndBerries());

        _player.Answer(question, "yesButton");
        _player.Wait(0.5);
        Assert.Equal((6, 2), CrystalsAndBerries());

        static (int, int) CrystalsAndBerries() => (Held("hard"), Held("berry"));
    }

    [Fact]
    public void Bubbles_and_their_countdowns_allocate_only_when_a_text_changes()
    {
        _player.StartIn(States.AtLevel(8) + States.BuildingAtLevel("altar", 1) + States.Owning("porridge", 3) + States.DishesWaiting + States.BuildingAtWork("house", 1, 30000) + States.BesideTheHouse("simmer")
            + States.BesideTheHouse("berry_bush") + States.CropGrowing("turnip", 3000));
        // Heroes decide on a new way now and then.
        Game.HomeWorld.Group<HeroView>().ForeachDeprecated(static hero => hero.Destroy());
        // Twelve seconds let everything appear and settle, so that the cost of first showing it
        // isn't measured.
        _player.Wait(12);
        var (labels, quiet) = (Stage.Root.GetAllInChildren<Label>(), new List<long>());
        for (var frame = 0; frame < 400; frame++)
        {
            // The texts are copied before the first reading and compared after the second, so what
            // the test itself allocates stays out of the figure.
            var texts = labels.ConvertAll(label => label.Text);
            var before = GC.GetAllocatedBytesForCurrentThread();
            _player.Frame();
            var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            if (texts.SequenceEqual(labels.Select(label => label.Text)))
                quiet.Add(bytes);
        }
        // Of 400 frames at least 5 must have changed a text, which proves that the countdowns run,
        // and at most 40, which leaves enough quiet ones. Among those a single allocated byte
        // fails the test.
        Assert.InRange(quiet.Count, 360, 395);
        Assert.Equal(0, quiet.Sum());
    }
}
