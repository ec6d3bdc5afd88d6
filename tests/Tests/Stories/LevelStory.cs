/*
 * Checks when the player's level rises, when the level-up dialog celebrates it, and that the
 * reward is paid exactly once. A test starts a GamePlayer from a composed State and gives
 * experience through Earn or States.EarnLevel. Watch then awaits the dialog and reads both its
 * pages, and Continue closes it. The level rises before the dialog appears, but the crystals,
 * "hard", are paid only when it is closed, so Kill between Watch and Continue must bring the
 * dialog back. AssertAtRest compares the final balance with the amounts on display.
 */
using System.Numerics;

namespace Tests;

/// <summary>Experience and buildings raise the level; its reward is paid once, whatever comes between.</summary>
public sealed class LevelStory : IDisposable
{
    /// <summary>
    /// Story and lessons are not switched on here. Tests that need the story set FollowsTheStory
    /// before StartIn.
    /// </summary>
    readonly GamePlayer _player = new();

    static int PlayerLevel => Game.PlayerProfile.GetPlayerLevel();

    /// <summary>
    /// Books the experience directly, without a star on the field. Tests about picking up stars use
    /// States.Lying instead.
    /// </summary>
    static void Earn(int experience) => Resource.Add(States.GuidOf("experience"), experience, "story", IncomeSource.Reward);

    /// <summary>
    /// Looked up anew at each use and null while no dialog is open, so it serves as a condition to
    /// wait for.
    /// </summary>
    static LevelUpDialog? Celebration => Game.Gui!.WindowManager.TryGet(out LevelUpDialog? dialog) ? dialog : null;

    /// <summary>
    /// The panel's texts joined by bars, such as "70 / 70 | ! | 2" when the experience is full but
    /// the level cannot rise yet.
    /// </summary>
    static string Panel => GamePlayer.TextsOf(GamePlayer.Find<ExperiencePanel>()!);

    /// <returns>The texts of both pages.</returns>
    (string First, string Second) Watch(int level)
    {
        // Leaves the dialog open on its second page, so the reward is still unpaid when Watch
        // returns. The pauses let each page finish before its texts are read.
        _player.WaitFor(() => Celebration != null, atMost: 15);
        var dialog = Celebration!;
        Assert.Equal(level, dialog.Level);
        _player.Wait(4);
        var first = GamePlayer.TextsOf(dialog);
        _player.Press("gui/level_up/tap");
        _player.Wait(4);
        return (first, GamePlayer.TextsOf(dialog));
    }

    void Continue()
    {
        _player.Press("gui/level_up/continue");
        _player.Wait(0.3);
    }

    void AssertAtRest(int hard)
    {
        _player.Wait(5);
        // Compares the amount owned with the amount displayed, so a reward that is booked but
        // never reaches the counter fails as well.
        Assert.Equal((hard, hard), (Held("hard"), Resource.GetValueView(States.GuidOf("hard"))));
        Assert.Equal(Held("experience"), Resource.GetValueView(States.GuidOf("experience")));
        Assert.False(Game.Gui!.WindowManager.HasOpen() || Game.FieldView!.Gui!.IsHidden || LevelUpDialog.WaitForLevelUp);
    }

