/*
 * Plays a single quest from the point where its item is on offer, and checks that it ends complete
 * and its item gone whether the player answers, moves on to the next goal, or starts in a state
 * beyond it. One constant serves as quest name, item key and dialog prefix, and Begin brings the
 * first two tests to the same open question.
 */
namespace Tests;

/// <summary>Ines asks once how the player likes it. Nothing is paid for an answer, and nothing waits for one.</summary>
public sealed class QuestionStory : PlayerTest
{
    const string Question = "just_the_one_question";

    /// <summary>
    /// xUnit builds a new instance for each case, so this is set before any StartIn.
    /// </summary>
    public QuestionStory() => _player.FollowsTheStory = true;

    static bool IsOver => Game.Quests.IsQuestCompleted(States.QuestOf(Question).Guid);

    [Theory]
    [InlineData("gui/rate/like")]
    [InlineData("gui/rate/dislike", "gui/rate/contact")]
    public void Either_answer_ends_the_quest_for_good(params string[] answers)
    {
        Begin();
        _player.Tap(GamePlayer.ItemOf(Question)!);
        Assert.Equal(3, _player.Listen().Count);
        _player.WaitFor<RateUsDialog>();
        foreach (var answer in answers)
            _player.Press(answer);
        _player.HearEverybodyOut();
        Assert.True(IsOver);

        _player.ComeBackAfter(TimeSpan.FromHours(1));
        Assert.True(IsOver);
        Assert.Null(GamePlayer.ItemOf(Question));
    }

    [Fact]
    public void Left_alone_it_goes_with_the_next_quest()
    {
        Begin();
        States.ReachGoals("a_long_walk");
        _player.HearEverybodyOut();
        Assert.True(IsOver);
        Assert.Null(GamePlayer.ItemOf(Question));
    }

    [Fact]
    public void A_game_that_is_past_it_never_hears_of_it()
    {
        _player.StartIn(States.PlayedTo(30));
        _player.Wait(5);
        Assert.DoesNotContain(Strings.Get($"dialogs/{Question}_start_1"), _player.Listen());
        _player.HearEverybodyOut();
        Assert.True(IsOver);
        Assert.Null(GamePlayer.ItemOf(Question));
    }

    void Begin()
    {
        _player.StartIn(States.AtLevel(17) + States.StoryToldUpTo(Question));
        _player.HearEverybodyOut();
        // Without this check, a quest that was complete from the start would let the later ones
        // pass.
        Assert.False(IsOver);
    }
}
