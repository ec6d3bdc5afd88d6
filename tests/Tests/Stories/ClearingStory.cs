/*
 * Plays the clearing of obstacles, from the tap to the saved reward. Selecting an obstacle hangs
 * an ObstacleBubble with its price on it, and a second tap or the bubble's button marks it
 * ToRemove. A hero walks there, the price is paid on arrival, and Removing stays on it until the
 * entity disappears, leaving a reward and a RemovedObstacle record. Bombs skip the hero and clear
 * the entities in their radius after a delay. Tests that kill the game check that payment, reward
 * and record survive together or not at all.
 */
using System.Numerics;

namespace Tests;

/// <summary>Two taps on a thistle, and a hero comes and pulls it.</summary>
public sealed class ClearingStory : PlayerTest
{
    /// <summary>
    /// A hero counts as busy from the moment he sets out, before IsWorking turns true. Null means
    /// that nobody has a task.
    /// </summary>
    static HeroView? Worker => Game.FieldView!.HeroesActions.Heroes.FirstOrDefault(hero => hero.IsBusy());
    /// <summary>
    /// One record stays behind for each cleared obstacle and is saved with the world, so a doubled
    /// or lost clearing shows here.
    /// </summary>
    static int Records => Game.CurrentWorld.Group<RemovedObstacle>().GetCount();

    [Fact]
    public void A_bubble_that_nobody_asked_for_is_only_a_price_tag_and_stays_behind_what_was_opened()
    {
        _player.StartIn(States.AtLevel(3) + States.Owning("energy", 3));
        var signpost = GamePlayer.Thing("fallen_signpost");
        _player.Tap(signpost);
        _player.WaitFor(signpost.Has<ObstacleBubble>, atMost: 1);
        signpost.Match(out ObstacleBubble tag);
        // Three energy do not cover the price of 4, yet the bubble opens with name and price.
        Assert.Equal($"{Strings.Name(signpost)} | 4", GamePlayer.TextsOf(tag));

        States.Owning("energy", 10).Apply();
        var thistle = Reachable("thistle")[0];
        _player.Tap(thistle);
        _player.Wait(0.5);
        // Opening the thistle takes the name from the signpost's bubble and leaves the bare price.
        // The signpost is no longer tinted either.
        Assert.Equal("4", GamePlayer.TextsOf(tag));
        Assert.True(signpost.Match(out PrefabView view));
        Assert.Equal(Color.White, view.Object.GetInChildren<SpriteRenderer>()!.Color);

        // These levels bring new building sites, and their bubbles.
        States.AtLevel(14).Apply();
        _player.Frame();
        Assert.True(thistle.Match(out ObstacleBubble opened));
        // The two containers are separate layers of the HUD, so what was opened lies over a mere
        // tag, also after new bubbles have been added.
        Assert.True(tag.Object.IsBelow(GamePlayer.Hud.Container) && opened.Object.IsBelow(GamePlayer.Hud.ContainerTop));
    }

    /// <summary>From the middle of the window, in halves of it.</summary>
    Entity SeeThistleAt(float x, float y, State? state = null)
    {
        _player.StartIn(state ?? States.NewPlayer);
        var thistle = Reachable("thistle")[0];
        thistle.Match(out PrefabView view);
        // The vector from the middle of the view to its upper right corner, in world units.
        // Multiplied by x and y it shifts the camera away from the thistle, which then appears on
        // the opposite side: x = 0.99 puts it close to the left edge.
        var (camera, half) = (Game.Camera!, Game.Camera!.ScreenToWorldPoint(new Vector2(Screen.Width, Screen.Height)) - Game.Camera.Object.Position.XY());
        camera.MoveTo(view.Object.Position + new Vector3(half * new Vector2(x, y), 0), 0, null);
        _player.Frame();
        return thistle;
    }

