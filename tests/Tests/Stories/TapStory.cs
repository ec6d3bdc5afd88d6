/*
 * Drives the running game through a simulated player and checks that field objects react visibly
 * to a tap, and that a refused tap gives its reason. The broad sweeps go through IsSilent, which
 * selects one thing with Touch, looks for a reaction after a single frame with IsAnswered, and
 * then has Settle clear the screen for the next thing. The tests about blocked objects use
 * Surround to move a building into free ground and wall it in. Popups, windows and selection are
 * shared game state, so what one check leaves behind would falsify the next.
 */
namespace Tests;

/// <summary>Whatever the player taps answers at once, and what refuses says why.</summary>
public sealed class TapStory : PlayerTest
{
    /// <summary>
    /// Empty text stands for no popup, so comparing with "" tests both for absence and for wording.
    /// </summary>
    static string Popup => GamePlayer.Find<PopupMessage>() is { } popup ? GamePlayer.TextsOf(popup) : "";

    static string MessageOver(Entity thing) => thing.Match(out FlyMessageView message) ? GamePlayer.TextsOf(message) : "";

    /// <summary>
    /// Any one sign is enough: a popup, an open or queued window, a bubble, message or panel on the
    /// thing itself, or a running advertisement. A reaction that appears on another entity does not
    /// count here.
    /// </summary>
    static bool IsAnswered(Entity thing) =>
        Popup != "" || Game.Gui!.WindowManager.HasAnyWindow() || Game.Gui.WindowManager.HasAnyWindowInQueue()
        || thing.Has<FlyMessageView>() || thing.Has<ObstacleBubble>() || thing.Has<HasteBubble>() || thing.Has<WaitBubble>() || thing.Has<BaseFieldGui>()
        || thing.Has<GenerateCooldownBubble>() || Game.AdvertisingManager.IsWatching;

    /// <summary>As the field does at the end of a tap, also for what no finger could find between the others.</summary>
    void Touch(Entity thing)
    {
        // Dropping the old selection first makes a second touch of the same thing a fresh
        // selection.
        Game.FieldView!.ResetSelect();
        SelectSystem.SelectEntity(thing);
        _player.Frame();
    }

    /// <summary>
    /// Brings the game back to a state where nothing is shown, which IsSilent asserts before its
    /// next touch. A running advertisement is ended first, then the queue is emptied before the
    /// open windows are closed, so that no window is left waiting to open.
    /// </summary>
    void Settle()
    {
        _player.Wait(0.2);
        if (Game.AdvertisingManager.IsWatching)
            _player.CloseFilmEarly();
        Game.Gui!.WindowManager.ClearQueue();
        Game.Gui.WindowManager.CloseAll();
        Game.FieldView!.ResetSelect();
        // Messages and panels may take some frames to go, so this waits for them instead of
        // assuming that they vanish with the selection.
        _player.WaitFor(() => Popup == "" && !Game.CurrentWorld.Group<WithAny<FlyMessageView, BaseFieldGui>>().HasEntities());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(40)]
    public void Every_kind_of_thing_on_the_map_answers_in_the_same_frame(int level)
    {
        _player.StartIn(States.AtLevel(level));
        _player.Wait(1);
        var field = Game.FieldView!;
        // Of each kind one that can be reached and one that can't. Of what lies under cloud only the cloud can be touched.
        var things = Game.HomeWorld.Group<Position, PrefabView, Without<Multi<GenerateSession>>>().Enumerate()
            .Where(thing => thing.Has<Fog>() || !field.IsUnderFogFull(thing)).DistinctBy(thing => (thing.GetId(), field.IsReachable(thing))).ToList();
        // Guards the next assertion, which would pass without checking anything if the query found
        // no things.
        Assert.True(things.Count > 20, $"{things.Count} kinds");
        // IsSilent runs here as the filter, so things are touched and settled one after another,
        // and a failure lists the ids of all silent kinds together.
        Assert.Empty(things.Where(IsSilent).Select(thing => thing.GetId()).ToList());
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(40, 1)]
    [InlineData(40, 99)]
    public void Everything_that_can_be_built_answers_in_the_same_frame(int playerLevel, int level)
    {
        _player.StartIn(States.AtLevel(playerLevel));
        var silent = new List<string>();
        foreach (var (kind, id) in Game.Settings.Group<WithAny<BuildingBalance, DecorBalance>>().Enumerate<ID>().ToList())
        {
            // The clamp picks the highest level that exists up to the requested one: with 5
            // levels, a request for 1 gives 1 and a request for 99 gives 5. A kind with an empty
            // level list still gets 1.
            var thing = States.PutBesideTheHouse(id.Value, Math.Clamp(FieldObjectLevel.GetLevelsFromEntity(kind)!.Count, 1, level));
            // With 600 seconds on its timer, an energy generator is touched while it is still
            // counting down.
            if (thing.Has<GenerateEnergyBalance>())
                thing.Set(new Timer(600));
            _player.Wait(0.1);
            if (IsSilent(thing))
                silent.Add(id.Value);
            // Each building is removed before the next is placed, so the spot beside the house
            // does not fill up over the loop.
            Game.FieldView!.DestroyEntity(thing, immediately: false);
            _player.Frame();
        }
        Assert.Empty(silent);
    }

