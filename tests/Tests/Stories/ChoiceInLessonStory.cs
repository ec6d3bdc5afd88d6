/*
 * Plays one player on two computers against one test server: the first start links an account
 * code, and the laptop's start links the same code, which raises the question.
 */
namespace Tests;

/// <summary>The question which game goes on comes when the server answers, whatever the player is in the middle of.</summary>
public sealed class ChoiceInLessonStory : IDisposable
{
    readonly GamePlayer _player = new() { FollowsTheStory = true, TakesLessons = true };

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void It_can_be_answered_during_a_dialogue_or_a_lesson_and_they_go_on(bool inLesson, bool takesServers)
    {
        var (server, code) = (_player.GoOnline(), AccountCode.Create());
        _player.StartToIsland();
        Accounts.LinkCode(code);
        _player.WaitForServer();
        _player.Close();

        _player.Computer = "laptop";
        _player.StartToIsland();
        _player.Wait(4);
        // Without this step the question meets the dialogue that is still open; with it, the
        // player has listened on and stands in the lesson.
        if (inLesson)
        {
            _player.Listen();
            _player.Wait(3);
        }
        Accounts.LinkCode(code);
        _player.Answer(_player.WaitFor<SelectUserDialog>().Object.GetAllInChildren<SelectUserDialogItem>()[takesServers ? 1 : 0], "selectButton");
        _player.Wait(1);
        _player.WaitForIsland();
        _player.WaitForServer();
        Assert.Equal(server.Number($"SELECT player FROM accounts"), Game.Server.UserId);
        // The first computer's player has id 1 and the laptop's has id 2. Item 1 therefore leads
        // back to 1, while item 0 stays with 2 and the account must now name that player.
        Assert.Equal(takesServers ? 1 : 2, Game.Server.UserId);

        _player.Wait(4);
        _player.Listen();
        _player.FollowLesson();
        Assert.True(Energy < 50);
        Assert.Empty(_player.Errors);
    }

    public void Dispose() => _player.Dispose();
}