    [Fact]
    public void A_second_click_on_an_obstacle_at_the_edge_hits_it_also_after_a_moment()
    {
        var thistle = SeeThistleAt(0, -0.93f);
        // The spot is found once and tapped twice. If the view moved in the second between, the
        // second tap would miss.
        var spot = GamePlayer.FindSpot(thistle)!.Value;
        _player.Tap(spot);
        _player.Wait(1);
        _player.Tap(spot);
        _player.Frame();
        Assert.True(thistle.Has<ToRemove>());
    }

    /// <summary>Or the view would have to leave for it, and the next click would miss.</summary>
    [Theory]
    [InlineData(0, -0.7f, false)]
    [InlineData(0, -0.95f, false)]
    [InlineData(0.99f, 0, false)]
    [InlineData(-0.99f, 0, false)]
    [InlineData(-0.99f, 0, true)]
    [InlineData(0.76f, 0.94f, true)]
    public void The_price_of_an_obstacle_at_the_very_edge_hangs_where_it_can_be_pressed(float x, float y, bool isHudFull)
    {
        var thistle = SeeThistleAt(x, y, isHudFull ? States.FullHud : null);
        var view = Game.Camera!.Object.Position;
        // Selects without a tap, so that only the place of the bubble is tested and not whether
        // the thistle can be hit so close to the edge.
        SelectSystem.SelectEntity(thistle);
        _player.Wait(2);
        // The bubble has to fit itself into the view. The camera may not move for it at all.
        Assert.Equal(view, Game.Camera.Object.Position);
        Assert.True(thistle.Match(out ObstacleBubble bubble));
        _player.Tap(bubble.Object.GetAllInChildren<Button>()[^1]);
        _player.Frame();
        Assert.True(thistle.Has<ToRemove>());
    }

    [Theory]
    [InlineData(0.01f)]
    [InlineData(0.99f)]
    public void Below_the_last_quest_and_the_last_event_a_price_may_hang_at_the_very_edge(float side)
    {
        _player.StartIn(States.FullHud + States.QuestsStarted("mud_with_prospects", "overdue"));
        _player.Listen();
        _player.Wait(4);
        var thistle = Reachable("thistle")[0];
        SelectSystem.SelectEntity(thistle);
        _player.WaitFor(thistle.Has<ObstacleBubble>, 1);
        _player.Wait(0.5);
        // At this height the buttons and quests at the side hold the bubble 80 to 200 pixels off
        // the edge.
        var gap = GapAt(0.7f);
        Assert.InRange(gap, 80, 200);

        // It slides there, and never jumps.
        for (var height = 0.69f; height > 0.25f; height -= 0.01f)
        {
            var next = GapAt(height);
            // With each step of 0.01 the gap may shrink by up to 80 pixels and may grow by no more
            // than 1, which allows for rounding. At the end it must be 0, give or take a pixel.
            Assert.InRange(gap - next, -1, 80);
            gap = next;
        }
        Assert.InRange(gap, -1, 1);

        float GapAt(float height)
        {
            _player.ShowAt(side, height, thistle);
            _player.Wait(0.1);
            Assert.True(thistle.Match(out ObstacleBubble price));
            var (left, right) = (Camera.Main!.WorldToScreen(price.Paper.WorldRect.Min).X, Camera.Main.WorldToScreen(price.Paper.WorldRect.Max).X);
            // The distance to the nearer edge in pixels. On the right a bubble that ends 100
            // pixels before the screen does gives 100.
            return side < 0.5f ? left : Screen.Width - right;
        }
    }

    [Fact]
    public void The_price_of_an_obstacle_that_he_leaves_behind_goes_with_it()
    {
        _player.StartIn(States.AmongWeeds("spoon_rest"));
        var basket = GamePlayer.Thing("spoon_rest");
        SelectSystem.SelectEntity(basket);
        _player.Wait(0.5);
        _player.ShowAt(-0.35f, 0.5f, basket);
        Assert.True(basket.Match(out ObstacleBubble bubble));
        // Even the right end of the bubble lies left of the screen, so it has gone with its basket
        // and is not held at the edge.
        Assert.True(Camera.Main!.WorldToScreen(bubble.Paper.WorldRect.Max).X < 0);
    }

