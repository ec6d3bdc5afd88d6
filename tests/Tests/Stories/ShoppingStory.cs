/*
 * Plays through buying, placing, turning, storing and fetching, and checks the field, the
 * resources and what a restart brings back. A test starts from a state put together out of States
 * parts, then Pick takes a thing from a shop tab and leaves it lifted, with a Move component that
 * holds its place. Decide presses one of the buttons offered for the lifted thing, such as ok,
 * cancel, flip or store, and AssertBackOnTheIsland checks that nothing is left half done. Restarts
 * with killed set skip the orderly close, so those tests depend on what had been saved before.
 * Entities from before a restart are looked up again afterwards.
 */
using System.Numerics;

namespace Tests;

/// <summary>Things are picked in the shop, placed, paid for, turned, put away and fetched again.</summary>
public sealed class ShoppingStory : PlayerTest
{
    const string Decor = "gui/shop_tab_decor";
    /// <summary>
    /// Also a text key: one test uses it to look for the tab's title in the shop.
    /// </summary>
    const string Stored = "gui/shop_tab_storage";

    /// <summary>
    /// Read from the game at each use, so it follows restarts and voyages to another island.
    /// </summary>
    static Field Field => Game.FieldView!;

    static int Owned(string id) => Field.GetObjectCount(States.KindOf(id));

    /// <summary>
    /// Throws with the name of the component, so a missing one is not mistaken for a default value.
    /// </summary>
    static T Read<T>(Entity entity) where T : struct, IComponent => entity.Match(out T value) ? value : throw new InvalidOperationException($"It has no {typeof(T).Name}.");

    static PrefabView ViewOf(Entity entity) => entity.Match(out PrefabView view) ? view : throw new InvalidOperationException("It can't be seen.");

    /// <summary>The nearest other place for a lifted object.</summary>
    static Cell Elsewhere(Entity entity)
    {
        // The thing must be lifted, or Read throws for want of a Move. Lifted at (10, 10), the
        // search for a free place starts at (12, 8).
        var at = Read<Move>(entity).Position;
        return Field.TryGetFreePosition(entity, new Cell(at.X + 2, at.Y - 2));
    }

    void AssertBackOnTheIsland()
    {
        // Windows and the placing view need a moment to go away.
        _player.Wait(1);
        Assert.False(Field.IsPlacing || Field.IsSellMode || Field.IsStorageMode, "Something is still being placed.");
        Assert.False(Game.Gui!.WindowManager.HasAnyWindow() || Field.Gui!.IsHidden, "The HUD isn't back.");
        Assert.Null(GamePlayer.Find<ConfirmGui>());
        Assert.Null(GamePlayer.Find<MoveView>());
    }

    [Fact]
    public void The_kitchen_comes_from_the_shop_as_a_building_site()
    {
        _player.StartIn(States.AtLevel(4));
        var kitchen = _player.Pick("kitchen");
        Assert.True(Field.Gui!.IsHidden);

        // Not on the Long Table.
        _player.Drag(kitchen, Read<Position>(GamePlayer.Thing("altar")));
        _player.Decide("ok");
        // The refused kitchen is still lifted, so the test can go on and drag it elsewhere.
        Assert.True(kitchen.Has<Move>());
        Assert.NotNull(GamePlayer.Find<PopupMessage>());

        var place = Elsewhere(kitchen);
        _player.Drag(kitchen, place);
        _player.Decide("ok");
        AssertBackOnTheIsland();

        // The kill that follows keeps nothing that is not yet saved.
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        kitchen = GamePlayer.Thing("kitchen");
        // Level 1 together with a BuildStage means that the building stands in its place but is
        // not finished.
        Assert.Equal((place, 1, true), (Read<Position>(kitchen).Value, Read<Level>(kitchen).Value, kitchen.Has<BuildStage>()));
        // A second kitchen can't be picked, and the error has to carry the shop's own text as the
        // reason.
        Assert.Contains(Strings.Get("gui/shop_window_build_complete"), Assert.Throws<InvalidOperationException>(() => _player.Pick("kitchen")).Message);
        // The failed Pick leaves the shop open, and it would catch the tap meant for the kitchen.
        _player.Escape();
        _player.Wait(1);
        _player.Tap(kitchen);
        _player.WaitFor<UpgradeWindow>();
    }

