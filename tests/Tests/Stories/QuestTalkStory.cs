/*
 * Checks when quest lines are spoken and how they share the screen with tooltips, windows, hints,
 * the camera and voyages. The expected lines come from the quest data through `Opening` and
 * `Ending`, and are compared as whole lists with what `_player.Listen` heard, so a lost, doubled
 * or misplaced line fails. `States.ReachGoals` meets the goals of a quest and so makes its last
 * lines due. `Dispose` fails a test that leaves errors behind, so a test that provokes some has to
 * clear them itself.
 */
using System.Numerics;
using VazuZududuv.Actions;

namespace Tests;

/// <summary>A quest is told, stands in the column, and is told to its end; one thing has the screen at a time.</summary>
public sealed class QuestTalkStory : IDisposable
{
    const string First = "late_for_supper", Second = "jack_lets_go", TappedFirst = "overdue";

    readonly GamePlayer _player = new() { FollowsTheStory = true };

    /// <summary>
    /// Asked for at each use, so that no queue from before a restart is held.
    /// </summary>
    static QuestDialogQueue Queue => Game.Quests.QuestDialogQueue;

    [Fact]
    public void A_quest_is_told_shown_paid_and_followed_by_the_next()
    {
        _player.StartToIsland();
        _player.WaitFor(() => GamePlayer.Line != null, atMost: 5);
        // Noted by hand, because Escape takes the talk past this line and `Listen` then gives only
        // the rest; it is put back in front for the comparison.
        var first = GamePlayer.Line!;
        _player.Escape();
        _player.WaitFor(() => GamePlayer.Line == null, atMost: 1);
        Assert.True(GamePlayer.Hud.IsHidden);
        Assert.Null(GamePlayer.ItemOf(First));
        Assert.Equal(2, Stage.Root.GetAllInChildren<HeroView>().Count(hero => hero.Object.GetInChildren<SpriteAnimator>()!.Renderer.Sprite != null));
        Assert.Equal(Opening(First), _player.Listen().Prepend(first));

        Assert.StartsWith("Late for Supper | Clear:\nThistle | 0/4", GamePlayer.TextsOf(_player.WaitFor<QuestTooltip>(atMost: 0.5)));
        _player.Wait(3.5);
        Assert.False(GamePlayer.Hud.IsHidden);
        // The tooltip that opened by itself has closed again during the 3.5 seconds, so the first
        // tap opens it, the second closes it and the third opens it.
        foreach (var isOpen in new[] { true, false, true })
        {
            _player.Tap(GamePlayer.ItemOf(First)!);
            _player.Wait(0.7);
            Assert.Equal(isOpen, GamePlayer.Find<QuestTooltip>() != null);
        }

        // The pointer still rests on the item.
        _player.Wait(5);
        // Five seconds are longer than the tooltip lasted when it opened by itself; opened by a
        // tap, it must still be there.
        Assert.NotNull(GamePlayer.Find<QuestTooltip>());

        States.ReachGoals(First);
        _player.Wait(0.45);
        // The 4 points are owned almost at once but not yet shown; the counter follows within the
        // next seconds, before the item goes and before anybody speaks.
        Assert.Equal((4, 0), Experience);
        _player.Wait(3.3);
        Assert.Equal((4, 4), Experience);
        Assert.Null(GamePlayer.ItemOf(First));
        Assert.Null(GamePlayer.Line);
        Assert.Equal([.. Ending(First), .. Opening(Second)], _player.Listen());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_dialogue_that_is_cut_short_is_told_again_and_a_whole_one_never(bool killed)
    {
        _player.StartIn(States.QuestsStarted(First));
        // The same is done with the first lines and the last ones: one line is heard, a restart
        // cuts the talk short, and all its lines must come again. After the next restart there
        // must be silence.
        foreach (var lines in new[] { Opening(First), Ending(First) })
        {
            _player.HearLine();
            Restart(killed);
            Assert.Equal(lines, _player.Listen());
            Restart(killed);
            Assert.Empty(_player.Listen());
            // True only in the first round, where it makes the last lines due for the second.
            // After that the quest is closed.
            if (States.QuestEntity(First).Has<IsOpen>())
                States.ReachGoals(First);
        }
        // Four restarts lie behind, and the experience has still been paid once.
        Assert.Equal((4, 4), Experience);
    }

    [Fact]
    public void A_dialogue_whose_window_is_closed_for_a_hint_begins_again()
    {
        _player.StartIn(States.QuestsStarted(First));
        _player.HearLine();
        // Closes the talk in the middle, without a restart, so the repetition must come from the
        // running game.
        Game.Gui!.PrepareForHint();
        _player.Wait(1);
        Assert.False(GamePlayer.Hud.IsHidden);
        Assert.Equal(Opening(First), _player.Listen());
    }

    [Fact]
    public void A_voyage_leaves_lines_and_items_at_home_for_the_return()
    {
        _player.StartIn(States.ReadyToSail + States.QuestsStarted(First));
        // One line is heard, so the first voyage interrupts a talk that has begun.
        _player.HearLine();
        for (var voyage = 0; voyage < 2; voyage++)
        {
            Game.ToIslandView("teaspoon");
            _player.WaitFor(() => Game.CurrentWorldType == WorldType.Island);
            _player.Wait(3);
            // On the island there is no line, no item in the column, and the counters are not
            // hidden by the talk left at home.
            Assert.Equal((null, 0, false), (GamePlayer.Line, GamePlayer.Hud.QuestPanel.Container.ChildCount, GamePlayer.Hud.IsHidden));

            Game.ToHomeView();
            _player.WaitFor(() => Game.CurrentWorldType == WorldType.Home);
            // The first return tells the interrupted talk from its beginning. By the second it has
            // been told whole, and only the tooltip and the item come back.
            Assert.Equal(voyage == 0 ? Opening(First) : [], _player.Listen());
            _player.WaitFor<QuestTooltip>(atMost: 1);
            _player.Wait(1);
            Assert.Equal((1, false), (GamePlayer.Hud.QuestPanel.Container.ChildCount, GamePlayer.Hud.IsHidden));
        }
    }

    [Fact]
    public void Sophie_tells_at_home_of_a_question_that_was_asked_on_the_island()
    {
        _player.StartIn(States.AtLevel(34) + States.StoryToldUpTo("any_message"));
        Hear();
        Game.ToIslandView("eggcup");
        Assert.Contains(Strings.Get("dialogs/dear_visitors_start_4"), Hear());
        Game.ToHomeView();
        Assert.Contains(Strings.Get("dialogs/any_message_end_2"), Hear());

        // The talk begins only some time after an arrival, hence the four seconds before
        // listening.
        List<string> Hear()
        {
            _player.Wait(4);
            return _player.Listen();
        }
    }

    [Fact]
    public void Last_lines_come_before_first_ones_that_have_waited_behind_the_same_window()
    {
        _player.StartIn(States.QuestsStarted(First));
        _player.Listen();
        _player.Wait(3);
        // The open window holds all talk back, so the last lines of one quest and the first lines
        // of the other are both waiting when it closes.
        _player.Tap(GamePlayer.Hud.SettingsButton);
        _player.WaitFor<SettingsDialog>();
        States.ReachGoals(First);
        Game.Quests.StartQuest(States.QuestOf(Second).Guid);
        _player.Wait(1);
        _player.Escape();
        Assert.Equal([.. Ending(First), .. Opening(Second)], _player.Listen());
    }

    [Fact]
    public void Last_lines_that_are_owed_after_a_restart_come_in_the_order_of_their_quests()
    {
        _player.StartIn(States.QuestsStarted(Second));
        _player.Listen();
        Game.Quests.StartQuest(States.QuestOf(First).Guid);
        _player.Listen();
        States.ReachGoals(Second);
        States.ReachGoals(First);
        // Long enough for both quests to take note of their goals, but the kill comes before their
        // last lines are told.
        _player.Wait(0.5);
        Restart(killed: true);
        // `Second` was started and finished before `First` here, the reverse of the story's order,
        // and its last lines must come first.
        Assert.Equal([.. Ending(Second), .. Ending(First)], _player.Listen());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_islands_last_lines_come_before_its_summary_and_before_the_chart(bool isInAHurry)
    {
        const string Last = "what_are_we_spoons";
        _player.StartIn(States.ReadyToSail + States.AtLevel(9));
        Game.ToIslandView(States.FirstIsland);
        _player.Wait(3);
        Game.Quests.StartQuest(States.QuestOf(Last).Guid);
        _player.Listen();
        States.ReachGoals(Last);
        _player.Wait(1);
        // The goals are met, but no summary may open as long as the last lines are still owed.
        Assert.False(Game.Gui!.WindowManager.HasOpen());
        // A tap on the map button must not get ahead of the lines either; in both cases the same
        // lines, the summary and then the chart follow.
        if (isInAHurry)
            _player.Tap(GamePlayer.Hud.MapButton);
        Assert.Equal(Ending(Last), _player.Listen());
        _player.Answer(_player.WaitFor<PortalDialog>(), "goButton");
        _player.WaitFor<MapWindow>();

        // Called directly, with the report as its only trace; `Single` also makes sure that there
        // is no second one. The text is compared up to `energy_earned=`, whose value is left open.
        Analytics.QuestCompleted(States.FirstIsland, null, Last, isSideQuest: false);
        var report = Assert.Single(_player.ReadReports(), report => report.Name == "islands_quest");
        Assert.Contains($"island=teaspoon quest={Last} crystals_spent=0 energy_spent=0 energy_earned=", report.ToString());
    }

    [Fact]
    public void What_was_cleared_before_its_quest_is_talked_about_all_the_same()
    {
        _player.StartIn(States.QuestsStarted());
        // The signpost is already being removed when the quest that talks about it starts. The
        // line must come all the same and without an error.
        GamePlayer.Thing("fallen_signpost").Set(new Removing());
        _player.Wait(1);
        Game.Quests.StartQuest(States.QuestOf("all_four_arms").Guid);
        _player.WaitFor(() => GamePlayer.Line != null);
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void The_camera_shows_what_is_talked_about()
    {
        _player.StartIn(States.QuestsStarted());
        var boat = GamePlayer.Thing("gherkin");
        // The boat has to be well away from the middle of the view at first, or the later distance
        // of at most 1 would not show that the camera moved.
        Assert.True(DistanceToCamera() > 3);
        Game.Quests.StartQuest(States.QuestOf("the_gherkin").Guid);
        _player.WaitFor(() => GamePlayer.Line != null);
        _player.Wait(1);
        Assert.InRange(DistanceToCamera(), 0, 1);

        // `NaN` stands for a boat without a view. It is not greater than 3, so the first check
        // fails rather than passing by chance.
        float DistanceToCamera() => boat.Match(out PrefabView view) ? Vector2.Distance(view.Object.Position.XY(), Game.Camera!.Object.Position.XY()) : float.NaN;
    }

    [Fact]
    public void A_tap_on_what_waits_for_a_later_quest_opens_the_one_that_leads_there()
    {
        _player.StartToIsland();
        _player.WaitFor(() => GamePlayer.Line != null, atMost: 5);
        _player.Listen();
        // Lets the tooltip that follows the talk close, so that the one found later is owed to the
        // tap on the bell.
        _player.Wait(5);
        Assert.Null(GamePlayer.Find<QuestTooltip>());
        _player.Tap(GamePlayer.Thing("home_bell"));
        Assert.StartsWith("Late for Supper", GamePlayer.TextsOf(_player.WaitFor<QuestTooltip>(atMost: 1)));
    }

    [Fact]
    public void Skipped_lines_stay_skipped_and_the_quest_goes_on()
    {
        _player.StartIn(States.QuestsStarted(First));
        _player.WaitFor(() => GamePlayer.Line != null);
        // One press silences the whole quest: the rest of its first lines, its last lines after
        // the goals are met, and both after a restart.
        _player.Press("gui/talk/skip");
        _player.WaitFor(() => GamePlayer.ItemOf(First) != null, atMost: 2);
        States.ReachGoals(First);
        Assert.Empty(_player.Listen());
        Restart(killed: true);
        Assert.Empty(_player.Listen());
    }

    [Fact]
    public void A_level_is_celebrated_before_the_quest_that_brought_it_is_closed()
    {
        _player.StartIn(States.QuestsStarted(First));
        _player.Listen();
        States.MeetRequirements(1);
        // One point short of the next level, so the 4 points of the quest are enough to reach it.
        Resource.SetValue(Game.Settings.Resources.Experience, Game.BalanceManager.Profile.GetXpForLevelUp(1) - 1);
        States.ReachGoals(First);
        _player.WaitFor<LevelUpDialog>();
        _player.Wait(10);
        // Ten seconds with the celebration open: the quest must neither close nor speak until the
        // player has tapped it away.
        Assert.True(States.QuestEntity(First).Has<IsOpen>());
        Assert.Null(GamePlayer.Line);

        _player.Press("gui/level_up/tap");
        _player.Wait(4);
        _player.Escape();
        _player.WaitFor<QuestTooltip>(atMost: 1);
        Assert.Equal(Ending(First), _player.Listen());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_quest_that_waits_for_a_tap_speaks_once_also_when_it_is_done_first(bool isDoneFirst)
    {
        // The extra state marks the quest as one that needs a tap; it is put ahead of
        // `QuestsStarted`, so that the quest starts with the mark.
        _player.StartIn(States.AtLevel(18) + new State("tap first", static () => States.QuestOf(TappedFirst).NeedConfirm = true) + States.QuestsStarted(TappedFirst));
        _player.Wait(1);
        Assert.False(Queue.HasPendingDialog());
        // Holds the queue for two seconds, so that both taps, and in one case the goals too, come
        // before the first word. Two taps must still give one talk, and a quest done early tells
        // its first lines before its last.
        Queue.SetPause(2);
        _player.Tap(GamePlayer.ItemOf(TappedFirst)!);
        _player.Tap(GamePlayer.ItemOf(TappedFirst)!);
        if (isDoneFirst)
            States.ReachGoals(TappedFirst);
        Assert.Equal([.. Opening(TappedFirst), .. isDoneFirst ? Ending(TappedFirst) : []], _player.Listen());
        Assert.False(States.QuestEntity(TappedFirst).Has<NeedConfirm>());
    }

    [Fact]
    public void Steps_that_can_not_be_played_hold_nothing_up()
    {
        _player.StartIn(States.QuestsStarted());
        var quest = Game.CurrentWorld.CreateEntity();
        var line = States.QuestOf(First).ActionsStart[0];
        // A dialogue without steps, on an entity that is no quest. It must make room for the next
        // one.
        Queue.AddDialog(new QuestDialog([], Game.CurrentWorld.CreateEntity()), startDialog: true);
        // Three steps that can't be spoken stand before a real line: a requirement, a phrase of an
        // unknown person and a bare action. Only the real line is heard, which is the first one of
        // `Opening(First)`.
        Queue.AddDialog(new QuestDialog([new RequiredQuest(), new PhraseAction { character = Guid.NewGuid() }, new CompletableAction(), line], quest), startDialog: true);
        Assert.Equal(Opening(First)[..1], _player.Listen());
        _player.Wait(0.1);
        Assert.False(Game.Gui!.WindowManager.HasAnyWindow() || GamePlayer.Hud.IsHidden);
        Assert.Equal(2, _player.Errors.Count);
        // The two errors were expected; left in the list, they would fail the test in `Dispose`.
        _player.Errors.Clear();
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void A_new_player_who_does_nothing_is_pointed_at_the_quest(int level, bool isPointed)
    {
        _player.StartIn(States.QuestsStarted(First) + States.AtLevel(level));
        _player.Listen();
        // Nothing at 19 seconds and a hint at 20.5, so the pointing starts between the two. Level
        // 4 is the last that gets it; at level 5 it stays away.
        _player.Wait(19);
        Assert.Null(GamePlayer.Find<HintGui>());
        _player.Wait(1.5);
        Assert.Equal(isPointed, GamePlayer.Find<HintGui>() != null);
    }

    [Fact]
    public void Every_goal_of_the_story_has_a_picture()
    {
        _player.StartIn(States.QuestsStarted());
        var icon = new SceneObject("icon").GetOrAdd<EntityImage>();
        Assert.Empty(Game.Quests.Definitions.Where(quest => quest.WorldName == Game.HomeIslandName && quest.RequiredLevel <= 9 && quest.Goals.Any(goal =>
        {
            // The same picture serves all goals, so it is emptied first. Otherwise a goal that
            // sets nothing would pass with the sprite of the one before.
            icon.SetSprite(null);
            goal.SetIcon(icon);
            return icon.image.Sprite == null;
        })).Select(quest => quest.ID));
    }

    [Fact]
    public void A_tapped_person_answers_and_does_not_stay_selected()
    {
        _player.StartIn(States.QuestsStarted());
        var pell = GamePlayer.Thing("npc_pell");
        pell.Match(out NpcView view);
        _player.Tap(pell);
        _player.Wait(0.1);
        Assert.False(pell.Has<Select>());
        Assert.Contains("wave", view.Object.GetInChildren<SpriteAnimator>()!.Renderer.Sprite!.Name);
    }

    [Fact]
    public void A_tapped_enemy_answers_once_and_stays_selected()
    {
        _player.StartIn(States.QuestsStarted());
        var enemy = GamePlayer.Things("thistle").First(Game.FieldView!.IsReachable);
        // The thistle is given a figure whose pictures for resting and for a tap have different
        // names, so the name of the sprite tells which animation is playing. One second after the
        // tap it must be back at rest, while the thistle stays selected.
        var figure = SceneObject.Copy(TemplateReader.Parse("""
            <EnemyView idles="units/pell_idle 1" tap="units/dunya_wave_1 units/dunya_wave_2 4"><Has.SpriteAnimator /><Has.SpriteRenderer /></EnemyView>
            """, "test"));
        enemy.Add(figure.Get<EnemyView>()!);
        _player.Tap(enemy);
        _player.Wait(0.1);
        Assert.Contains("wave", figure.Get<SpriteRenderer>()!.Sprite!.Name);
        _player.Wait(1);
        Assert.Contains("idle", figure.Get<SpriteRenderer>()!.Sprite!.Name);
        Assert.True(enemy.Has<Select>());
    }

    [Fact]
    public void Whatever_is_said_fits_into_two_lines_at_full_size()
    {
        _player.StartIn(States.QuestsStarted(First));
        _player.HearLine();
        var label = Game.Gui!.Character.Object.GetAllInChildren<Label>().Find(static label => label.Object.Name == "text")!;
        // A sample of two lines measures the height allowed and the full font size. Every spoken
        // text in every language is then put into the same label, and is too long if it had to be
        // shrunk or stands higher than the sample.
        label.Text = "Two\nlines";
        var (room, size) = (label.Fit.Place.Height, label.FontSize);
        var tooLong = new List<string>();
        foreach (var language in Texts.Languages)
            foreach (var key in Texts.KeysOf(language).Where(static key => key.StartsWith("dialogs/")))
            {
                label.Text = Texts.GetIn(language, key)!;
                if (label.Fit is var fit && (fit.FontSize < size || fit.Place.Height > room))
                    tooLong.Add($"{key}: {label.Text}");
            }
        Assert.Empty(tooLong);
    }

    /// <summary>
    /// `Owned` changes when the reward is paid, `Shown` when it reaches the counter. Comparing both
    /// tells a reward still under way from one that has arrived.
    /// </summary>
    static (int Owned, int Shown) Experience => (Resource.GetValue(Game.Settings.Resources.Experience), Resource.GetValueView(Game.Settings.Resources.Experience));

    static List<string> Opening(string id) => LinesOf(States.QuestOf(id).ActionsStart);

    static List<string> Ending(string id) => LinesOf(States.QuestOf(id).ActionsComplete);

    /// <summary>
    /// Actions that are not phrases are left out, since `Listen` gives only what was said.
    /// </summary>
    static List<string> LinesOf(IEnumerable<IQuestAction> actions) => [.. actions.OfType<PhraseAction>().Select(phrase => Strings.Get("dialogs/" + phrase.id))];

    /// <summary>
    /// Waits for the game's own save first, so that what is lost or repeated afterwards is due to
    /// the interrupted talk and not to an old save. Without `killed` the player merely leaves for a
    /// minute and returns.
    /// </summary>
    void Restart(bool killed)
    {
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed);
    }

    public void Dispose()
    {
        Assert.Empty(_player.Errors);
        _player.Dispose();
    }
}