    [Theory]
    [InlineData("thistle", "pull", 1, "grass", 1)]
    [InlineData("driftwood", "chop", 2, "wood", 2)]
    [InlineData("pebbles", "break", 2, "stones", 2)]
    public void An_obstacle_is_paid_on_arrival_worked_on_and_turned_into_its_reward(string id, string clip, int cost, string reward, int count)
    {
        // The reward starts at 0, so what is held at the end equals the count in the test data.
        _player.StartIn(States.Owning("energy", 10) + States.Owning(reward, 0));
        var obstacle = Reachable(id)[0];
        var cell = CellOf(obstacle);

        _player.Tap(obstacle);
        var bubble = _player.WaitFor<ObstacleBubble>();
        Assert.Equal($"{Strings.Name(obstacle)} | {cost}", GamePlayer.TextsOf(bubble));
        _player.Wait(0.3);
        _player.Tap(bubble.Object.GetAllInChildren<Button>()[^1]);
        _player.WaitFor(() => Worker != null, atMost: 0.1);
        var hero = Worker!;
        // Setting out costs nothing yet. The energy is still 10 although a hero is on his way.
        Assert.Equal(10, Energy);

        _player.WaitFor(hero.IsWorking, atMost: 2.5);
        var place = Game.FieldView!.WorldToFieldPosition(hero.Object.Position.XY());
        // The distances along both axes add up to 1, so he stands on a neighbouring cell, not
        // diagonally and not on the obstacle.
        Assert.Equal(1, Math.Abs(place.X - cell.X) + Math.Abs(place.Y - cell.Y));
        Assert.Contains(clip, hero.Object.GetInChildren<SpriteAnimator>()!.Renderer.Sprite!.Name);
        // Work has begun, so the price is gone and the reward is still to come: for a thistle 9
        // energy and no grass.
        Assert.Equal((10 - cost, 0), (Energy, Held(reward)));

        _player.WaitFor(() => !obstacle.Exists(), atMost: 1.1);
        // Reward, record and free cell come together with the end of the obstacle.
        Assert.Equal((10 - cost, count, 1), (Energy, Held(reward), Records));
        Assert.True(Game.FieldView.GetEntity(cell).IsNull);
        _player.Wait(5);
        // The counter on screen runs behind the amount held, so it is read only after five
        // seconds.
        Assert.Equal(count, Resource.GetValueView(States.GuidOf(reward)));
        Assert.Null(GamePlayer.Find<ObstacleBubble>());

        // The kill keeps only what is on disk, so the save has to be finished first.
        _player.WaitForSave();
        Restart();
        Assert.Equal((10 - cost, count, 1), (Energy, Held(reward), Records));
        Assert.True(Game.FieldView.GetEntity(cell).IsNull);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(3)]
    public void Five_in_a_row_are_cleared_as_far_as_the_energy_goes(int energy)
    {
        // A thistle costs one energy, so with 3 energy three of the five go and two stay.
        _player.StartIn(States.Owning("energy", energy) + States.Owning("grass", 0));
        var thistles = Reachable("thistle")[..5];
        thistles.ForEach(Ask);

        var wasTold = false;
        _player.WaitFor(() =>
        {
            // The message is gone again after a while, so each check during the wait looks for it
            // and the result is remembered.
            wasTold |= thistles[^1].Has<FlyMessageView>();
            return !thistles.Exists(thistle => thistle.Has<ToRemove>() || thistle.Has<Removing>());
        });
        Assert.Equal(energy, thistles.Count(thistle => !thistle.Exists()));
        // The heroes work in the order of asking, at least so far that the first two are among
        // those cleared.
        Assert.DoesNotContain(thistles[..2], thistle => thistle.Exists());
        Assert.Equal((0, energy, energy < 5), (Energy, Held("grass"), wasTold));
        _player.Wait(1);
        Assert.DoesNotContain(thistles, thistle => thistle.Has<Highlight>());
    }

