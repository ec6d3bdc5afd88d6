/*
 * Tests the sluice puzzle, from single slides on a SwipeBoard to the dialog in the running game.
 * Open starts the game in a given state and taps the sluice until its dialog is there. The tests
 * then solve, restart, skip or leave the board and compare the sluice's level, which is the
 * lasting result of a win. Pauses before those checks leave time for the upgrade to finish.
 */
using System.Numerics;

namespace Tests;

public class SwipeStory : PlayerTest
{
    /// <summary>
    /// Looked up on each use, so it also finds the sluice of a game that was loaded again.
    /// </summary>
    static Entity Sluice => GamePlayer.Thing("sluice_middle");
    static int SluiceLevel => Sluice.Match(out Level level) ? level.Value : 0;

    MiniGameSwipeDialog Open(State state)
    {
        _player.StartIn(state);
        _player.Tap(Sluice);
        _player.Wait(0.7);
        return _player.WaitFor<MiniGameSwipeDialog>();
    }

    [Theory]
    [InlineData(1, "RD")]
    [InlineData(2, "RDL")]
    [InlineData(3, "DULRU")]
    [InlineData(4, "ULDURUR")]
    [InlineData(5, "DRDRUDLUL")]
    [InlineData(6, "URDLURUDLDRLURUR")]
    [InlineData(7, "RD")]
    public void Every_board_is_solved_by_its_moves_and_by_no_fewer(int board, string moves)
    {
        var view = Open(States.SluiceWithBoard(board)).View;
        Assert.Equal(moves.Length, GamePlayer.ShortestWay(view.Board).Length);

        // All moves but the last must leave the board open, and the last one must end it and start
        // the upgrade at once.
        _player.Swipe(moves[..^1]);
        Assert.False(view.IsEnd || Sluice.Has<Upgrading>());
        _player.Swipe(moves[^1..]);
        Assert.True(view.IsEnd && Sluice.Has<Upgrading>());
        Assert.Equal(0, view.ItemsLeft);
    }

    /// <summary>
    /// A drag of 15 is too short to count. At 18 by 18 neither side is longer and a direction is
    /// still chosen, while -30 by 29 goes by x.
    /// </summary>
    [Theory]
    [InlineData(15, 0, null)]
    [InlineData(18, 18, 0)]
    [InlineData(5, -30, 1)]
    [InlineData(-30, 29, 3)]
    public void A_drag_goes_the_way_of_its_longer_side(int x, int y, int? direction) =>
        Assert.Equal(direction is { } index ? SwipeBoard.Directions[index] : null, MiniGameSwipeDialog.DirectionOf(new Vector2(x, y)));

    [Fact]
    public void The_hint_prefers_a_fresh_tile_and_a_wall_stops_the_head()
    {
        // Rows are written from the top while y grows upwards, so S is at (1, 1) with the wall
        // below it at (1, 0). The first slide down therefore moves nothing, and the later one from
        // (1, 2) stops at (1, 1).
        var board = new SwipeBoard("_./oS/_#");
        Assert.Empty(board.Slide(new Cell(0, -1)));
        Assert.Equal(new Cell(1, 2), board.Hint);
        board.Slide(new Cell(0, 1));
        Assert.Equal([(new Cell(1, 1), false)], board.Slide(new Cell(0, -1)));
        Assert.Equal(new Cell(0, 1), board.Hint);
    }

    [Fact]
    public void Starting_again_or_leaving_changes_nothing_and_repeats_none_of_the_games_lots()
    {
        var dialog = Open(States.SluiceWithBoard(3));
        var lots = new HashSet<int>();
        for (var i = 0; i < 3; i++)
        {
            _player.Swipe("DU");
            _player.Press("gui/swipe/restart");
            Assert.Equal((dialog.View.Board.Start, 3), (dialog.View.Board.Head, dialog.View.ItemsLeft));
            // Add returns false for a number drawn before, so a restart that reset the dice would
            // fail here.
            Assert.True(lots.Add(Dice.AnyInt()));
        }
        _player.Escape();
        _player.Wait(6);
        Assert.Equal(1, SluiceLevel);

        _player.Tap(Sluice);
        _player.SolveBoard();
        _player.Wait(8);
        Assert.Equal(2, SluiceLevel);
    }

