/*
 * Tests what a press of Escape does, depending on what is open. Each test opens something over the
 * field, presses, and checks that it has gone, stayed or moved on. IsAskedToLeave then tells
 * whether the question about leaving is on screen. Windows open and close over time, so the waits
 * between the presses are part of what is tested.
 */
namespace Tests;

/// <summary>Escape puts away whatever is open over the field, and asks about leaving only when nothing is.</summary>
public sealed class EscapeStory : PlayerTest
{
    /// <summary>
    /// Looks for the words of the question among the texts on screen, so it is true for as long as
    /// they are shown.
    /// </summary>
    static bool IsAskedToLeave => GamePlayer.TextsOf(Game.Gui!).Contains(Strings.Get("gui/onbackpress_toast_message"));

    /// <summary>
    /// What a tap opens depends on the thing, so a panel of any of these four kinds counts.
    /// </summary>
    static bool HasPanel(Entity thing) => thing.Has<BaseFieldGui>() || thing.Has<ObstacleBubble>() || thing.Has<WaitBubble>() || thing.Has<PetNormalBubble>();

    [Theory]
    [InlineData("garden_field", false)]
    [InlineData("thistle", false)]
    [InlineData("toast", false)]
    [InlineData("hen", true)]
    [InlineData("berry_bush_picked", true)]
    public void What_a_tap_has_opened_goes_first(string id, bool isResting)
    {
        _player.StartIn(States.WithAnimalsOfLevel(6) + States.WithPet("toast", 5));
        States.PutBesideTheHouse("berry_bush_picked").Set(new Timer(600));
        _player.Wait(0.5);
        // Takes a thing that shows no bubble yet and is not under fog, so that the panel found
        // later comes from the selection.
        var thing = Game.HomeWorld.Group<PrefabView, Without<ShowBubble>>().Enumerate().First(thing => thing.GetId() == id && !Game.FieldView!.IsUnderFog(thing));
        if (isResting)
            thing.Set(new Timer(600));
        SelectSystem.SelectEntity(thing);
        _player.Wait(0.5);
        Assert.True(HasPanel(thing));

        _player.Escape();
        _player.Wait(1);
        // The first press may only close the panel: no question yet, and the HUD is back. The next
        // press finds nothing open and asks at once.
        Assert.Equal((false, false, false), (HasPanel(thing), IsAskedToLeave, GamePlayer.Hud.IsHidden));
        _player.Escape();
        Assert.True(IsAskedToLeave);
    }

    [Fact]
    public void The_question_about_leaving_goes_when_a_press_no_longer_answers_it()
    {
        _player.StartIn(States.NewPlayer);
        _player.Escape();
        Assert.True(IsAskedToLeave);
        // Opening a window takes the question away, because the next press would now close that
        // window.
        _player.OpenStorage();
        _player.Wait(1.1);
        Assert.False(IsAskedToLeave);

        // This press closes the storage and the one after it asks. Left alone, the question goes
        // within 3.1 seconds.
        _player.Escape();
        _player.Wait(1);
        _player.Escape();
        Assert.True(IsAskedToLeave);
        _player.Wait(3.1);
        Assert.False(IsAskedToLeave);
    }

    [Fact]
    public void A_press_too_many_between_two_windows_of_a_row_asks_nothing()
    {
        _player.StartIn(States.NewPlayer);
        _player.OpenStorage();
        // With low priority the message waits until the storage has closed. The second press falls
        // into the gap, where nothing may be asked and the waiting message must not be lost.
        SingletonWindowBehaviour.GetInstance<MessageDialog>().Open("", "", Engine.TextAlignment.Left, null, WindowPriority.Low);
        _player.Escape();
        _player.Wait(0.2);
        _player.Escape();
        Assert.False(IsAskedToLeave);
        _player.WaitFor<MessageDialog>();
    }

    [Fact]
    public void In_a_talk_it_turns_to_the_next_line()
    {
        // Has to be set before the start, as the talk comes from the story.
        _player.FollowsTheStory = true;
        _player.StartIn(States.NewPlayer);
        _player.WaitFor(() => GamePlayer.Line != null);
        var first = GamePlayer.Line;
        _player.Escape();
        Assert.False(IsAskedToLeave);
        // There may be no line for a moment between two, so null doesn't count as the next one.
        _player.WaitFor(() => GamePlayer.Line is { } line && line != first);
    }

    [Fact]
    public void A_quest_that_is_looked_at_goes_first()
    {
        _player.StartIn(States.AtLevel(8) + States.QuestsStarted("mud_with_prospects"));
        _player.Listen();
        _player.Wait(8);
        _player.Tap(GamePlayer.ItemOf("mud_with_prospects")!);
        _player.WaitFor<QuestTooltip>();
        _player.Escape();
        _player.Wait(0.5);
        Assert.Equal((null, false), (GamePlayer.Find<QuestTooltip>(), IsAskedToLeave));
    }

    [Fact]
    public void A_tooltip_does_not_outlive_its_dialog()
    {
        _player.StartIn(States.Owning("wood", 3));
        _player.Answer(_player.OpenStorage(), "_selfButton");
        _player.WaitFor<Tooltip>();
        // A single press has to take both the tooltip and the storage dialog it belongs to.
        _player.Escape();
        _player.Wait(1);
        Assert.Null(GamePlayer.Find<Tooltip>());
        Assert.Null(GamePlayer.Find<StorageDialog>());
    }

    [Fact]
    public void A_question_waits_for_its_answer_and_keeps_the_window_below_it()
    {
        _player.StartIn(States.NewPlayer);
        _player.OpenStorage();
        var answer = "none";
        SingletonWindowBehaviour.GetInstance<MessageDialog>().OpenConfirm(
            "gui/account_management/resetgameconfirm", () => answer = "yes", () => answer = "no", WindowPriority.OnTop, Engine.TextAlignment.Left);
        var question = _player.WaitFor<MessageDialog>();
        // Two presses, since the second could otherwise reach the storage below. Neither callback
        // may run, so the answer stays "none" until a button is used.
        for (var presses = 0; presses < 2; presses++)
        {
            _player.Escape();
            _player.Wait(1);
        }
        Assert.Equal((true, true, false, "none"), (question.IsOpen, GamePlayer.Find<StorageDialog>() is { IsOpen: true }, IsAskedToLeave, answer));
        _player.Answer(question, "no");
        Assert.Equal("no", answer);
    }
}