    /// <summary>
    /// Touches the thing and reports whether nothing answered within that one frame. The result is
    /// taken before Settle, which wipes out the very signs that IsAnswered looks for.
    /// </summary>
    bool IsSilent(Entity thing)
    {
        // A message or popup left from an earlier touch would pass for an answer to this one.
        Assert.False(thing.Has<FlyMessageView>() || Popup != "");
        Touch(thing);
        var isSilent = !IsAnswered(thing);
        Settle();
        return isSilent;
    }

    [Fact]
    public void What_is_out_of_reach_says_so_once_and_leads_from_one_obstacle_in_the_way_to_the_next()
    {
        _player.StartIn(States.AtLevel(10));
        var field = Game.FieldView!;
        var library = States.PutBesideTheHouse("library");
        // Thistles can be cleared, so this ring is an obstacle with a way through, unlike the
        // gherkin rings in the tests below.
        var ring = Surround(library, "thistle");
        _player.Wait(0.5);
        Assert.False(field.IsReachable(library));

        _player.Tap(library);
        Assert.Equal(Strings.Get("common/cannot_find_path"), MessageOver(library));
        Assert.False(library.Has<Select>());
        // The message comes first and the selection moves on later, so the blocker is looked for
        // only after a pause. Exactly one entity may then be selected with a bubble, and it must
        // belong to the ring.
        _player.Wait(1.2);
        var blocker = Assert.Single(Game.HomeWorld.Group<Select, ObstacleBubble>().Enumerate());
        Assert.Contains(blocker, ring);

        blocker.Match(out ObstacleBubble bubble);
        _player.Answer(bubble, "_actionButton");
        _player.WaitFor(() => field.IsReachable(library));
        // Once the way is open, the remembered path target has to be let go within 3 seconds, or
        // the game would go on leading towards the library.
        _player.WaitFor(() => SelectSystem.PathEntity.IsNull, 3);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(40)]
    public void Clouds_and_what_lies_behind_them_lead_to_something_within_reach_also_when_that_waits_for_a_level(int level)
    {
        _player.StartIn(States.AtLevel(level));
        var field = Game.FieldView!;
        // The && binds tighter than the ||: clouds are taken in any case, other obstacles only
        // when they are unreachable and not hidden by fog.
        var far = Game.HomeWorld.Group<Position, WithAny<Fog, Obstacle>>().Enumerate()
            .Where(thing => thing.Has<Fog>() || !field.IsReachable(thing) && !field.IsUnderFogFull(thing)).ToList();
        Assert.Empty(far.Where(thing => !field.IsReachable(field.FindBlockedEntityByPath(thing))).Select(thing => thing.GetId()).ToList());

        var cloud = far.First(thing => thing.Has<Fog>());
        Touch(cloud);
        // The blocking entity is looked up once, when the delegate is made, and only its bubble is
        // polled afterwards.
        _player.WaitFor(field.FindBlockedEntityByPath(cloud).Has<ObstacleBubble>, atMost: 0.2);
    }

    [Fact]
    public void A_decoration_out_of_reach_on_an_island_opens_no_window()
    {
        _player.StartIn(States.AtLevel(40));
        var bench = States.PutBesideTheHouse("wrong_bench");
        Surround(bench, "gherkin");
        _player.Wait(0.5);
        // The world type is switched just around the selection and one manual update, with no
        // frame in between, so the rest of the game does not run with a home field marked as an
        // island.
        Game.CurrentWorldType = WorldType.Island;
        SelectSystem.SelectEntity(bench);
        SelectSystem.Update();
        Game.CurrentWorldType = WorldType.Home;
        Assert.Equal(Strings.Get("common/cannot_find_path"), Popup);
        Assert.Null(GamePlayer.Find<UpgradeWindow>());

        // Back in the home world the same walled-in bench does open its window, which shows that
        // the refusal above came from the world type.
        _player.Wait(0.5);
        Touch(bench);
        _player.WaitFor<UpgradeWindow>();
    }

    [Fact]
    public void A_building_behind_what_can_not_be_cleared_refuses_once()
    {
        _player.StartIn(States.AtLevel(10));
        var library = States.PutBesideTheHouse("library");
        Surround(library, "gherkin");
        _player.Wait(0.5);
        Touch(library);
        // The message must still stand after 1.9 seconds and be gone 1.1 seconds later. A refusal
        // that was repeated in between would keep it on screen and fail the last assertion.
        _player.Wait(1.9);
        Assert.Equal(Strings.Get("common/cannot_find_path"), MessageOver(library));
        _player.Wait(1.1);
        Assert.False(library.Has<Select>() || library.Has<FlyMessageView>());
    }