    [Fact]
    public void A_half_solved_board_outlasts_a_minimised_window()
    {
        var dialog = Open(States.SluiceWithBoard(3));
        _player.Swipe("D");
        var head = dialog.View.Board.Head;
        _player.Minimize(TimeSpan.FromMinutes(4));
        _player.Wait(3);
        Assert.Equal((true, head), (dialog.IsOpen, dialog.View.Board.Head));
        _player.Escape();
        // The loading screen is expected after the dialog is left, not while the half-solved board
        // is still open.
        _player.WaitFor(static () => GamePlayer.Find<Loading>() != null, atMost: 4);
    }

    [Fact]
    public void A_win_outlasts_a_kill_under_the_open_dialog()
    {
        Open(States.SluiceWithBoard(1));
        _player.Swipe("RD");
        // The win has to be on disk while the dialog is still open, as the kill gives it no chance
        // to close.
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(3);
        Assert.Equal(2, SluiceLevel);
    }

    [Fact]
    public void A_skip_is_paid_once_and_passes_one_step()
    {
        var dialog = Open(States.SluiceWithBoard(5) + States.Owning("hard", 20));
        _player.Answer(dialog, "skipHardButton");
        // Calls the handler directly, once right after the paid click and once after the board has
        // ended. Neither may charge again: 20 - 12 = 8 is the price of one skip.
        dialog.OnSkipHardClick();
        _player.Wait(8);
        Assert.Contains(dialog.Object.GetAllInChildren<Label>(), label => label.Text == "0");
        dialog.OnSkipHardClick();
        _player.Escape();
        _player.Wait(8);
        Assert.Equal((12, 2), (Crystals, SluiceLevel));
    }

    [Fact]
    public void An_ad_whose_reward_comes_after_closing_still_passes_the_step()
    {
        _player.StartIn(States.AtLevel(23) + States.SluiceWithBoard(5));
        _player.Tap(Sluice);
        _player.Answer(_player.WaitFor<MiniGameSwipeDialog>(), "skipAdButton");
        // Closed before the film is watched, so the reward arrives when its dialog is gone.
        GamePlayer.Find<MiniGameSwipeDialog>()!.Close();
        _player.WatchFilm();
        _player.Wait(8);
        Assert.Equal(2, SluiceLevel);
    }

    [Fact]
    public void The_low_sluice_on_Colander_is_paid_for_first_and_solved_then()
    {
        _player.StartIn(States.AtLevel(23) + States.Owning("plank", 12) + States.Owning("stones", 30));
        Game.ToIslandView("colander");
        _player.Wait(3);
        var sluice = GamePlayer.Thing("sluice_low");
        _player.Tap(sluice);
        // Pays each part of the price in the upgrade window. The next tap on the sluice then leads
        // to the board.
        foreach (var slot in _player.WaitFor<UpgradeWindow>().Object.GetAllInChildren<UpgradeDialogGoalSlot>())
            _player.Tap(slot.ActionButton);
        _player.Wait(10);
        _player.Tap(sluice);
        _player.SolveBoard();
        _player.Wait(10);
        Assert.True(sluice.Match(out Level level) && level.Value == 3);
    }

    [Fact]
    public void Bruno_explains_the_first_board_only()
    {
        using var pupil = new GamePlayer { FollowsTheStory = true, TakesLessons = true };
        // With the quests done and the tutorial skipped, a lesson step seen later must come from
        // the board.
        pupil.StartIn(States.SluiceWithBoard(1) + new State("past the story and its lessons", static () =>
        {
            foreach (var quest in Game.Quests.Definitions)
                Game.Quests.SetQuestDone(quest.Guid);
            Game.Tutorial!.SkipAll();
            Game.Gui!.UpdateBlock();
        }));
        for (var opening = 0; opening < 2; opening++)
        {
            pupil.Tap(Sluice);
            pupil.Wait(1);
            Assert.Equal(opening == 0, GamePlayer.LessonStep != null);
            pupil.SolveBoard();
            pupil.Wait(9);
        }
        // Both boards were solved, which takes the sluice from 1 to 3.
        Assert.Equal(3, SluiceLevel);
    }
}