    [Fact]
    public void A_new_building_can_be_seen_though_a_tall_one_stands_before_the_middle_of_the_view()
    {
        _player.StartIn(States.AtLevel(9) + States.BesideTheHouse("windmill"));
        var windmill = GamePlayer.Thing("windmill");
        var (place, size) = (Read<Position>(windmill), Read<Size>(windmill));
        // Position plus size is the cell diagonally past the windmill's corner: at (10, 10) with
        // size 3 by 3 that is (13, 13). The view is centred there, where the windmill stands in
        // front.
        Game.Camera!.MoveTo(new Vector3(Field.FieldToWorldPosition(new Cell(place.x + size.x, place.y + size.y), 0.5f), 0), 0, null);
        var kitchen = _player.Pick("kitchen");
        _player.Decide("ok");
        _player.Wait(1);
        Assert.False(Field.IsHidden(kitchen));
    }

    [Fact]
    public void The_next_piece_of_a_path_hangs_beside_the_last_also_behind_a_tall_building()
    {
        _player.StartIn(States.AtLevel(9) + States.Owning("stones", 12) + States.BesideTheHouse("windmill"));
        var windmill = GamePlayer.Thing("windmill");
        var (place, size) = (Read<Position>(windmill), Read<Size>(windmill));
        // The kind is enough for the search, since no piece exists yet. This cell serves as the
        // last piece for the first round.
        var last = Field.TryGetFreePosition(States.KindOf("path"), new Cell(place.x + size.x, place.y + size.y));
        Game.Camera!.MoveTo(new Vector3(Field.FieldToWorldPosition(last, 0.5f), 0), 0, null);
        for (var piece = 0; piece < 3; piece++)
        {
            var next = Read<Move>(_player.Pick("path", Decor)).Position;
            // Counts steps along both axes. From (5, 5), the cell (5, 6) is one step away and
            // passes, while the diagonal (6, 6) is two and fails. Zero is allowed, as the first
            // piece may hang on the start cell itself.
            Assert.True(Math.Abs(next.X - last.X) + Math.Abs(next.Y - last.Y) <= 1, $"It hangs at {next}, far from {last}.");
            _player.Decide("ok");
            _player.Wait(1);
            last = next;
        }
    }

    [Fact]
    public void A_tap_on_a_source_of_energy_calls_a_purchase_off()
    {
        _player.StartIn(States.AtLevel(8));
        var spring = States.PutBesideTheHouse("simmer");
        spring.Set(new Timer(600));
        var kitchen = _player.Pick("kitchen");

        _player.Tap(spring);
        _player.Wait(1);
        // The kitchen was not paid for, so its entity must be gone and not merely put down.
        Assert.False(Field.IsPlacing || kitchen.Exists());
        Assert.Null(GamePlayer.Find<ConfirmGui>());
    }

