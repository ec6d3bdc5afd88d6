using System.Numerics;

namespace Tests;

public sealed class FirstDayStory : PlayerTest
{
    [Fact]
    public void A_new_player_agrees_once_and_reaches_the_island()
    {
        _player.Start();
        _player.Wait(5);
        var consent = GamePlayer.Find<GDPRDialog>();
        Assert.NotNull(consent);
        Assert.Null(Game.HomeWorld);

        // What he reads first, he puts away with a key, and the question stays.
        foreach (var button in new[] { "termsButton", "privacyButton" })
        {
            _player.Answer(consent, button);
            var page = _player.WaitFor<MessageDialog>();
            _player.Escape();
            _player.Wait(0.6);
            Assert.Equal((false, true), (page.Exists(), consent.IsOpen));
        }

        _player.Tap(consent.Object.GetAllInChildren<Button>()[^1]);
        _player.WaitForIsland();
        Assert.Null(GamePlayer.Find<GDPRDialog>());
        Assert.Empty(_player.Errors);

        _player.Close();
        _player.Start();
        _player.WaitForIsland();
    }

    /// <summary>On a slow machine a click lasts from one frame into the next, and the story may begin at any moment of it.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(1, 1)]
    [InlineData(99, 0)]
    public void Clicks_from_the_first_moment_on_leave_the_first_words_to_the_story(int framesHeld, int framesLater)
    {
        (_player.FollowsTheStory, _player.TakesLessons) = (true, true);
        _player.StartToIsland();
        _player.Hand.Wait(framesLater);
        _player.Hand.MoveTo(GamePlayer.ToPixel(GamePlayer.BoundsOf(GamePlayer.Thing("house")).Center));
        for (var clicks = 0; clicks < 999 && !Game.Quests.QuestDialogQueue.HasQuestDialog(); clicks++)
        {
            _player.Hand.Press();
            _player.Hand.Wait(framesHeld - 1);
            _player.Hand.Release();
            Assert.False(Game.Gui!.WindowManager.TryGet(out WindowBehaviour? window), $"{window} came before the story.");
        }
        _player.WaitFor(() => GamePlayer.Line != null);
    }

    /// <summary>Whoever clicks the first words away gets the lesson that follows, and not a window between the two.</summary>
    [Fact]
    public void Clicks_through_the_first_words_lead_to_the_first_lesson()
    {
        (_player.FollowsTheStory, _player.TakesLessons) = (true, true);
        _player.StartToIsland();
        var house = GamePlayer.ToPixel(GamePlayer.BoundsOf(GamePlayer.Thing("house")).Center);
        for (var clicks = 0; clicks < 99 && !Game.Gui!.TutorialDialog.IsOpen; clicks++)
        {
            // His hand doesn't keep still either.
            _player.Tap(house + new Vector2(clicks % 2 * 20, 0));
            _player.Wait(0.2);
            Assert.False(Game.Gui!.WindowManager.TryGet(out UpgradeWindow? _), "The house came before the lesson.");
        }
        Assert.True(Game.Gui!.TutorialDialog.IsOpen);
    }
}