    /// <summary>
    /// Moves the thing to the first free spot with a one-cell margin and fills that margin with 1x1
    /// obstacles of the given kind. Returns the obstacles so that callers can recognise a blocker
    /// as part of the ring.
    /// </summary>
    static List<Entity> Surround(Entity thing, string id)
    {
        var field = Game.FieldView!;
        Game.Settings.TryGet(id, out Entity kind);
        thing.Match(out Size size);
        // The thing leaves the field first so that its old cells count as free in the search, and
        // thistles and stumps are cleared away to make room.
        field.RemoveFromField(thing);
        foreach (var weed in GamePlayer.Things("thistle").Concat(GamePlayer.Things("stump")))
            field.DestroyEntity(weed, immediately: true);
        field.UpdateReachable(true);
        var room = new Cell(size.x + 2, size.y + 2);
        // Scans a 40 by 40 grid row by row, so i = 41 gives cell (1, 1). First throws if the
        // enlarged area fits nowhere.
        var corner = Enumerable.Range(0, 1600).Select(i => new Cell(i % 40, i / 40)).First(cell => field.CanAddEntity(cell, room, default));
        var position = new Position(corner.X + 1, corner.Y + 1);
        thing.Set(position);
        field.AddEntity(thing);
        var ring = new List<Entity>();
        // The loops cover the thing and its margin, and cells held by the thing are skipped. A 2x2
        // thing spans 4 by 4 cells, of which 16 - 4 = 12 get an obstacle.
        for (var x = position.x - 1; x <= position.x + size.x; x++)
            for (var y = position.y - 1; y <= position.y + size.y; y++)
                if (field.GetEntity(new Cell(x, y)) != thing)
                {
                    var part = Game.HomeWorld.CreateEntity(kind);
                    // Overrides the size that comes with the kind, so each obstacle fills exactly
                    // one cell and none overlaps its neighbour.
                    part.Set(new Size(1, 1));
                    part.Add(new Position(x, y));
                    field.AddEntity(part);
                    ring.Add(part);
                }
        // Reachability has to be computed again with the ring in place before callers ask for it.
        field.UpdateReachable(true);
        return ring;
    }

    [Fact]
    public void A_building_without_a_panel_tells_the_true_reason()
    {
        _player.StartIn(States.BesideTheHouse("larder", 2));
        _player.Wait(0.5);
        var larder = GamePlayer.Thing("larder");
        var levels = FieldObjectLevel.GetLevelsFromEntity(larder)!;
        _player.Tap(larder);
        // The list is zero-based, so index 1 is the entry of level 2, at which the larder was
        // placed.
        Assert.Equal(Strings.Get("common/next_upgrade_level", ("level", $"{levels[1].NeedLevelForUpgrade}")), Popup);
        Settle();

        larder.Set(new Level(levels.Count));
        _player.Tap(larder);
        Assert.EndsWith(Strings.Get("common/maximumlevel"), Popup);
        Settle();

        // One that nothing is asked for yet is not at its best for that.
        larder.Remove<Serializable>();
        larder.Set(new Level(1));
        _player.Tap(larder);
        Assert.Equal(("", Strings.Name(larder)), (Popup, MessageOver(larder)));
        Settle();

        larder.Set(new QuestRequirement(Guid.NewGuid()));
        _player.Tap(larder);
        // The second tap must not stack another message: Single searches the whole stage and fails
        // if there are two.
        _player.Tap(larder);
        Assert.Equal(Strings.Get("common/quest_requirement"), GamePlayer.TextsOf(Assert.Single(Stage.Root.GetAllInChildren<FlyMessageView>())));
        Assert.False(larder.Has<Select>());
    }

    [Fact]
    public void A_building_site_that_was_tapped_opens_nothing_when_its_work_ends()
    {
        _player.StartIn(States.AtLevel(5) + States.BuildingAtWork("house", 1, 3));
        _player.Wait(0.5);
        _player.Tap(GamePlayer.Thing("house"));
        // The site was tapped while work was running. When the session ends, that old tap must not
        // turn into an upgrade window or leave the haste bubble behind.
        _player.WaitFor(() => !GamePlayer.Thing("house").Has<BuildSession>());
        _player.Wait(1);
        Assert.Null(GamePlayer.Find<UpgradeWindow>());
        Assert.Null(GamePlayer.Find<HasteBubble>());
    }

    [Fact]
    public void What_changes_along_with_another_object_passes_the_tap_on()
    {
        _player.StartToIsland();
        var (follower, trigger) = (States.PutBesideTheHouse("boulder"), States.PutBesideTheHouse("thistle"));
        follower.Set(new NotInteract());
        // The two tags differ in case, "Latch" and "latch", so the tap reaches the trigger only if
        // tags are compared without regard to case.
        follower.Set(new ChangeStageToRemove("Latch", null, ChangingStageSystem.EventType.Remove));
        trigger.Set(new ObjectTag("latch"));
        _player.Wait(0.5);
        Touch(follower);
        Assert.True(trigger.Has<ObstacleBubble>() && !follower.Has<Select>());
    }
}
