/*
 * Tests paying for building stages, levels, repairs and recipes, and what the player sees before,
 * during and after the work. Most tests set up a state, open the upgrade window with Open, pay
 * through Pay or the hand-over button, and compare resources, levels and picture names. Kill saves
 * and restarts the game between steps to prove that progress survives. Further tests cover when
 * the camera and the arrow turn to a building, and how views behave while work goes on.
 */
using System.Numerics;

namespace Tests;

/// <summary>Stages, levels and ruins are paid for in the upgrade window, piece by piece.</summary>
public sealed class UpgradeStory : PlayerTest
{
    const string HandOver = "gui/upgrade/hand_over";

    static Entity House => GamePlayer.Thing("house");

    /// <summary>
    /// Zero stands for a thing without a level, such as a building whose stages are unfinished.
    /// </summary>
    static int LevelOf(Entity thing) => thing.Match(out Level level) ? level : 0;

    static string PictureOf(Entity thing) => thing.Match(out PrefabView view) ? view.Object.GetInChildren<SpriteRenderer>()!.Sprite!.Name : "";

    /// <summary>
    /// Searched anew on each use, so after a restart or a change of building the slots belong to
    /// the window now on screen.
    /// </summary>
    static List<UpgradeDialogGoalSlot> Slots => Stage.Root.GetAllInChildren<UpgradeDialogGoalSlot>();

    /// <summary>
    /// The extra 0.6 seconds let the window settle before its contents are read or pressed.
    /// </summary>
    UpgradeWindow Open(Entity thing)
    {
        _player.Tap(thing);
        var window = _player.WaitFor<UpgradeWindow>();
        _player.Wait(0.6);
        return window;
    }

    void Pay(int slot) => _player.Tap(Slots[slot].ActionButton.Object.GetInChildren<Button>()!);