    [Fact]
    public void A_bench_is_bought_moved_turned_put_away_and_fetched_again()
    {
        _player.StartIn(States.AtLevel(5) + States.Owning("plank", 9));
        var bench = _player.Pick("wrong_bench", Decor);
        // A bench that is not yet bought can't be put away, so there is no such choice.
        Assert.Throws<InvalidOperationException>(() => _player.Decide("store"));
        _player.Decide("ok");
        AssertBackOnTheIsland();
        // The bench costs 4 of the 9 planks. The 5 that are left are compared again at the end.
        Assert.Equal(5, Held("plank"));
        // Taken before the turn, to show later that width and depth have changed places.
        var size = Read<Size>(bench);

        _player.Hold(bench);
        _player.Decide("flip");
        Assert.True(ViewOf(bench).Object.LocalScale.X < 0);
        _player.Escape();
        AssertBackOnTheIsland();
        // Escape undoes the turn as well, so the scale is back from negative to 1.
        Assert.Equal(1, ViewOf(bench).Object.LocalScale.X);

        _player.Hold(bench);
        _player.Decide("flip");
        var place = Elsewhere(bench);
        _player.Drag(bench, place);
        _player.Decide("ok");
        AssertBackOnTheIsland();
        Assert.Equal((place, new Cell(size.y, size.x), -1f), (Read<Position>(bench).Value, Read<Size>(bench).Value, ViewOf(bench).Object.LocalScale.X));

        // Marks this bench, so that the one fetched later can be told from a newly bought one.
        bench.Set(new Level(2));
        _player.Hold(bench);
        _player.Decide("store");
        AssertBackOnTheIsland();
        Assert.True(Field.GetEntity(place).IsNull);
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);

