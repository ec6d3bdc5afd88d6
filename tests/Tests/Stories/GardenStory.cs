/*
 * Plays the garden through the player's hands: garden beds, springs and a berry bush are set up
 * from States, touched through the _player that PlayerTest supplies, and judged by the components,
 * stocks and windows that result. Several tests share Stroke, which taps the first bed for its
 * seed or sickle and drags that over all the beds. Beds and CropOn read the live world, so they
 * can be asked again after a step or a restart. The waits between steps matter, because panels and
 * growth advance with the game's own time. Other tests cover what a touch reaches and how the view
 * moves.
 */
using System.Numerics;

namespace Tests;

/// <summary>What grows by itself: beds, bushes and springs.</summary>
public sealed class GardenStory : PlayerTest
{
    /// <summary>
    /// Looked up afresh at each use, so it also serves after the game has been restarted. Sorting
    /// by index gives Beds[0], Beds[1] and Beds[2] an order that does not depend on how the search
    /// returns them, which the tests that mark single beds rely on.
    /// </summary>
    static Entity[] Beds => [.. GamePlayer.Things("garden_field").OrderBy(bed => bed.Index)];

    static State ThreeBeds => States.BuildingStanding("garden_field", 1, near: "garden_field");

    /// <summary>
    /// Gives the name of the sprite drawn for the crop, such as one ending in turnip_2. It is null
    /// when the bed has no view or its view holds no session, which is how the tests recognise an
    /// empty bed. A session without a sprite would throw instead.
    /// </summary>
    static string? CropOn(Entity bed) =>
        bed.Match(out PrefabView view) ? view.Object.GetInChildren<BuildingSessionView>()?.Object.GetInChildren<SpriteRenderer>()!.Sprite!.Name : null;

