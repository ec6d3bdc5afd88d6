/*
 * Plays the game's own quests and checks which are open at each step, and what stays locked or
 * hidden until its quest is done. `Clear`, `Mend` and `Sail` do what a player would do, and each
 * ends in `Listen`, which takes talk and windows off the screen so that the next step or check
 * finds the story at rest. `Open` looks only at the current world, so a test has to sail before it
 * can see the quests of another place. The longest test meets the goals directly instead of
 * playing them.
 */
using System.Numerics;

namespace Tests;

/// <summary>The game's own quests, and what waits for them.</summary>
public sealed class QuestStory : IDisposable
{
    /// <summary>
    /// At 20 frames for each second of play these long stories take fewer steps than with shorter
    /// frames.
    /// </summary>
    readonly GamePlayer _player = new() { FollowsTheStory = true, FrameTime = 1 / 20.0 };

    /// <summary>
    /// Keeps the order of the definitions. A quest that is completed but not yet closed is left
    /// out.
    /// </summary>
    static List<QuestSettings> Open =>
        [.. Game.Quests.Definitions.Where(quest => Game.CurrentWorld.Quests.TryGet(quest.Guid, out Entity entity) && entity.Has<IsOpen>() && !entity.Has<IsCompleted>())];

    static bool IsChartShown => GamePlayer.Hud.MapButton.Object.Active;