    /// <summary>
    /// Three hindrances have three answers: missing energy opens a shop, a level too low shows a
    /// line over the obstacle, and a missing advertisement a popup.
    /// </summary>
    [Fact]
    public void Whatever_keeps_the_player_from_an_obstacle_is_named()
    {
        _player.StartIn(States.ShortOfEverything);
        var thistle = Reachable("thistle")[0];
        Ask(thistle);
        _player.WaitFor<BuyManaDialog>();
        CloseWindow();

        var signpost = GamePlayer.Thing("fallen_signpost");
        Ask(signpost);
        Assert.Equal(Strings.Common.NotEnoughLevel, GamePlayer.TextsOf(_player.WaitFor<FlyMessageView>()));

        var jar = GamePlayer.Thing("jar");
        Game.AdvertisingManager.SkipAdvertising(AdvertisingPlacementType.MapEnergy);
        Ask(jar);
        Assert.Equal(Strings.Get("common/ad_not_available"), GamePlayer.TextsOf(_player.WaitFor<PopupMessage>()));
        _player.Wait(1);
        // A refused obstacle must lose its marks, or it would look ordered while no hero comes.
        Assert.All([thistle, signpost, jar], obstacle => Assert.False(obstacle.Has<ToRemove>() || obstacle.Has<Highlight>() || obstacle.Has<Select>()));
    }

    [Fact]
    public void The_words_that_something_is_in_the_way_stand_above_its_price()
    {
        _player.StartIn(States.WalledIn("barrel") + States.AtLevel(5));
        _player.Tap(GamePlayer.Thing("barrel"));
        _player.Wait(0.5);
        var price = Assert.Single(Game.CurrentWorld.Group<Select>().Enumerate<ObstacleBubble>().ToList()).Component1;
        // The 0.05 is a small tolerance in world units. Without this order the words would cover
        // the price.
        Assert.True(GamePlayer.Find<FlyMessageView>()!.Object.Gui!.WorldRect.Y > price.Paper.WorldRect.Top - 0.05f);
    }

    [Fact]
    public void A_trail_leads_to_a_walled_in_obstacle_and_the_wall_is_offered_piece_by_piece()
    {
        _player.StartIn(States.WalledIn("barrel") + States.AtLevel(5));
        var barrel = GamePlayer.Thing("barrel");
        Assert.False(Game.FieldView!.IsReachable(barrel));

        // The second trail starts a moment after the first and has to replace it. Markers of the
        // first would lie further than 2.5 from the barrel and fail the check below.
        HintsHelper.CreateWaypoints(GamePlayer.Thing("jar"));
        _player.Wait(0.1);
        HintsHelper.FindResource(States.GuidOf("brass_button"));
        _player.Wait(1.2);
        var markers = Stage.Root.GetAllInChildren<Waypoint>();
        var end = Game.FieldView.FieldToWorldPosition(CellOf(barrel));
        Assert.InRange(markers.Count, 2, 4);
        Assert.All(markers, marker => Assert.InRange(Vector2.Distance(marker.Object.Position.XY(), end), 0, 2.5f));

        // What is drawn later lies on top.
        var drawn = Stage.Root.GetAllInChildren<Behaviour>();
        // The list follows the drawing order, so the last marker must come before the first
        // bubble.
        Assert.True(drawn.FindLastIndex(static part => part is Waypoint) < drawn.FindIndex(static part => part is ObstacleBubble), "The trail lies over a name or a price.");

        _player.Wait(3.2);
        Assert.Null(GamePlayer.Find<Waypoint>());
        // The component that held the markers has to go as well, not only what was drawn.
        Assert.False(Game.CurrentWorld.Group<Multi<Waypoint>>().HasEntities());

        for (var cleared = 0; barrel.Exists(); cleared++)
        {
            // Allows four clearings at most, the barrel's own included, and ends a loop that would
            // otherwise run on.
            Assert.InRange(cleared, 0, 3);
            _player.WaitFor<ObstacleBubble>();
            _player.Wait(1.1);
            // Exactly one piece is selected at a time, and its bubble is open already, so a single
            // tap orders the removal.
            var offered = Assert.Single(Game.CurrentWorld.Group<Select>().Enumerate());
            _player.Tap(offered);
            _player.WaitFor(() => !offered.Exists());
        }
    }