    void Kill()
    {
        // The save comes first, so that the game returns to the very moment of the kill and not to
        // an earlier one.
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromSeconds(1), killed: true);
    }

    void HandOver(Entity building)
    {
        _player.Tap(building);
        _player.WaitFor<UpgradeWindow>();
        _player.Wait(0.6);
        // Each material is handed over by its own button, and the building work then starts by
        // itself.
        foreach (var slot in Stage.Root.GetAllInChildren<UpgradeDialogGoalSlot>())
            _player.Tap(slot.ActionButton.Object.GetInChildren<Button>()!);
        // The start has to be seen first. Without this wait the next one would be met at once,
        // before the work had begun.
        _player.WaitFor(building.Has<BuildSession>, atMost: 3);
        _player.WaitFor(() => !building.Has<BuildSession>());
        _player.Wait(1);
    }

    /// <summary>
    /// The house takes two stages: the first leaves the player at level 1, and only the second
    /// completes what level 2 asks for.
    /// </summary>
    [Fact]
    public void Building_the_lean_to_brings_the_second_level()
    {
        _player.StartIn(States.ShortOfEverything + States.Owning("sticks", 6) + States.Owning("wood", 6) + States.Owning("stones", 4));
        HandOver(GamePlayer.Thing("house"));
        Assert.Equal(1, PlayerLevel);
        HandOver(GamePlayer.Thing("house"));

        // The house has changed in the dust, and can be looked at.
        _player.Wait(1.5);
        // The level counts at once, while the celebration holds back for at least the 2.5 seconds
        // since the work ended, one in HandOver and 1.5 here.
        Assert.Equal((2, null), (PlayerLevel, Celebration));
        var (first, second) = Watch(2);
        // The level has already taken its 12 points, so they are added back to what is left: with
        // 5 left over, the page reads 17/12.
        Assert.Contains($"<#8BC94D>{12 + Held("experience")}</color>/12", first);
        Assert.Contains("The Long Table", second);
        Assert.Contains("Wheat", second);
        // Crystals are still unpaid here, whereas energy is already full before the player
        // continues.
        Assert.Equal(0, Held("hard"));
        Assert.True(Resource.GetEntity(States.GuidOf("energy")).Match(out Maximum maximum) && Held("energy") == maximum.Value);

        Continue();
        AssertAtRest(hard: 3);
        Assert.Equal(5, Held("wood"));
        Assert.Equal($"{Held("experience")} / 70 | 2", Panel);
    }

    /// <summary>
    /// Experience alone is not enough. At 70 of 70 the level stays at 2 until the table is
    /// finished, and the panel shows an exclamation mark.
    /// </summary>
    [Fact]
    public void A_level_waits_for_its_building_and_find_leads_there()
    {
        _player.StartIn(States.AtLevel(2) + States.BuildingAtStage("altar", 2) + States.Owning("wood", 6) + States.Owning("sticks", 8));
        var table = GamePlayer.Thing("altar");
        Earn(70);
        _player.Wait(3);
        Assert.Equal((2, "70 / 70 | ! | 2"), (PlayerLevel, Panel));

        _player.Tap(GamePlayer.Find<ExperiencePanel>()!);
        // The player's materials are counted in the row, which reads 6/6 and 8/8 because the State
        // gives exactly what is needed.
        Assert.Contains("The Long Table | <#8BC94D>6</color>/6 | <#8BC94D>8</color>/8", GamePlayer.TextsOf(_player.WaitFor<OlimpProgressionDialog>()));
        _player.Press("gui/progression/find");
        _player.Wait(1);
        AssertArrowAt(table);

        // No further experience is given, so finishing the building must itself trigger the level
        // that was held back.
        HandOver(table);
        Assert.Contains("The Long Table", Watch(3).First);
    }

    /// <summary>
    /// The dialog must not disturb a busy player. It opens at the first rest and then not again
    /// during the same level.
    /// </summary>
    [Fact]
    public void With_full_experience_each_star_says_so_and_the_way_up_opens_once_a_level_when_the_player_rests()
    {
        _player.StartIn(States.AtLevel(9));
        Earn(Game.BalanceManager.Profile.GetXpForLevelUp(9));
        for (var i = 0; i < 4; i++)
        {
            PickStar();
            // Ten moves at half-second intervals, between x 400 and 600, keep the hand busy for
            // five seconds after each star.
            for (var step = 0; step < 10; step++)
            {
                _player.Hand.MoveTo(new Vector2(400 + step % 2 * 200, 500));
                _player.Wait(0.5);
            }
            Assert.Null(GamePlayer.Find<OlimpProgressionDialog>());
        }
        _player.WaitFor<OlimpProgressionDialog>(atMost: 3);
        _player.Wait(1);
        _player.Escape();
        // Now the hand rests for as long as it moved before, yet the dialog stays away, because it
        // has already been shown on this level.
        for (var i = 0; i < 4; i++)
        {
            PickStar();
            _player.Wait(5);
            Assert.Null(GamePlayer.Find<OlimpProgressionDialog>());
        }

        void PickStar()
        {
            // The message of the previous star must be gone, or the check below could be met by
            // the old one.
            Assert.Null(GamePlayer.Find<PopupMessage>());
            States.Lying("experience", 1).Apply();
            _player.Clear(GamePlayer.Thing("drop_experience"));
            Assert.Contains(Strings.Get("common/xp_olympus_is_full_short"), GamePlayer.TextsOf(GamePlayer.Find<PopupMessage>()!));
        }
    }

    /// <summary>
    /// The first row asks for an upgrade of a house that stands. The second asks for a kitchen that
    /// has not been built, so the hint has to point to the shop button.
    /// </summary>
    [Theory]
    [InlineData(7, "house")]
    [InlineData(3, null)]
    public void Find_leads_to_an_upgrade_on_the_field_and_to_the_shop_for_what_is_not_there(int level, string? building)
    {
        // The later State lowers the house to level 1, which makes its upgrade the thing still
        // missing.
        _player.StartIn(States.BuiltUpTo(level - 1) + States.BuildingAtLevel("house", 1) + States.AtLevel(level));
        OlimpProgressionDialog.Open(false);
        var row = _player.WaitFor<OlimpProgressionDialog>().Object.GetAllInChildren<OlimpProgressionDialogItem>()
            .Single(row => row.OlimpProgressionItemInfo.Entity.GetId() == (building ?? "kitchen"));
        // The button that leads to the place is the last one in the row.
        _player.Tap(row.Object.GetAllInChildren<Button>()[^1]);
        _player.Wait(1);
        if (building != null)
            AssertArrowAt(GamePlayer.Thing(building));
        else
            Assert.Equal(Game.FieldView!.Gui!.BuildButton.Object.Position.X, GamePlayer.Find<HintGui>()!.Object.Position.X, 0.2f);
    }

    /// <summary>
    /// The present level is mentioned only when more than one upgrade is missing: from 2 to 4 it
    /// is, from 3 to 4 it is not.
    /// </summary>
    [Theory]
    [InlineData(2, "The Slow Mill, level 4 (now 2)")]
    [InlineData(3, "The Slow Mill, level 4")]
    public void An_asked_for_upgrade_says_how_far_away_it_is(int present, string name)
    {
        _player.StartIn(States.BuiltUpTo(35) + States.BuildingAtLevel("windmill", present) + States.AtLevel(36));
        OlimpProgressionDialog.Open(false);
        // The bar marks the end of the name. Without it "level 4" would also match "level 4 (now
        // 2)", and the second row would prove nothing.
        Assert.Contains($"{name} |", GamePlayer.TextsOf(_player.WaitFor<OlimpProgressionDialog>()));
    }

    static void AssertArrowAt(Entity building)
    {
        Assert.False(Game.Gui!.WindowManager.HasOpen());
        Assert.True(building.Match(out PrefabView view));
        // The middle of the collider is taken, since the origin of a building need not lie in its
        // middle. The camera is allowed a wider tolerance than the arrow.
        var middle = view.Object.GetInChildren<Collider>()!.Bounds.Center.X;
        Assert.Equal(middle, GamePlayer.Find<HintGui>()!.Object.Position.X, 0.2f);
        Assert.Equal(middle, Game.Camera!.Object.Position.X, 0.5f);
    }

    /// <summary>
    /// One income raises at most one level. Of 82 points level 2 takes 12 and leaves 70, which
    /// would already pay for level 3. Only the next point brings it: 71 less 70 leaves 1.
    /// </summary>
    [Fact]
    public void Two_levels_in_one_moment_are_celebrated_and_paid_one_after_the_other()
    {
        _player.StartIn(States.ShortOfEverything + States.BuildingAtLevel("altar", 1));
        Earn(12 + 70);
        Assert.Equal((2, 70), (PlayerLevel, Held("experience")));
        Earn(1);
        Assert.Equal((3, 1), (PlayerLevel, Held("experience")));

        Watch(2);
        Continue();
        // Only the reward of level 2 has arrived. The stones belong to level 3 and appear after
        // its own dialog has been closed.
        Assert.Equal((3, 5, 0), (Held("hard"), Held("wood"), Held("stones")));
        Assert.True(LevelUpDialog.WaitForLevelUp);
        Assert.Contains("The Kitchen", Watch(3).Second);
        Continue();
        AssertAtRest(hard: 6);
        Assert.Equal((5, 8), (Held("wood"), Held("stones")));
    }

    /// <summary>Levels took more in earlier versions.</summary>
    [Fact]
    public void Experience_for_several_levels_raises_a_grown_game_by_one_for_each_building()
    {
        // The surplus of 20000 points must not carry the level past a missing building, so each
        // round finishes one building and expects one level.
        _player.FollowsTheStory = true;
        _player.StartIn(States.PlayedTo(30) + States.Owning("experience", 20000));
        Kill();
        for (var level = 31; level <= 33; level++)
        {
            _player.Listen();
            Assert.Equal(level - 1, PlayerLevel);
            // Single demands that exactly one requirement is open. The crystals are noted before
            // the level rises, for the comparison at the end of the round.
            var (asked, crystals) = (Game.Olimp.GetOlimpProgressionItemInfos().Single(), Held("hard"));
            var building = GamePlayer.Thing(asked.Entity.GetId()!);
            // Puts the building one level below the target with an upgrade that ends in a second,
            // which avoids gathering materials.
            building.Set(new Level(asked.TargetLevel - 1));
            building.Set(new Upgrading());
            building.Set(new Timer(1));
            Watch(level);
            // The kill falls between the celebration and its payment, so the dialog has to come
            // again, and the sum below shows that it paid once.
            Kill();
            Watch(level);
            Continue();
            Assert.Equal(crystals + LevelRewards.Of(level)["hard"].Count, Held("hard"));
        }
    }

    /// <summary>
    /// Covers three moments for a kill: before the dialog opens, while it is open, and after it has
    /// paid. Only the last must not bring it back.
    /// </summary>
    [Fact]
    public void A_kill_before_continue_loses_no_reward_and_one_after_it_brings_no_second()
    {
        _player.StartIn(States.ShortOfEverything);
        Earn(12);
        _player.WaitForSave();
        Assert.Null(Celebration);
        _player.ComeBackAfter(TimeSpan.FromSeconds(1), killed: true);
        Watch(2);
        Kill();
        // The level survived the kill although its reward is still owed.
        Assert.Equal((2, 0), (PlayerLevel, Held("hard")));
        Watch(2);
        Continue();
        Kill();
        AssertAtRest(hard: 3);
    }

    [Fact]
    public void A_celebration_waits_for_its_turn_and_pays_also_when_it_is_escaped()
    {
        _player.StartIn(States.ShortOfEverything);
        SingletonWindowBehaviour.GetInstance<BuyBombDialog>().Open();
        Earn(12);
        _player.Wait(2);
        // An open window holds the celebration back. It follows within a second once that window
        // is closed.
        Assert.Null(Celebration);
        Game.Gui!.WindowManager.ClearQueue();
        _player.Escape();
        _player.WaitFor(() => Celebration != null, atMost: 1);
        _player.Wait(0.3);
        // Escaped after only 0.3 seconds, before the first page has finished, and the reward must
        // still be paid in full.
        _player.Escape();
        AssertAtRest(hard: 3);
    }

    [Fact]
    public void A_celebration_leaves_the_player_what_he_holds_and_the_quest_that_he_reads()
    {
        _player.FollowsTheStory = true;
        _player.StartIn(States.ShortOfEverything + States.QuestsStarted("late_for_supper"));
        _player.Listen();
        _player.Wait(5);
        Earn(12);
        _player.Tap(GamePlayer.ItemOf("late_for_supper")!);
        // The hand moves off the quest, so that what holds the celebration back is the open
        // tooltip and not a hand resting on it.
        _player.Hand.MoveTo(_player.Hand.Position + new Vector2(400, 0));
        _player.Wait(2.5);
        Assert.Equal((false, true), (Celebration != null, GamePlayer.Find<QuestTooltip>() != null));
        // From here on it is the pressed hand that delays the celebration. It has to follow within
        // half a second of the release.
        _player.Hand.Press();
        _player.Wait(2);
        Assert.Null(Celebration);
        _player.Hand.Release();
        _player.WaitFor(() => Celebration != null, atMost: 0.5);
    }

    /// <summary>
    /// Stands in for a lesson that stays active until the test ends it.
    /// </summary>
    sealed class Lesson : TutorialService
    {
        public bool IsOver;

        public override bool IsTutorialActive() => !IsOver;
    }

    [Fact]
    public void A_celebration_waits_for_the_end_of_a_lesson()
    {
        _player.StartIn(States.NewPlayer);
        // Put in place before the experience is earned, so that the celebration already finds a
        // lesson running.
        var lesson = new SceneObject("Lesson", null).Add<Lesson>();
        Game.Tutorial = lesson;
        Earn(12);
        _player.Wait(3);
        Assert.Null(Celebration);
        lesson.IsOver = true;
        _player.WaitFor(() => Celebration != null, atMost: 0.1);
    }

    /// <summary>
    /// The sawpit has both an order and an upgrade under way, which shows that the level finishes
    /// the one without touching the other.
    /// </summary>
    [Fact]
    public void A_new_level_finishes_every_order_but_no_upgrade()
    {
        _player.StartIn(States.BuiltUpTo(4) + States.Ordered("kitchen", 0, "turnip_mash", "turnip_mash", "turnip_mash") + States.Ordered("sawpit", 0, "plank"));
        _player.Wait(0.2);
        var (kitchen, sawpit) = (GamePlayer.Thing("kitchen"), GamePlayer.Thing("sawpit"));
        sawpit.Set(new Upgrading(TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(60)));
        sawpit.Set(new Timer(600));
        States.EarnLevel();
        _player.Wait(0.2);

        foreach (var building in new[] { kitchen, sawpit })
            foreach (var order in new Multi<ProductionSession>(building))
                Assert.True(order.IsDone);
        // The kitchen's timer belonged to its orders and goes with them. The sawpit's runs for the
        // upgrade and keeps its 600 seconds, while nothing is left to wait for once the upgrade is
        // done.
        Assert.False(kitchen.Has<Timer>());
        Assert.True(sawpit.Match(out Upgrading upgrading, out Timer timer));
        Assert.Equal((TimeSpan.Zero, 600), (upgrading.AfterUpgradeTimerLength, timer.Length.TotalSeconds));
    }

    /// <summary>
    /// Even when the kind allows two kitchens, the requirement is met by one.
    /// </summary>
    [Fact]
    public void One_copy_of_a_new_building_is_enough_however_many_are_allowed()
    {
        _player.StartIn(States.AtLevel(3));
        Assert.EndsWith("| 3", Panel);
        var kind = States.KindOf("kitchen");
        kind.Set(new CountOnPlayerLevel(3, 2));
        // Builds the requirement anew at each call, so it reflects the field at that moment.
        bool IsMet() => Game.Olimp.CreateOlimpProgressionItemInfo(kind, OlimpProgressionGoal.Create, 0).IsComplete;
        // Run after the change to the kind, so that the requirements are drawn up with the new
        // count.
        Game.Olimp.Initialize();
        Assert.False(IsMet());
        // A kitchen that is picked but not yet placed must not count.
        _player.Pick("kitchen");
        Assert.False(IsMet());
        _player.Escape();
        States.BuildingStanding("kitchen", 1).Apply();
        Assert.True(IsMet());
    }

    [Fact]
    public void What_the_next_level_takes_keeps_its_order_when_the_shop_marks_a_building_as_new()
    {
        _player.StartIn(States.BuiltUpTo(11) + States.AtLevel(12));
        // The result is copied into a list at once, so the order noted before cannot change along
        // with its source.
        static List<string> Order() => [.. Game.Olimp.GetRequirementsListByLevel(12)!.Select(info => $"{info.Entity.GetId()}")];
        var before = Order();
        // Proves that the mark is not there yet; otherwise both orders would be read in the same
        // state.
        Assert.False(States.KindOf("churnhouse").Has<NewShopBuilding>());
        _player.WaitFor(() => States.KindOf("churnhouse").Has<NewShopBuilding>());
        Assert.Equal(before, Order());
    }

    /// <summary>
    /// Construction stages and building levels are counted separately, so a house at stage 2 must
    /// not pass for one at level 2.
    /// </summary>
    [Fact]
    public void A_second_stage_of_construction_is_no_second_level()
    {
        _player.StartIn(States.BuiltUpTo(7) + States.BuildingAtStage("house", 2));
        States.EarnLevel();
        Assert.Equal(7, PlayerLevel);
    }

    /// <summary>
    /// Goes through the levels 2 to 40 in one game. Flaws are collected and reported together, so
    /// that one run shows them all.
    /// </summary>
    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void Every_level_can_be_reached_and_shows_its_unlocks_with_pictures_and_names(string language)
    {
        // Set before the game starts, so that it comes up in this language.
        Texts.SystemLanguage = language;
        _player.StartIn(States.NewPlayer);
        var flaws = new List<string>();
        for (var level = 2; level <= 40; level++)
        {
            States.MeetRequirements(level - 1);
            States.EarnLevel();
            _player.WaitFor(() => Celebration != null, atMost: 2);
            var dialog = Celebration!;
            // Finishes the animation of the first page at once, which spares the long pauses of
            // Watch at each level.
            Tween.CompleteAll(dialog.Object.GetInChildren<RequirementsForLevelUpDialog>()!);
            _player.Press("gui/level_up/tap");
            _player.Wait(1.1);

            var slots = dialog.Object.GetAllInChildren<LevelUpSlot>();
            // Each level must offer at least one resource and at least one unlock.
            Assert.Contains(slots, slot => slot is LevelUpRewardResource);
            Assert.Contains(slots, slot => slot is not LevelUpRewardResource);
            flaws.AddRange(from slot in slots where slot.Object.GetInChildren<EntityImage>()!.image.Sprite == null select $"{level}: no picture for {GamePlayer.TextsOf(slot)}");
            // Animations can be tied to a behaviour or to its object, so both are completed. The
            // frame after the loop lets the end positions take effect before the screen is
            // checked.
            foreach (var part in dialog.Object.GetAllInChildren<Behaviour>())
            {
                Tween.CompleteAll(part);
                Tween.CompleteAll(part.Object);
            }
            _player.Frame();
            flaws.AddRange(ScreenCheck.Run(dialog.Object).Select(flaw => $"{level}: {flaw}"));
            _player.Escape();
        }
        Assert.True(flaws.Count == 0, string.Join('\n', flaws));

        // Level 40 is the last: even with its requirements met and more experience earned, the
        // level stays.
        States.MeetRequirements(40);
        States.EarnLevel();
        Assert.Equal(40, PlayerLevel);
    }

    public void Dispose()
    {
        _player.Dispose();
        // The language is static and outlives the test. It is reset before the assertion, which
        // could otherwise throw and leave German to the tests that follow.
        Texts.SystemLanguage = "en";
        Assert.Empty(_player.Errors);
    }
}