    [Fact]
    public void A_newcomer_pulls_thistles_and_props_up_the_house_so_that_jack_can_let_go()
    {
        _player.StartToIsland();
        Listen();
        Assert.Equal(["late_for_supper"], Open.Select(quest => quest.ID));
        // Two thistles before the kill and two after it: the next quest opens only if the first
        // two were kept in the save.
        Clear("thistle", 2);
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        Listen();
        Clear("thistle", 2);
        Assert.Equal(["jack_lets_go"], Open.Select(quest => quest.ID));

        Clear("bramble", 3);
        Clear("driftwood", 3);
        Clear("pebbles", 2);
        // Checked before and after the two repairs, to show that nothing earlier completes this
        // quest.
        Assert.False(Game.Quests.IsQuestCompleted(Game.Settings.Quests.JackDisable));
        Mend("house");
        Mend("house");
        Assert.True(Game.Quests.IsQuestCompleted(Game.Settings.Quests.JackDisable));
        Assert.Equal(["man_of_turnips"], Open.Select(quest => quest.ID));
        Assert.True(Game.Quests.IsLocked(GamePlayer.Thing("home_bell")));
        Assert.False(IsChartShown);
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Teaspoon_is_told_from_the_rope_to_the_bell_which_waits_for_its_turn()
    {
        _player.StartIn(States.AtLevel(9) + States.Owning("energy", 50) + States.StoryToldUpTo("follow_the_tonk"));
        Listen();
        Sail("teaspoon");
        Clear("polite_rope", 1);
        Assert.Equal(["the_ants_ate_first", "feed_the_fog"], Open.Select(quest => quest.ID));
        Clear("spoon_rest", 4);
        Clear("sandcastle", 3);
        Clear("pebbles", 2);
        Mend("teaspoon_stove");
        // Repairing the stove is not enough to free the bell; the three clearings that follow are
        // needed before it can be mended.
        Assert.True(Game.Quests.IsLocked(GamePlayer.Thing("teaspoon_bell")));
        Clear("sandcastle", 2);
        Clear("driftwood", 3);
        Clear("pebbles", 3);
        Mend("teaspoon_bell");
        Assert.True(StoryPlayer.IsDone("what_are_we_spoons"));

        Sail(Game.HomeIslandName);
        Assert.True(StoryPlayer.IsDone("follow_the_tonk"));
        Assert.Equal(["one_chair_fewer"], Open.Select(quest => quest.ID));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Each_quest_of_the_first_day_gets_its_turn_with_pictures_and_hints_and_brings_what_waits_for_it()
    {
        _player.StartIn(States.AtLevel(9));
        Listen();
        // Takes the first open quest other than `a_chipped_reply`, where this stretch ends. `Find`
        // gives null when no other is open, which ends the loop.
        while (Open.Find(open => open.ID != "a_chipped_reply") is { } quest)
        {
            Assert.Equal(StoryPlayer.IsDone("a_good_masher") || quest.WorldName != Game.HomeIslandName, IsChartShown);
            Assert.Equal(StoryPlayer.IsDone("night_light"), GamePlayer.Hud.Merchant.Object.Active);
            if (quest.WorldName == Game.HomeIslandName)
                Assert.Equal(StoryPlayer.IsDone("a_plank_with_a_turnip"), GamePlayer.Creatures("hen").Count > 0);
            foreach (var goal in quest.Goals)
            {
                Assert.False(goal.IsCompleted, quest.ID);
                // A new picture for each goal, so that one set by an earlier goal can't pass for
                // this goal's own.
                var icon = new SceneObject("icon", Game.Gui!.DialogsContainer) { Active = false }.Add<EntityImage>();
                goal.SetIcon(icon);
                Assert.True(icon.image.Enabled, quest.ID);
                goal.ShowHints();
                _player.Wait(1);
            }
            // A loop of its own, after all the goals have been looked at, because the check above
            // expects each goal to be still unmet.
            foreach (var goal in quest.Goals)
                goal.SetCurrentValue(goal.NeedValue);
            Listen();
            // After these two the story goes on in another world, and `Open` would find nothing
            // more here.
            if (quest.ID is "follow_the_tonk" or "what_are_we_spoons")
                Sail(quest.ID == "follow_the_tonk" ? "teaspoon" : Game.HomeIslandName);
        }
        Assert.All(Game.Quests.Definitions.TakeWhile(quest => quest.ID != "a_chipped_reply"), quest => Assert.True(StoryPlayer.IsDone(quest.ID), quest.ID));
        Assert.Empty(_player.Errors);
    }

    /// <summary>Taps through whatever is said or shown, until it has been quiet for so long.</summary>
    void Listen(double seconds = 5)
    {
        // Both clocks advance by half a second a round. Untouched, 5 seconds are ten quiet rounds.
        // After something was tapped away `quiet` is set to 0 and raised to 0.5 at once, so nine
        // more quiet rounds end the loop.
        for (var (quiet, waited) = (0.0, 0.0); quiet < seconds; quiet += 0.5, waited += 0.5)
        {
            Assert.True(waited < 120, "The talking never ends.");
            _player.Wait(0.5);
            // The order decides what a round does: a speaker is tapped away first, and a window is
            // closed only if no quest dialogue is in the queue. A pending dialogue or a coming
            // level-up is merely waited for. Only when none of these applies does the round count
            // as quiet.
            if (Game.Gui!.Character.Object.Active)
                _player.Tap(new Vector2(Screen.Width, Screen.Height) / 2);
            else if (Game.Gui.WindowManager.HasOpen() && !Game.Quests.QuestDialogQueue.HasQuestDialog())
                _player.Escape();
            else if (!Game.Quests.QuestDialogQueue.HasPendingDialog() && !LevelUpDialog.IsAboutToOpen)
                continue;
            quiet = 0;
        }
    }

    void Sail(string island)
    {
        if (island == Game.HomeIslandName)
            Game.ToHomeView();
        else
            Game.ToIslandView(island);
        Listen(8);
        Assert.Equal(island, Game.CurrentWorld.Name);
    }

    void Clear(string id, int count)
    {
        for (var i = 0; i < count; i++)
        {
            // Looked up anew for each one, since clearing a thing changes what is left and what
            // can be reached.
            _player.Clear(GamePlayer.Things(id).Last(Game.FieldView!.IsReachable));
            Listen();
        }
    }

    void Mend(string id)
    {
        var thing = GamePlayer.Thing(id);
        // Read before anything is handed over, because the step tells how many resources to give
        // and how long the building takes.
        UpgradeWindow.TryGetStep(thing, out var step);
        _player.Tap(thing);
        _player.WaitFor<UpgradeWindow>();
        _player.Wait(0.6);
        for (var i = 0; i < step.NeedResources.Count; i++)
            _player.Press("gui/upgrade/hand_over");
        _player.Wait(step.ConstructionTimeSec + 3);
        Listen();
    }

    public void Dispose() => _player.Dispose();
}