    [Fact]
    public void A_full_storage_leaves_the_reward_on_the_field_and_refuses_only_gifts_that_need_room()
    {
        _player.StartIn(States.FullStorage + States.Owning("energy", 10) + States.Lying("energy", 7));
        var grass = Held("grass");
        Ask(Game.CurrentWorld.Group<GiftResource>().Enumerate().Single());
        // Energy needs no room, so 10 and 7 make 17 although the storage is full.
        _player.WaitFor(() => Energy == 17, atMost: 0.2);

        Clear(Reachable("thistle")[0]);
        _player.Wait(0.5);
        // Single also proves that the energy gift is gone and that only the grass lies there.
        var gift = Game.CurrentWorld.Group<GiftResource>().Enumerate().Single();
        Ask(gift);
        _player.Wait(1);
        Assert.Equal((true, grass), (gift.Exists(), Held("grass")));
    }

    [Fact]
    public void Of_several_goods_from_one_obstacle_no_more_is_kept_than_there_is_room_for()
    {
        _player.StartIn(States.AtLevel(9) + States.FullStorage + States.Owning("energy", 100) + States.BesideTheHouse("molehill"));
        // Taking away five grass makes room for exactly five pieces.
        States.Owning("grass", Held("grass") - 5).Apply();
        _player.Frame();
        Game.HomeWorld.Singleton.Match(out GlobalStorage storage);
        Assert.Equal(5, storage.Capacity - storage.Size);
        var (clay, stones) = (Held("clay"), Held("stones"));

        _player.Clear(GamePlayer.Things("molehill")[^1]);
        _player.Frame();
        Assert.True(Game.HomeWorld.Singleton.Match(out storage));
        // The molehill yields 8 pieces of clay and stones. Five fill the storage to the brim and
        // the other 3 stay on the field as one gift.
        Assert.Equal((5, storage.Capacity), (Held("clay") + Held("stones") - clay - stones, storage.Size));
        Assert.Equal(3, Game.CurrentWorld.Group<GiftResource>().Enumerate<GiftResource>().Single().Component1.Resource.Count);
    }

    [Fact]
    public void Experience_that_lies_about_is_taken_with_one_tap_and_counted_once()
    {
        // The heaps of 1, 10 and 100 make the sum tell which is missing or doubled: 121 would mean
        // that the 10 was counted twice.
        _player.StartIn(States.AtLevel(20) + States.Lying("experience", 1) + States.Lying("experience", 10) + States.Lying("experience", 100));
        var before = Held("experience");
        // Two of the three heaps are marked in the same moment, and the third has to come along
        // without a mark.
        GamePlayer.Things("drop_experience")[..2].ForEach(ObstacleBubble.MarkToRemove);
        _player.Wait(0.2);
        Assert.Equal(before + 111, Held("experience"));
        Assert.Empty(GamePlayer.Things("drop_experience"));
    }

    /// <summary>It lies there because the level had no room for it when a landmark was mended.</summary>
    [Fact]
    public void On_an_events_island_too_experience_that_lies_about_counts_when_it_is_taken()
    {
        _player.StartIn(States.OnTheGravyBoat + States.Owning("experience", 0));
        States.Lying("experience", 14).Apply();
        _player.Wait(0.5);
        ObstacleBubble.MarkToRemove(GamePlayer.Thing("drop_experience"));
        _player.Wait(10);
        // The amount started at 0, so 14 means that the heap was counted once, also after the time
        // it takes to arrive.
        Assert.Equal(14, Held("experience"));
    }