    /// <summary>
    /// Waiting for the save first matters, since a kill drops whatever was not yet written. The
    /// seconds are the time that passes while the game is closed.
    /// </summary>
    void Kill(int seconds = 1)
    {
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromSeconds(seconds), killed: true);
        _player.Wait(0.5);
    }

    [Fact]
    public void A_building_gives_its_room_as_soon_as_its_last_stage_is_done()
    {
        _player.StartIn(States.BuildingAtWork("altar", 2, seconds: 2));
        // Room is measured while the stage is still at work, so the gain of 6 can come only from
        // its completion.
        var room = Held("dishes_capacity");
        _player.WaitFor(() => !GamePlayer.Thing("altar").Has<BuildStage>());
        Assert.Equal(room + 6, Held("dishes_capacity"));
        _player.WaitForCounters();
    }

    /// <summary>
    /// Stock is set to show the exact costs: 7 sticks leave 1 after the first stage, so it takes 6,
    /// while 6 wood and 4 stones are used up by the second.
    /// </summary>
    [Fact]
    public void The_lean_to_goes_up_in_two_stages_and_no_kill_loses_what_was_handed_over()
    {
        _player.StartIn(States.Owning("sticks", 7) + States.Owning("wood", 6) + States.Owning("stones", 4));
        _player.LookAt(House);
        _player.Wait(1);
        Assert.True(House.Match(out RestoreBubble bubble));
        _player.Tap(bubble.Object.GetInChildren<Button>()!);
        _player.Press(HandOver);
        _player.Wait(1);
        Assert.Equal(1, Held("sticks"));
        Assert.True(House.Has<BuildingDust>());
        // While work runs, the house must not stay selected or invite another upgrade.
        Assert.False(House.Has<Select>() || House.Has<CanUpgradeView>() || bubble.Object.IsActive);
        _player.Wait(7);
        Assert.EndsWith("house_2_frame", PictureOf(House));
        Assert.Null(GamePlayer.Find<BuildingDust>());

        Open(House);
        Pay(0);
        // The kill falls between the two payments. The reopened window must show the first slot as
        // paid and the second as open, or the player would pay twice.
        Kill();
        Open(House);
        Assert.Equal([true, false], Slots.Select(slot => slot.IsDone));
        Pay(1);
        Kill();
        Assert.True(House.Has<BuildSession>());
        // A minute away outlasts the work, so the stage has to finish from the time that passed
        // while the game was closed.
        Kill(seconds: 60);
        _player.Wait(2);

        Assert.EndsWith("house_3_finished", PictureOf(House));
        Assert.False(House.Has<BuildStage>() || House.Has<RestoreBubble>());
        Assert.Equal((1, 0, 0), (LevelOf(House), Held("wood"), Held("stones")));
    }

    [Fact]
    public void What_is_lacking_is_bought_once_and_only_after_a_yes()
    {
        _player.StartIn(States.BuildingAtStage("house", 2) + States.Owning("wood", 1) + States.Owning("hard", 50) + States.AskingBeforeCrystals);
        // The slot needs 6 wood and 1 is owned, so the price in crystals is for the missing 5.
        var price = Resource.ConvertToHard("wood", 5);
        Open(House);
        Assert.Contains(price.ToString(), GamePlayer.TextsOf(Slots[0].ActionButton));
        Pay(0);
        _player.WaitFor<ConfirmHardDialog>();
        _player.Escape();
        _player.Wait(0.5);
        // Declining the question must leave both the crystals and the wood untouched.
        Assert.Equal((50, 1), (Held("hard"), Held("wood")));

        Pay(0);
        // A second click is sent straight to the slot while the first question is open. Single
        // then proves that it did not raise another dialog, which could charge the player again.
        Slots[0].OnActionButtonClick();
        _player.Answer(Assert.Single(Stage.Root.GetAllInChildren<ConfirmHardDialog>()), "yesButton");
        _player.Wait(0.5);
        Assert.Equal((50 - price, 0, true), (Held("hard"), Held("wood"), Slots[0].IsDone));

        // With no crystals left, the second slot must lead to the dialog for lacking crystals and
        // stay unpaid.
        Resource.SetValue(States.GuidOf("hard"), 0);
        Pay(1);
        _player.WaitFor<NeedHardDialog>();
        Assert.False(Slots[1].IsDone);
    }

    [Fact]
    public void A_yes_that_comes_after_the_window_has_moved_on_pays_nothing()
    {
        _player.StartIn(States.AtLevel(30) + States.BuildingAtLevel("house", 1) + States.BuildingStanding("simmer", 1) + States.Owning("hard", 500) + States.AskingBeforeCrystals);
        var window = Open(House);
        Pay(0);
        var question = _player.WaitFor<ConfirmHardDialog>();
        // The window turns to the next building while the question is still open. The late yes
        // must then neither charge crystals nor mark a slot of the building now shown.
        window.OnRightClick();
        _player.Answer(question, "yesButton");
        Assert.Equal(500, Held("hard"));
        Assert.DoesNotContain(Slots, slot => slot.IsDone);
    }

    [Fact]
    public void The_view_goes_to_what_can_be_enlarged_only_when_the_player_has_nothing_else_in_hand()
    {
        _player.StartIn(States.AtLevel(30) + States.BuildingAtLevel("house", 4) + States.Owning("energy", 100));
        _player.Wait(4);
        // Sorting by horizontal position makes the choice of the two thistles repeatable and
        // independent of the order in which the game lists them.
        var thistles = GamePlayer.Things("thistle").Where(Game.FieldView!.IsReachable).OrderBy(PlaceOf).ToList();
        _player.LookAt(thistles[0]);
        // Both are queued, so when the first is gone the player still has work in hand. The house
        // becomes ready during that work, and the camera must not leave until it is over.
        ObstacleBubble.MarkToRemove(thistles[0]);
        ObstacleBubble.MarkToRemove(thistles[1]);
        _player.WaitFor(() => !thistles[0].Exists());
        _player.Wait(0.5);
        States.ReadyFor("house").Apply();
        var view = Game.Camera!.Object.Position;
        _player.WaitFor(() => !thistles[1].Exists());
        _player.Wait(2);
        Assert.True(House.Has<CanUpgradeView>());
        // The house is already marked as ready, yet the camera has stayed within 0.1 of where it
        // was.
        Assert.Equal(0, Vector3.Distance(view, Game.Camera.Object.Position), 0.1f);

        _player.WaitFor(static () => GamePlayer.PointedThing() == House, atMost: 18);

        static float PlaceOf(Entity thing) => thing.Match(out PrefabView view) ? view.Object.Position.X : 0;
    }

    [Fact]
    public void The_view_waits_for_a_hand_that_moves_and_an_arrow_that_stands_but_not_for_a_mouse_that_trembles()
    {
        _player.StartIn(States.AtLevel(30) + States.BuildingAtLevel("house", 4));
        _player.LookAt(GamePlayer.Thing("slate"));
        _player.Wait(1);
        var view = Game.Camera!.Object.Position;
        States.ReadyFor("house").Apply();
        // Swings the pointer between 40% and 50% of the screen height, ten times over 60 frames
        // each, which counts as a hand in use and holds the camera back.
        for (var i = 0; i < 10; i++)
            _player.Hand.MoveTo(new Vector2(Screen.Width / 2f, Screen.Height * (0.4f + i % 2 * 0.1f)), frames: 60);
        Assert.Equal(0, Vector3.Distance(view, Game.Camera.Object.Position), 0.1f);

        _player.Wait(2);
        // Adds an arrow on the settings button. While it stands, the camera must not turn to the
        // house either.
        Game.Gui!.Hints.Add(new Hint(GamePlayer.Hud.SettingsButton.Object, 0));
        _player.Wait(3);
        Assert.Equal(0, Vector3.Distance(view, Game.Camera.Object.Position), 0.1f);

        // The pointer jitters by 0, 1 or 2 pixels, which must not count as movement. The loop ends
        // as soon as the arrow reaches the house, and 1100 rounds are the limit before the
        // assertion fails.
        for (var i = 0; i < 1100 && GamePlayer.PointedThing() != House; i++)
            _player.Hand.MoveTo(new Vector2(Screen.Width / 2f + i % 3, Screen.Height / 2f));
        Assert.Equal("house", GamePlayer.PointedThing().GetId());
    }

    [Fact]
    public void What_can_be_enlarged_in_plain_view_only_gets_an_arrow()
    {
        _player.StartIn(States.AtLevel(30) + States.BuildingAtLevel("house", 4));
        _player.LookAt(House);
        _player.Wait(1);
        var view = Game.Camera!.Object.Position;
        States.ReadyFor("house").Apply();
        _player.WaitFor(static () => GamePlayer.PointedThing() == House, atMost: 5);
        _player.Wait(1);
        // Exact equality is meant here: the house is already in view, so the camera may not move
        // at all.
        Assert.Equal(view, Game.Camera.Object.Position);
    }

    [Fact]
    public void An_upgrade_brings_what_its_window_promised_and_the_last_level_asks_for_nothing()
    {
        _player.StartIn(States.AtLevel(30) + States.BuildingAtLevel("house", 4) + States.ReadyFor("house"));
        _player.Wait(1);
        Assert.True(House.Has<CanUpgradeView>());
        // Read before the window opens, so the promise "now | after" can be checked against the
        // real gain of 20 once the upgrade is done.
        var energy = Held("energy_capacity");
        Assert.Contains($"{energy} | {energy + 20}", GamePlayer.TextsOf(Open(House)));
        for (var i = 0; i < 5; i++)
            _player.Press(HandOver);
        // Thirteen hours away are enough for the upgrade to end while the game is closed.
        Kill(seconds: 13 * 3600);
        _player.Wait(2);
        Assert.Equal((5, energy + 20), (LevelOf(House), Held("energy_capacity")));
        Assert.EndsWith("house_5_grand", PictureOf(House));

        // Design data may list a price for the last level, and old saves a list of what is paid.
        Game.Gui!.WindowManager.CloseAll();
        // Puts a price on the last entry and marks its first goal as paid, so the last level looks
        // ready to be upgraded. Neither opening the window nor calling LevelUp may start an
        // upgrade from that.
        FieldObjectLevel.GetLevelsFromEntity(House)![^1].NeedResources["wood"] = ResourcesSettings.CreateResourceMeta("wood", 1);
        House.Set(new UpgradeCompletedGoal([0]));
        UpgradeWindow.Open(House);
        UpgradeWindow.LevelUp(House);
        Assert.False(House.Has<Upgrading>());
        _player.Tap(House);
        _player.Wait(0.5);
        Assert.Null(GamePlayer.Find<UpgradeWindow>());
        Assert.Contains(Strings.Get("common/maximumlevel"), GamePlayer.TextsOf(GamePlayer.Find<PopupMessage>()!));
    }

    [Fact]
    public void Nothing_is_taken_where_it_could_not_be_noted()
    {
        _player.StartIn(States.BuildingAtStage("house", 2) + States.Owning("wood", 6));
        Open(House);

        // In the same frame, before the world gives it a new list.
        House.Remove<UpgradeCompletedGoal>();
        // Called directly instead of through a tap, which would let frames pass and give the house
        // its list back.
        Slots[0].OnActionButtonClick();
        Assert.Equal((6, false), (Held("wood"), Slots[0].IsDone));
        // The error says that there is no upgrade progress. The wood stays at 6 because the
        // payment had nowhere to be recorded.
        Assert.Contains("Нет прогресса апгрейда", Assert.Single(_player.Errors));
        _player.Errors.Clear();
    }

    [Fact]
    public void A_level_without_capacity_counts_as_nothing()
    {
        _player.StartIn(States.AtLevel(30) + States.BuildingStanding("larder", 1));
        var larder = GamePlayer.Thing("larder");
        larder.Match(out BuildingBalance balance);
        // Level 1 loses its entry altogether instead of having it set to zero. The capacity is
        // then computed again, and the window must show the full amount of level 2 as the gain.
        balance.Levels[0].CapacityContribution.Clear();
        StorageSystem.UpdateCapacity();
        var capacity = Held("storage_capacity");
        Assert.Contains($"{capacity} | {capacity + balance.Levels[1].CapacityContribution["storage_capacity"].Count}", GamePlayer.TextsOf(Open(larder)));
    }

    [Fact]
    public void An_island_makes_good_what_it_lacks_for_its_own_ruins_but_not_for_the_larder_at_home()
    {
        _player.StartIn(States.ReadyToSail + States.AtLevel(9) + States.BuildingStanding("larder", 1));
        // Fetched before sailing, while the home world is the current one.
        var larder = GamePlayer.Thing("larder");
        _player.SailTo(States.FirstIsland);
        var stove = GamePlayer.Thing("teaspoon_stove");
        // Looks for a rare resource that may be topped up in both ways of asking, so a refusal for
        // the larder can't be blamed on the resource.
        var rare = Game.Settings.Group<RareResourceTag>().Enumerate<Settings>().Select(found => found.Component1.Value)
            .First(kind => Resource.CanAddMissing(kind) && Resource.CanAddMissing(kind, findPath: true, null));
        // The larder comes first because both rounds read the same stock: it must still be 0 after
        // the larder, and becomes 2 through the stove.
        foreach (var (thing, given) in new[] { (larder, 0), (stove, 2) })
        {
            Assert.True(UpgradeWindow.TryGetStep(thing, out var step));
            var need = ResourcesSettings.CreateResourceMeta(rare, 2);
            // The step is changed in place before the window opens, so that the window finds 2 of
            // the rare resource missing.
            step.NeedResources[need.Name] = need;
            UpgradeWindow.Open(thing, isStorage: thing == larder);
            _player.WaitFor<UpgradeWindow>().Close(hard: true);
            _player.Wait(0.5);
            Assert.Equal(given, Resource.GetValue(rare));
        }
    }

    /// <summary>
    /// The three cases lie around the larder's limit: player level 6 is one short of the required
    /// 7, level 7 suffices, and a larder at its last level shows no text at all.
    /// </summary>
    [Theory]
    [InlineData(6, 1, "common/required_level", false)]
    [InlineData(7, 1, "gui/upgrade/button", true)]
    [InlineData(40, int.MaxValue, null, false)]
    public void The_upgrade_button_of_a_window_leads_on_only_when_a_level_can_begin(int playerLevel, int level, string? text, bool leadsOn)
    {
        _player.StartIn(States.AtLevel(playerLevel) + States.BuildingStanding("larder", 1));
        var larder = GamePlayer.Thing("larder");
        // The minimum turns int.MaxValue into the larder's last level, whatever the length of its
        // list.
        larder.Set(new Level(Math.Min(level, FieldObjectLevel.GetLevelsFromEntity(larder)!.Count)));
        var window = _player.OpenStorage();
        var button = Pool.GetInstance(AddressableResources.LoadPrefab<UpgradeBuildingButton>("Pieces/UpgradeButton")!, window.Object);
        button.Init(window, larder);
        Assert.Equal(text == null ? "" : Strings.Get(text, ("level", "7")), GamePlayer.TextsOf(button));

        if (text != null)
            _player.Tap(button.Object.GetInChildren<Button>()!);
        _player.Wait(1);
        // Exactly one of the two must be open: the upgrade window replaces the storage dialog, or
        // the storage dialog stays.
        Assert.Equal((leadsOn, !leadsOn), (GamePlayer.Find<UpgradeWindow>() != null, GamePlayer.Find<StorageDialog>() != null));
    }

    [Fact]
    public void The_bell_is_mended()
    {
        _player.StartIn(States.ReadyFor("home_bell"));
        _player.Wait(1);
        var bell = GamePlayer.Thing("home_bell");
        Open(bell);
        _player.Press(HandOver);
        _player.Press(HandOver);
        _player.Wait(8);
        Assert.EndsWith("home_bell_2_mended", PictureOf(bell));
        Assert.False(bell.Has<RestoreBubble>() || bell.Has<UpgradeCompletedGoal>());
    }

    [Fact]
    public void The_arrows_lead_round_what_can_be_upgraded()
    {
        _player.StartIn(States.AtLevel(9) + States.BuildingAtLevel("house", 1) + States.BuildingStanding("simmer", 1) + States.BuildingStanding("sawpit", 1));
        var window = Open(House);
        var first = GamePlayer.TextsOf(window);
        var seen = new List<string>();
        // Steps right until the first text comes round again. The limit of 20 stops a ring that
        // never closes, and the assertion after the loop then fails.
        do
        {
            _player.Answer(window, "_buttonRight");
            seen.Add(GamePlayer.TextsOf(window));
        }
        while (seen[^1] != first && seen.Count < 20);

        Assert.Equal(first, seen[^1]);
        // The simmer must turn up once per round, while the sawpit, which also stands on the
        // field, must be passed over.
        Assert.Single(seen, text => text.Contains(Strings.Name("simmer")));
        Assert.DoesNotContain(seen, text => text.Contains(Strings.Name("sawpit")));
        _player.Answer(window, "_buttonLeft");
        // The last entry is the starting building again, so one step left has to show the entry
        // before it.
        Assert.Equal(seen[^2], GamePlayer.TextsOf(window));
        _player.Escape();
        _player.Wait(0.5);
        Assert.False(Game.HomeWorld.Group<Select>().HasEntities());
    }

    [Fact]
    public void A_stage_of_a_building_can_be_won_in_a_mini_game()
    {
        _player.StartToIsland();
        // Gives the first level a mini game, so that tapping the house leads to a board. Solving
        // it must raise the level without any payment.
        FieldObjectLevel.GetLevelsFromEntity(House)![0].MiniGame = FieldObjectLevel.MiniGameType.Swipe;
        _player.Tap(House);
        _player.SolveBoard();
        _player.Wait(6);
        Assert.Equal(2, LevelOf(House));
    }

    [Fact]
    public void A_recipe_is_unlocked_over_two_sittings()
    {
        _player.StartIn(States.Owning("spice", 3) + States.Owning("plate", 5));
        var stew = States.GuidOf("pepper_stew");
        // Each sitting hands over one part and then restarts. The recipe must still be locked at
        // the start of the second, and the final stock shows a total cost of 3 spice and 4 plates.
        for (var sitting = 0; sitting < 2; sitting++)
        {
            Assert.True(Resource.IsLocked(stew));
            UnlockResourceDialog.Open(House, ResourcesSettings.CreateResourceMeta(stew, 1));
            _player.Press(HandOver);
            Kill();
        }
        Assert.Equal((false, 0, 1), (Resource.IsLocked(stew), Held("spice"), Held("plate")));
    }

    [Fact]
    public void A_kitchen_smokes_only_while_it_cooks_also_with_a_new_picture()
    {
        _player.StartIn(States.BuildingStanding("kitchen", 1));
        var kitchen = GamePlayer.Thing("kitchen");
        kitchen.Match(out BuildingLevelView view);
        // Looks the session view up on each call, because a level change swaps the picture
        // together with its smoke.
        bool Smokes() => view.Object.GetInChildren<BuildingSessionView>()!.Object.GetAllInChildren<ParticleSystem>().Exists(smoke => smoke.IsEmitting);
        Assert.False(Smokes());

        // The second and the third picture come out of the pool as they went in: smoking.
        foreach (var level in new[] { 2, 1, 2 })
        {
            // Starts the smoke on the view alone, with no cooking behind it, so updating the view
            // to the new level has to end with the smoke off.
            view.StartSession();
            Assert.True(Smokes());
            kitchen.Set(new Level(level));
            view.UpdateView(kitchen);
            Assert.False(Smokes());
        }
    }

    [Fact]
    public void An_order_sets_the_mill_going_and_lights_its_window()
    {
        _player.StartIn(States.BuildingStanding("windmill", 1));
        var mill = GamePlayer.Thing("windmill");
        mill.Match(out MillVint sails, out PrefabView view);
        Assert.Null(view.Object.GetInChildren<BuildingWork>());

        // The order is added directly as a component, so the sails and the lit window must follow
        // from the session itself.
        mill.Add(new ProductionSession("flour", 1));
        _player.Wait(1.5);
        var before = sails.Object.LocalAngle;
        _player.Wait(1);
        // The sails turn towards smaller angles, about 50 degrees a second. Adding 360 before the
        // remainder handles the wrap: from 20 to 330 gives (20 - 330 + 360) % 360 = 50.
        Assert.InRange((before - sails.Object.LocalAngle + 360) % 360, 48, 52);
        Assert.Equal(1, view.Object.GetInChildren<BuildingWork>()!.Object.Get<SpriteRenderer>()!.Color.A);
    }

    [Fact]
    public void A_present_keeps_its_bubble_although_it_cant_be_paid()
    {
        _player.StartIn(States.ShortOfEverything);
        // The first thistle becomes the present. Skipping it ensures that the other one, which has
        // to be within reach, is a different thistle.
        var (present, other) = (GamePlayer.Things("thistle")[0], GamePlayer.Things("thistle").Skip(1).First(Game.FieldView!.IsReachable));
        present.Set(new ShowBubbleReturnPresent());
        present.Set(new ShowBubble());
        other.Set(new ShowBubble());
        _player.Wait(0.1);
        Assert.True(present.Match(out ObstacleBubble bubble));
        Assert.False(other.Has<ObstacleBubble>());

        // Energy alone decides about the ordinary bubble: it appears with 50 and goes again with
        // 0.
        Resource.SetValue(States.GuidOf("energy"), 50);
        _player.Wait(0.1);
        Assert.True(other.Has<ObstacleBubble>());
        Resource.SetValue(States.GuidOf("energy"), 0);
        _player.Wait(0.1);
        Assert.False(other.Has<ObstacleBubble>());
        // Comparing with the first bubble shows that the present kept the same one throughout, and
        // did not lose it and get a new one.
        Assert.True(present.Match(out ObstacleBubble later) && later == bubble);
    }
}