    /// <summary>Opens the panel on the first bed, and drags its first seed, or the sickle, over all of them.</summary>
    void Stroke()
    {
        // Whether this sows or harvests depends on what the first bed holds, since its panel
        // offers the item that is dragged.
        _player.Tap(Beds[0]);
        var item = _player.WaitFor<GardenFieldItem>();
        _player.Wait(0.6);
        _player.Drag(item, Beds);
        _player.Wait(0.5);
        // Both halves must be false: the stroke has to leave no window open and the field's own
        // interface showing again.
        Assert.False(Game.Gui!.WindowManager.HasOpen() || Game.FieldView!.Gui!.IsHidden);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_click_on_the_name_of_the_bed_leaves_its_seeds_there_and_one_on_the_field_puts_them_away(bool isFinger)
    {
        _player.StartIn(ThreeBeds);
        _player.Tap(Beds[0]);
        var panel = _player.WaitFor<GardenFieldGui>();
        _player.Wait(1);

        // A finger leaves the mouse where it was.
        Action<Vector2> tap = isFinger ? _player.Hand.Tap : _player.Tap;
        // The label's centre lies in world space and a tap takes pixels, so it is converted first.
        var name = Camera.Main!.WorldToScreen(panel.Object.GetAllInChildren<Label>().Find(static label => label.Object.Name == "_buildingName")!.Object.Gui!.WorldRect.Center);
        tap(name);
        _player.Wait(0.5);
        Assert.True(panel.IsOpen);
        // Keeps the height of the name and changes just the horizontal position to 100, which
        // lands beside the panel.
        tap(name with { X = 100 });
        _player.Wait(0.5);
        Assert.False(panel.Exists());
    }

    /// <summary>Or the next drag would miss the bed's neighbour.</summary>
    [Theory]
    [InlineData(0.1f, 0.55f, false)]
    [InlineData(0.9f, 0.35f, false)]
    [InlineData(0.5f, 0.1f, true)]
    [InlineData(1, 0.4f, true)]
    public void The_view_moves_only_for_a_bed_that_cannot_be_seen_beside_its_seeds(float x, float y, bool isMoved)
    {
        _player.StartIn(ThreeBeds);
        _player.ShowAt(x, y, Beds[0]);
        // Taken after the bed has been placed and before it is selected, so a difference later on
        // comes from the selection.
        var view = Game.Camera!.Object.Position;
        SelectSystem.SelectEntity(Beds[0]);
        var panel = _player.WaitFor<GardenFieldGui>();
        _player.Wait(1);
        Assert.Equal(isMoved, view != Game.Camera.Object.Position);

        var bed = GamePlayer.BoundsOf(Beds[0]);
        // Despite the name these are midpoints of edges: left, right and the one at bed.Y. They
        // are where a drag would leave for a neighbour, so each must be on the screen with no
        // image of the panel over it.
        Vector2[] corners = [bed.Center with { X = bed.X }, bed.Center with { X = bed.Right }, bed.Center with { Y = bed.Y }];
        Assert.All(corners.Select(GamePlayer.ToPixel), corner =>
        {
            Assert.True(GamePlayer.IsOnScreen(corner));
            Assert.DoesNotContain(panel.Object.GetAllInChildren<Image>(), image => image.ShowsAt(corner));
        });
    }

    [Fact]
    public void A_bed_that_is_chosen_while_the_view_leaves_for_elsewhere_stays_in_sight()
    {
        _player.StartIn(ThreeBeds);
        _player.ShowAt(0.4f, 0.4f, Beds[0]);
        // The flight and the selection are requested with no frame between them, so the two
        // compete for the camera. The wait of 1.5 outlasts the flight, and the bed must be in
        // sight once both have settled.
        Game.Camera!.MoveTo(Game.Camera.Object.Position + new Vector3(20, 0, 0), 1, null);
        SelectSystem.SelectEntity(Beds[0]);
        _player.Wait(1.5);
        Assert.NotNull(GamePlayer.Find<GardenFieldGui>());
        Assert.True(GamePlayer.IsOnScreen(GamePlayer.ToPixel(GamePlayer.BoundsOf(Beds[0]).Center)));
    }

    /// <summary>
    /// A bed and a bench take both touches, the gnome leaves the tap to what stands in front but
    /// can still be picked up by holding, and a path takes neither.
    /// </summary>
    [Theory]
    [InlineData("garden_field", true, true)]
    [InlineData("wrong_bench", true, true)]
    [InlineData("dining_gnome", false, true)]
    [InlineData("path", false, false)]
    public void A_low_thing_that_lies_wholly_behind_the_Long_Table_takes_the_touches_that_it_answers(string kind, bool takesTap, bool takesHold)
    {
        _player.StartIn(States.PlayedTo(40));
        var (field, table) = (Game.FieldView!, GamePlayer.Thing("altar"));
        table.Match(out Position corner, out Size size);
        // The cell just past the table's width, in its last row: a table at (10, 10) measuring 4
        // by 3 gives (14, 12). The four cells from there are emptied next, so that nothing else
        // disturbs the newcomer.
        var place = new Cell(corner.x + size.x, corner.y + size.y - 1);
        foreach (var cell in (Cell[])[place, new(place.X + 1, place.Y), new(place.X, place.Y + 1), new(place.X + 1, place.Y + 1)])
            if (field.GetEntity(cell) is { IsNull: false } other)
                field.DestroyEntity(other, immediately: true);
        var hidden = Game.HomeWorld.CreateEntity(States.KindOf(kind));
        hidden.Set(new Position(place));
        hidden.Set(new Level(1));
        field.AddEntity(hidden);
        _player.Wait(1);

        Assert.True(hidden.Match(out Size footprint));
        var middle = field.MiddleOf(place, footprint);
        // Proves the setup first: the topmost hit has to belong to something else, or the test
        // would say nothing about hidden things.
        var front = Hits.Topmost(middle)!.Object.GetInParents<IColliderEntity>()!.GetEntity();
        Assert.NotEqual(hidden, front);
        Assert.Equal(takesTap ? hidden : front, field.GetTouched(middle));
        Assert.Equal(table, field.GetTouched(field.MiddleOf(corner.Value, size)));

        // Lines of dialogue are heard out until none comes within 2, since one left over would
        // take the press that follows.
        while (_player.Happens(static () => GamePlayer.Line != null, atMost: 2))
            _player.HearLine();

        // A source of energy takes a tap even while something is being placed, which ends that.
        front.Set(new GenerateEnergyBalance());
        _player.LookAt(table);
        _player.Hand.MoveTo(GamePlayer.ToPixel(middle));
        _player.Hand.Press();
        // Long enough to count as a hold. The Move component then tells whether the hold has
        // picked the thing up.
        _player.Wait(1.5);
        _player.Hand.Release();
        Assert.Equal(takesHold, hidden.Has<Move>());
    }

    [Fact]
    public void Three_beds_are_sown_with_one_drag_grow_in_sight_and_are_harvested_with_another()
    {
        _player.StartIn(ThreeBeds);
        var turnips = Held("turnip");
        Stroke();
        Assert.Equal(3, Beds.Length);
        Assert.All(Beds, bed => Assert.EndsWith("turnip_1", CropOn(bed)));
        // The stock is unchanged after sowing, so seeds cost nothing here.
        Assert.Equal(turnips, Held("turnip"));

        // A killed game restarts from what was saved, so the sowing has to be written before it is
        // ended.
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromSeconds(35), killed: true);
        _player.Wait(1);
        Assert.All(Beds, bed => Assert.EndsWith("turnip_2", CropOn(bed)));
        // About 60 seconds have passed since sowing by now, 35 of them with the game closed, and
        // both kinds count towards growth.
        _player.Wait(25);
        Assert.All(Beds, bed => Assert.EndsWith("turnip_3", CropOn(bed)));

        Stroke();
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.Zero, killed: true);
        // Three beds give two turnips and one experience apiece, hence 6 and 3. The restart before
        // this shows that the harvest was saved too.
        Assert.Equal((turnips + 6, 3), (Held("turnip"), Held("experience")));
        Assert.All(Beds, bed => Assert.Null(CropOn(bed)));
    }

    [Fact]
    public void A_seed_passes_over_a_ripe_bed_and_one_that_is_being_built()
    {
        _player.StartIn(ThreeBeds);
        // A session without a Timer is a ripe crop, and one with a Timer still grows. The last
        // assertion uses the same sign: the freshly sown first bed alone has a Timer.
        Beds[1].Add(new GardenFieldSession("wheat"));
        Beds[2].Add(new BuildStage());
        Stroke();
        Assert.Equal(["turnip", "wheat", null], Beds.Select(bed => bed.Match(out GardenFieldSession crop) ? crop.Resource : null));
        Assert.Equal([true, false, false], Beds.Select(bed => bed.Has<Timer>()));
    }

    [Fact]
    public void The_sickle_spares_what_still_grows_and_a_harvest_without_room_lies_on_the_field()
    {
        _player.StartIn(States.Ripe("wheat") + States.FullStorage);
        // Turns the second of the two ripe beds into a growing one, so a single stroke meets both
        // cases.
        Beds[1].Add(new Timer(60));
        var lying = Game.CurrentWorld.Group<GiftResource>().GetCount();
        Stroke();
        Assert.Equal([false, true], Beds.Select(bed => bed.Has<GardenFieldSession>()));
        // One bed was harvested into a full storage, so exactly one gift more lies on the field.
        Assert.Equal(lying + 1, Game.CurrentWorld.Group<GiftResource>().GetCount());
        Assert.Contains(Strings.Get("common/nospaceinstorage"), GamePlayer.TextsOf(Game.Gui!));
    }

    /// <summary>
    /// With two uses left a tap leaves one. The last use at level 3 sinks the spring to level 2
    /// with 14 uses. At level 1 there is nothing lower, so it stays with 0 and neither timer nor
    /// bubble starts.
    /// </summary>
    [Theory]
    [InlineData(3, 2, 3, 1, true)]
    [InlineData(3, 1, 2, 14, true)]
    [InlineData(1, 1, 1, 0, false)]
    public void A_spring_gives_so_many_times_and_then_sinks_a_level(int level, int left, int levelAfter, int leftAfter, bool goesOn)
    {
        _player.StartIn(States.AtLevel(30) + States.BuildingStanding("simmer", level));
        var (spring, energy) = (GamePlayer.Thing("simmer"), Held("energy"));
        spring.Set(new VazuZududuv.Index(left));
        _player.Wait(0.5);
        // Read before the tap, which takes the session away.
        var revenue = new Multi<GenerateSession>(spring)[0].Revenue.Count;
        _player.Tap(spring);
        _player.Wait(0.5);
        spring.Match(out Level now, out VazuZududuv.Index index);
        Assert.Equal((energy + revenue, levelAfter, leftAfter, goesOn), (Held("energy"), now.Value, index.Value, spring.Has<Timer>()));
        Assert.Null(GamePlayer.Find<UpgradeWindow>());
        Assert.Equal(goesOn, spring.Has<GenerateCooldownBubble>());
    }

    /// <summary>The arrows of the upgrade window lead to it while its last energy still waits.</summary>
    [Fact]
    public void A_spring_that_is_being_upgraded_does_not_sink()
    {
        _player.StartIn(States.AtLevel(30) + States.BuildingStanding("simmer", 3));
        var spring = GamePlayer.Thing("simmer");
        spring.Set(new VazuZududuv.Index(1));
        _player.Wait(0.5);
        UpgradeWindow.LevelUp(spring);
        // One use is left, so this tap would sink an idle spring from level 3 to 2. The waiting
        // energy is taken, yet the upgrade goes on and ends at level 4 with 22 uses.
        _player.Tap(spring);
        _player.Wait(0.5);
        Assert.False(spring.Has<Multi<GenerateSession>>());

        _player.Away(TimeSpan.FromHours(2));
        _player.Wait(0.5);
        Assert.True(spring.Match(out Level level, out VazuZududuv.Index index));
        Assert.Equal((4, 22), (level.Value, index.Value));
    }

    [Fact]
    public void A_spring_that_sinks_gives_back_what_was_handed_over_for_the_next_level()
    {
        // Starting without coins makes the 60 at the end exactly what was returned. The goal must
        // also count as unpaid again, or the next upgrade would be had for nothing.
        _player.StartIn(States.AtLevel(30) + States.BuildingStanding("simmer", 2) + States.Owning("coin", 0));
        var spring = GamePlayer.Thing("simmer");
        spring.Set(new VazuZududuv.Index(1));
        spring.Set(new UpgradeCompletedGoal([2]));
        _player.Tap(spring);
        _player.Wait(0.5);
        Assert.Equal((60, false), (Held("coin"), UpgradeDialogGoalSlot.IsPaid(spring, 2)));
    }

    [Fact]
    public void Berries_cost_energy_and_without_it_the_player_is_offered_some()
    {
        // Picking costs 3 energy and yields 2 berries, as 7 falling to 4 shows below. With 2 he is
        // one short, so the offer opens and both stocks stay as they were.
        _player.StartIn(States.AtLevel(3) + States.BuildingStanding("berry_bush", 1) + States.Owning("energy", 2));
        var bush = GamePlayer.Things("berry_bush").Last();
        _player.Wait(0.5);
        _player.Tap(bush);
        _player.WaitFor<BuyManaDialog>();
        Assert.Equal((2, 0), (Held("energy"), Held("berry")));
        Assert.DoesNotContain(Strings.Get("common/nospaceinstorage"), GamePlayer.TextsOf(Game.Gui!));

        _player.Escape();
        Resource.SetValue(Game.Settings.Resources.Energy, 7);
        _player.Tap(bush);
        _player.Wait(1);
        Assert.Equal((4, 2), (Held("energy"), Held("berry")));
        // The picked bush is a thing of another kind, whose timer is running.
        Assert.True(GamePlayer.Thing("berry_bush_picked").Has<Timer>());
    }
}