    [Fact]
    public void Experience_beyond_the_level_is_taken_whole_and_counts_for_the_next()
    {
        _player.StartIn(States.AtLevel(9) + States.Lying("experience", 7));
        var full = Game.BalanceManager.Profile.GetXpForLevelUp(9);
        States.Owning("experience", full).Apply();

        Clear(GamePlayer.Thing("drop_experience"));
        // Reaching the threshold does not raise the level by itself, so the 7 are added on top of
        // it.
        Assert.Equal((9, full + 7), (Game.PlayerProfile.GetPlayerLevel(), Held("experience")));
        Assert.Empty(GamePlayer.Things("drop_experience"));

        States.BuiltUpTo(9).Apply();
        States.MeetRequirements(10);
        Game.Olimp.LevelUp();
        // Rising takes only the threshold away: full + 7 - full leaves 7.
        Assert.Equal((10, 7), (Game.PlayerProfile.GetPlayerLevel(), Held("experience")));
    }

    [Fact]
    public void An_ad_that_is_closed_early_leaves_the_obstacle_as_it_was_and_one_that_is_watched_clears_it()
    {
        _player.StartIn(States.AtLevel(20));
        var jar = GamePlayer.Thing("jar");

        _player.Tap(jar);
        _player.Wait(1);
        // A single tap leads to the film here, and the jar stays marked while it runs.
        Assert.True(jar.Has<ToRemove>());
        _player.CloseFilmEarly();
        _player.Wait(1);
        // Closing the film early has to take back each mark, or the jar could not be asked for
        // again.
        Assert.False(jar.Has<ToRemove>() || jar.Has<Highlight>() || jar.Has<Select>() || jar.Has<Removing>());
        Assert.True(jar.Match(out PrefabView view) && view.Color == Color.White);

        _player.Tap(jar);
        _player.WatchFilm();
        _player.WaitFor(() => !jar.Exists(), atMost: 6);
        Assert.Equal(1, Records);
    }

    [Fact]
    public void The_players_own_bomb_waits_for_its_level_and_clears_what_its_price_would_buy_in_energy()
    {
        _player.StartIn(States.AtLevel(3));
        Game.FieldView!.PlaceBomb();
        // At level 3 the call has no effect: nothing is being placed and the button stays idle.
        Assert.False(Game.FieldView.IsPlacing || GamePlayer.Hud.BombUseButton.IsRunning);

        States.AtLevel(4).Apply();
        _player.Tap(GamePlayer.Hud.BombUseButton);
        _player.WaitFor<ConfirmGui>();
        var area = Game.CurrentWorld.Group<Move>().Enumerate<BombWithCost>().Single().Component1.EntitiesToExplosion;
        var costs = area.Select(obstacle => new BombBehaviour.BombItem(obstacle).GetCost()).ToList();
        // Obstacles are added until their worth reaches 40. Without the last one the sum is at
        // most 39, so if the last costs 3, the total lies between 40 and 42.
        Assert.InRange(costs.Sum(), 40, 39 + costs[^1]);
    }

    [Fact]
    public void A_bomb_does_not_charge_for_what_a_hero_has_cleared_meanwhile()
    {
        _player.StartIn(States.AmongWeeds("pepper_sack") + States.Owning("energy", 100));
        var bomb = GamePlayer.Thing("pepper_sack");
        var (area, price) = (AreaOf(bomb).ToList(), PriceOf(bomb));
        // ToList fixes the two before the first is cleared. Otherwise reachability would be judged
        // anew while the field changes.
        foreach (var obstacle in area.Where(Game.FieldView!.IsReachable).Take(2).ToList())
            _player.Clear(obstacle);
        _player.Wait(1);
        Assert.Equal(area.Count - 2, AreaOf(bomb).Count);
        // The price follows the smaller area but does not fall to nothing.
        Assert.InRange(PriceOf(bomb), 1, price - 1);
    }