        // The order matters: cancel and store both leave the bench in storage for the next round,
        // while ok takes it out for good.
        foreach (var button in (string[])["cancel", "store", "ok"])
        {
            bench = _player.Pick("wrong_bench", Stored);
            _player.Decide(button);
            AssertBackOnTheIsland();
            Assert.Equal(button != "ok", bench.Has<InStorage>());
        }
        // Level 2 shows that it is the same bench, and the 5 planks show that fetching is free.
        Assert.Equal((2, 5, 1), (Read<Level>(bench).Value, Held("plank"), Owned("wrong_bench")));
        Assert.Equal(bench, Field.GetEntity(Read<Position>(bench)));
        Assert.True(ViewOf(bench).Object.LocalScale.X < 0);
        // The storage is empty now, so its tab can't be opened.
        Assert.Throws<InvalidOperationException>(() => _player.OpenShop(Stored));
    }

    [Fact]
    public void Pieces_of_a_path_join_and_can_not_be_turned()
    {
        // Three pieces use up the 12 stones, 4 apiece, which the last line of the test checks.
        _player.StartIn(States.AtLevel(2) + States.Owning("stones", 12));
        var first = _player.Pick("path", Decor);
        Assert.Throws<InvalidOperationException>(() => _player.Decide("flip"));
        // Searched with the kitchen's kind to find a larger free area, as the neighbouring cells
        // along both axes are needed too.
        var start = Field.TryGetFreePosition(States.KindOf("kitchen"), Read<Move>(first).Position);
        _player.Drag(first, start);
        _player.Decide("ok");
        foreach (var cell in (Cell[])[new(start.X + 1, start.Y), new(start.X, start.Y + 1)])
        {
            _player.Drag(_player.Pick("path", Decor), cell);
            _player.Decide("ok");
        }
        AssertBackOnTheIsland();
        // With one neighbour along x and one along y the first piece becomes a corner, so its
        // picture must have the sprite and both flips of TurnRightUp.
        var (corner, picture) = (Read<Road>(first).Settings!.TurnRightUp!, ViewOf(first).Object.GetInChildren<SpriteRenderer>()!);
        Assert.Equal((corner.Sprite, corner.FlipX, corner.FlipY, "Ground"), (picture.Sprite, picture.FlipX, picture.FlipY, picture.SortingLayerName));
        Assert.Equal(0, Held("stones"));
    }

    [Theory]
    [InlineData("declines", 0)]
    [InlineData("buys", 1)]
    [InlineData("buys too late", 1)]
    public void A_decoration_that_the_player_can_not_afford_waits_for_his_answer(string answer, int owned)
    {
        // The statue costs 20 stones, so the player is 5 short.
        _player.StartIn(States.AtLevel(4) + States.Owning("stones", 15) + States.Owning("hard", 50));
        // Turned off so that one tap on the buying button settles the matter.
        Game.Options.ConfirmHard = false;
        var statue = _player.Pick("turnip_statue", Decor);
        _player.Decide("ok");
        var shortage = _player.WaitFor<NoResourcesDialog>();
        // The world is left while the question is still open, so the placing is over before the
        // player answers.
        if (answer == "buys too late")
            Field.OnWorldLeave();
        if (answer == "declines")
            _player.Escape();
        else
            _player.Tap(shortage.Object.GetAllInChildren<Button>().Last(button => button.Object.GetInChildren<ResourceGui>() != null));
        AssertBackOnTheIsland();
        // Buying spends the 15 stones that are there and makes up the rest in the other resource.
        // Declining leaves all 15.
        Assert.Equal((owned, owned == 0 ? 15 : 0), (Owned("turnip_statue"), Held("stones")));
        Assert.Equal(answer == "buys", statue.Has<Position>());
        // Bought too late, the statue has no place on the field any more, so it goes to the
        // storage instead of being lost.
        Assert.Equal(answer == "buys too late" ? 1 : 0, ShopCatalogue.GetStored().Count);
    }

    [Theory]
    [InlineData("escape")]
    [InlineData("cancel")]
    [InlineData("generator")]
    public void A_purchase_that_is_called_off_leaves_nothing_behind(string how)
    {
        // Exactly the price of the statue, so it is not a lack of stones that stops the purchase.
        _player.StartIn(States.AtLevel(4) + States.Owning("stones", 20) + States.Bought("simmer"));
        _player.Pick("turnip_statue", Decor);
        if (how == "escape")
            _player.Escape();
        else if (how == "cancel")
            _player.Decide("cancel");
        else
        {
            // Only a source of energy takes the player's attention away.
            _player.Tap(GamePlayer.Thing("altar"));
            Assert.True(Field.IsPlacing);
            var simmer = GamePlayer.Thing("simmer");
            // If the simmer holds sessions, a first tap may be spent on them, so one more follows
            // before the placing is checked.
            if (simmer.Has<Multi<GenerateSession>>())
            {
                _player.Tap(simmer);
                _player.Wait(1);
            }
            _player.Tap(simmer);
            Assert.False(Field.IsPlacing);
            _player.Wait(1);
            // Closes whatever the tap on the simmer has opened, since the last check allows no
            // window.
            _player.Escape();
        }
        AssertBackOnTheIsland();
        Assert.Equal((0, 20), (Owned("turnip_statue"), Held("stones")));
    }

    [Theory]
    [InlineData(false, 1.5)]
    [InlineData(true, 0)]
    [InlineData(true, 0.05)]
    [InlineData(true, 1.5)]
    public void A_kill_leaves_the_statue_or_its_price(bool isConfirmed, double seconds)
    {
        _player.StartIn(States.AtLevel(4) + States.Owning("stones", 20));
        _player.Pick("turnip_statue", Decor);
        // Saved while the statue is still lifted, so the file on disk dates from the middle of a
        // purchase. A kill soon after may fall back to it.
        Assert.True(Game.SaveForce());
        if (isConfirmed)
            _player.Decide("ok");
        _player.Wait(seconds);
        if (seconds > 1)
            _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        // Stones and statues together must be worth 20: either 20 stones and no statue, or none
        // and one statue. Both lost gives 0 and both kept gives 40, and either fails.
        Assert.Equal(20, Held("stones") + 20 * GamePlayer.Things("turnip_statue").Count);
        // After a short wait it is open whether the purchase was saved, so the outcome is fixed
        // just for the cases that waited for a save.
        if (seconds > 1)
            Assert.Equal(isConfirmed ? 1 : 0, Owned("turnip_statue"));
        AssertBackOnTheIsland();
    }

    [Fact]
    public void What_was_fetched_from_the_storage_outlives_a_kill()
    {
        _player.StartIn(States.PutAway("bucket"));
        _player.Pick("bucket", Stored);
        // Saved while the bucket is between storage and field, where it could be lost or counted
        // twice.
        Assert.True(Game.SaveForce());
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        Assert.Single(GamePlayer.Things("bucket"));
    }

    [Theory]
    [InlineData("cancel")]
    [InlineData("ok")]
    [InlineData("ok and killed")]
    [InlineData("ok without a bomb")]
    public void A_bomb_greys_what_it_will_take_and_goes_off_only_when_it_is_paid(string how)
    {
        _player.StartIn(States.AtLevel(8) + States.Owning("bomb", 1));
        Field.Gui!.UpdateBombButton();
        _player.Answer(Field.Gui, "_bombUseButton");
        _player.WaitFor<ConfirmGui>();
        // Copied into a list, because it is needed after the bomb itself is gone.
        var area = Game.CurrentWorld.Group<Move>().Enumerate<BombWithCost>().Single().Component1.EntitiesToExplosion.ToList();
        Assert.NotEmpty(area);
        Assert.All(area, obstacle => Assert.Equal(0.5f, ViewOf(obstacle).Color.R));

        // Taken away after the bomb was lifted, so it is missing at the moment of paying.
        if (how == "ok without a bomb")
            Resource.SetValue(States.GuidOf("bomb"), 0);
        // The first word is the button, so "ok and killed" and "ok without a bomb" both press ok.
        _player.Decide(how.Split(' ')[0]);
        if (how == "ok without a bomb")
        {
            _player.WaitFor<NoResourcesDialog>();
            _player.Escape();
        }
        if (how == "ok and killed")
        {
            // Saved right after the payment, so the restarted game has to carry the explosion
            // through.
            Assert.True(Game.SaveForce());
            _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
        }
        _player.Wait(4);
        AssertBackOnTheIsland();
        // Cancelling keeps the bomb. In the other cases it was spent, or the test itself took it
        // away.
        Assert.Equal((how == "cancel" ? 1 : 0, 0), (Held("bomb"), Owned("sneezer_user")));
        // After a kill the entities in the list belong to the old game, so this branch uses their
        // number alone. Three greyed obstacles make a count of 4.
        if (how is "ok" or "ok and killed")
            Assert.Equal(area.Count + 1, Game.CurrentWorld.Group<RemovedObstacle>().GetCount());
        else
            Assert.All(area, obstacle => Assert.Equal(Color.White, ViewOf(obstacle).Color));
    }

    [Fact]
    public void Bubbles_and_buildings_make_way_while_something_is_carried()
    {
        _player.StartToIsland();
        var (table, house) = (GamePlayer.Thing("altar"), GamePlayer.Thing("house"));
        var bubble = _player.WaitFor<RestoreBubble>().Object.Get<CanvasGroup>()!;
        _player.Hold(table);
        _player.Decide("invisibility");
        Assert.Equal((0, 0.5f), (bubble.Alpha, ViewOf(house).Alpha));
        _player.Decide("ok");
        _player.Wait(1);
        // Putting the table down brings the bubble back, but the house stays half transparent, so
        // the choice outlasts the placing.
        Assert.Equal((1, 0.5f), (bubble.Alpha, ViewOf(house).Alpha));

        _player.Hold(table);
        _player.Decide("invisibility");
        _player.Decide("cancel");
        Assert.Equal(1, ViewOf(house).Alpha);
        // The house must be solid again in both senses: fully drawn and able to be hit by a tap.
        Assert.True(ViewOf(house).Object.GetInChildren<Collider>()!.Enabled);
        AssertBackOnTheIsland();
    }

    [Fact]
    public void The_shop_lists_what_can_be_had_first_and_turns_to_a_marked_kind()
    {
        _player.StartIn(States.AtLevel(9) + States.Bought("kitchen") + States.PutAway("bucket", "wrong_bench", "bucket"));
        var entries = ShopCatalogue.GetEntries(ShopTab.Tab.Buildings);
        // The expected order is what can be had, then what is locked, then what has a count above
        // zero. This cuts out the middle part: it skips to the first lock and stops at the first
        // entry that is owned.
        var locked = entries.SkipWhile(entry => entry.Lock == null).TakeWhile(entry => entry.Count == 0).ToList();
        Assert.All(locked, entry => Assert.Contains(entry.NextLevel.ToString(), entry.Lock!.Value.ReasonText));
        // OrderBy is stable, so the lists are equal if the entries already rise by level, and ties
        // may stand in either order.
        Assert.Equal(locked.OrderBy(entry => entry.NextLevel), locked);
        // The kitchen is already owned and so comes last. The player is at level 9, so the nearest
        // lock must ask for more.
        Assert.Equal(("kitchen", true), (entries[^1].Entity.GetId(), locked[0].NextLevel > 9));
        // Sorted here, so the order in which the catalogue returns its kinds does not matter.
        Assert.Equal([("bucket", 2), ("wrong_bench", 1)], ShopCatalogue.GetStored().Select(kind => (kind.Entity.GetId(), kind.Count)).Order());

        // Marked before the shop opens, as the opening shop uses the mark to choose its tab.
        ShopDialog.MarkToOpen(States.GuidOf("kitchen"));
        _player.Tap(Field.Gui!.BuildButton);
        _player.Wait(1);
        Assert.Contains(Stage.Root.GetAllInChildren<ShopBuildingSlot>(), slot => slot.GetEntity().GetId() == "kitchen");
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void What_the_shop_has_sold_out_is_shown_where_it_was_put_away(int stored, bool isForSale)
    {
        _player.StartIn(States.AtLevel(9) + States.PutAway([.. Enumerable.Repeat("wrong_bench", stored)]));
        ShopDialog.MarkToOpen(States.GuidOf("wrong_bench"));
        _player.Tap(Field.Gui!.BuildButton);
        _player.Wait(1);
        // With one bench put away another is still for sale, and the pointer is on the shop's
        // card. With two it is sold out, and the pointer must be on the storage card instead, not
        // on both.
        Assert.Equal(isForSale, Stage.Root.GetAllInChildren<ShopBuildingSlot>().Exists(static card => GamePlayer.IsPointedAt(card.GetImageTransform())));
        Assert.Equal(!isForSale, Stage.Root.GetAllInChildren<StorageSlot>().Exists(static card => GamePlayer.IsPointedAt(card.GetImageTransform())));
    }

    [Fact]
    public void What_was_put_away_at_home_is_not_offered_on_another_island()
    {
        _player.StartIn(States.ReadyToSail + States.PutAway("bucket"));
        _player.SailTo(States.FirstIsland);
        var shop = SingletonWindowBehaviour.GetInstance<ShopDialog>();
        shop.Open();
        _player.Wait(1);
        // Makes sure that the shop is really open, as otherwise the missing tab title would prove
        // nothing.
        Assert.True(shop.IsOpen);
        Assert.DoesNotContain(Strings.Get(Stored), GamePlayer.TextsOf(shop));
        Assert.Empty(ShopCatalogue.GetStored());
    }

    [Fact]
    public void A_decoration_waits_for_its_island()
    {
        _player.StartIn(States.AtLevel(40));
        // An empty Guid means that the decoration is tied to no island, so those are passed over.
        var entry = ShopCatalogue.GetEntries(ShopTab.Tab.Decor).First(entry => Read<DecorBalance>(entry.Entity).IslandForUnlock != Guid.Empty);
        Assert.True(Game.Settings.TryGet(Read<DecorBalance>(entry.Entity).IslandForUnlock, out IslandBalance balance));
        Assert.True(Game.IslandsController.TryGetIslandEntity(balance.Name, out var island));
        // Builds the catalogue anew at each call, so that the lock reflects the island's present
        // state. Single also fails if the decoration is listed twice.
        ShopEntry Again() => ShopCatalogue.GetEntries(ShopTab.Tab.Decor).Single(found => found.Settings == entry.Settings);

        Assert.Contains(Strings.Islands.IslandName(balance.Name), Again().Lock!.Value.ReasonText);
        // Nothing else changes between the two looks, so this component on the island is what
        // lifts the lock.
        island.Set(new ReadyToFinish());
        Assert.Null(Again().Lock);
    }
}