    [Fact]
    public void A_bomb_is_confirmed_paid_and_clears_what_it_showed_in_grey()
    {
        _player.StartIn(States.AmongWeeds("pepper_sack") + States.Owning("hard", 100) + States.AskingBeforeCrystals);
        var bomb = GamePlayer.Thing("pepper_sack");
        var (area, price, energy) = (AreaOf(bomb), PriceOf(bomb), Energy);
        Assert.True(area.Count > 2);
        // The red channel below 1 is the grey tint that shows what the bomb will take.
        Assert.All(area, obstacle => Assert.True(obstacle.Match(out PrefabView view) && view.Color.R < 1));

        _player.Tap(bomb);
        _player.Answer(_player.WaitFor<ConfirmHardDialog>(), "yesButton");
        _player.Wait(0.5);
        // The crystals are paid at once while the obstacles still stand. The blast follows within
        // the next 0.8 seconds.
        Assert.Equal(100 - price, Held("hard"));
        Assert.All(area, obstacle => Assert.True(obstacle.Exists()));

        _player.Wait(0.8);
        Assert.DoesNotContain(area.Append(bomb), thing => thing.Exists());
        // The bomb leaves a record of its own, hence the one more than its area.
        Assert.Equal((100 - price, area.Count + 1), (Held("hard"), Records));
        Assert.True(Energy >= energy);
    }

    [Fact]
    public void A_hero_whose_obstacle_is_blown_away_pays_nothing_and_takes_the_next()
    {
        _player.StartIn(States.Owning("energy", 10) + States.Owning("grass", 0));
        var thistles = Reachable("thistle")[..3];
        thistles.ForEach(ObstacleBubble.MarkToRemove);
        // One frame is enough for a hero to take the first of the three.
        _player.Frame();
        Assert.NotNull(Worker);

        // That is all that a blast does to an obstacle.
        thistles[..2].ForEach(thistle => thistle.Set(new Removing()));
        _player.WaitFor(() => !thistles.Exists(thistle => thistle.Exists()), atMost: 5);
        // Only the third thistle is cleared by a hero and costs its 1 energy, so 9 remain. The
        // blown ones still give their grass, which makes 3.
        Assert.Equal((9, 3), (Energy, Held("grass")));
        _player.Wait(2);
        Assert.Null(Worker);
    }

    [Fact]
    public void Killed_at_any_moment_an_obstacle_is_either_untouched_or_paid_and_rewarded_once()
    {
        _player.StartIn(States.Owning("energy", 40) + States.Owning("grass", 0) + States.AtLevel(20));
        var standing = GamePlayer.Things("thistle").Count;
        // Listed in the order in which a clearing passes through them.
        Func<Entity, bool>[] moments =
        [
            thistle => thistle.Has<ToRemove>(),
            thistle => thistle.Has<Removing>(),
            thistle => Worker!.IsWorking() && Worker.Object.GetInChildren<SpriteAnimator>()!.NormalizedPosition > 0.6f,
            thistle => thistle.Has<Removing>() && !thistle.Has<WaitForActionFinished>(),
            thistle => !thistle.Exists(),
        ];
        for (var i = 0; i < moments.Length; i++)
        {
            var thistle = Reachable("thistle")[0];
            Ask(thistle);
            _player.WaitFor(() => moments[i](thistle));
            SaveAndKill();

            // Only the first moment lies before the payment.
            Assert.Equal((standing - i, 40 - i, i, i), (GamePlayer.Things("thistle").Count, Energy, Held("grass"), Records));
            _player.WaitForCounters();
            // The counter on screen has to agree with what is held after the restart too.
            Assert.Equal(i, Resource.GetValueView(States.GuidOf("grass")));
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    [InlineData(59)]
    [InlineData(60)]
    [InlineData(61)]
    [InlineData(64)]
    public void Killed_after_the_payment_a_bomb_still_goes_off_once(int frames)
    {
        _player.StartIn(States.AmongWeeds("pepper_sack") + States.Owning("hard", 100) + States.AtLevel(20));
        // Without the question a single tap pays, so the frames can be counted from the payment.
        Game.Options.ConfirmHard = false;
        var bomb = GamePlayer.Thing("pepper_sack");
        var (area, price, experience) = (AreaOf(bomb), PriceOf(bomb), Held("experience"));
        // Summed before the tap, because the obstacles are gone afterwards. One without a balance
        // adds nothing.
        experience += area.Sum(obstacle => obstacle.Match(out ObstacleBalance balance) ? balance.RevenueResources!["experience"].Count : 0);

        _player.Tap(bomb);
        // The frames given in the test data are counted from here. At 60 a second they bracket the
        // moment one second after the payment.
        _player.WaitFor(() => Held("hard") < 100);
        for (var i = 0; i < frames; i++)
            _player.Frame();
        SaveAndKill();
        Assert.Empty(GamePlayer.Things("pepper_sack"));
        // Whether the blast came before the kill or had to be made up for after it, price,
        // experience and records are counted once.
        Assert.Equal((100 - price, experience, area.Count + 1), (Held("hard"), Held("experience"), Records));
    }

    /// <summary>
    /// Throws for a thing without a position, since a default cell would lead the checks to a wrong
    /// place.
    /// </summary>
    static Cell CellOf(Entity thing) => thing.Match(out Position position) ? position : throw new InvalidOperationException("It stands nowhere.");

    /// <summary>Those in the middle of the screen come first.</summary>
    static List<Entity> Reachable(string id) =>
        [.. GamePlayer.Things(id).Where(Game.FieldView!.IsReachable)
            .OrderBy(thing => Vector2.Distance(Game.FieldView!.FieldToWorldPosition(CellOf(thing)), Game.Camera!.Object.Position.XY()))];

    /// <summary>
    /// A copy, so that the tests can still go through the area after the blast. A thing that is no
    /// bomb has an empty one.
    /// </summary>
    static List<Entity> AreaOf(Entity bomb) => bomb.Match(out BombWithRadius found) ? [.. found.EntitiesToExplosion] : [];

    static int PriceOf(Entity bomb) => bomb.Match(out ObstacleBalance balance) ? balance.NeedResources!["hard"].Count : 0;

    /// <summary>One tap for the bubble, one for the removal.</summary>
    void Ask(Entity obstacle)
    {
        _player.Tap(obstacle);
        // The second tap counts as the order only once the bubble is open, and the frame after it
        // lets the mark be set.
        _player.WaitFor(obstacle.Has<ObstacleBubble>, atMost: 1);
        _player.Tap(obstacle);
        _player.Frame();
    }

    void Clear(Entity obstacle)
    {
        Ask(obstacle);
        // Covers the way, the payment and the work, so the player needs enough energy or the wait
        // will not end well.
        _player.WaitFor(() => !obstacle.Exists());
    }

    void CloseWindow()
    {
        _player.Wait(0.5);
        _player.Escape();
        _player.Wait(0.8);
    }

    /// <summary>
    /// No time passes between kill and return, so any difference comes from what was saved.
    /// </summary>
    void Restart() => _player.ComeBackAfter(TimeSpan.Zero, killed: true);

    /// <summary>A save can fall into any frame; a kill brings back the last one.</summary>
    void SaveAndKill()
    {
        // Were the save refused, the restart would bring back an older moment and the test would
        // check the wrong one.
        Assert.True(Game.SaveForce());
        Restart();
        _player.Wait(1.5);
    }
}
