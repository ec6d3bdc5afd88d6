/*
 * Plays dominoes on the porch through its real windows and checks what is paid, when, and what
 * survives a restart. The usual path leads from the building's bubble to the list of friends, the
 * game, the reward and the friend's own window. Points belong to the friend at the first seat,
 * while popularity and energy are the player's resources. Building and Pell are looked up at each
 * use, because coming back or reloading can replace the world they came from.
 */
using System.Numerics;

namespace Tests;

/// <summary>Dominoes on the porch: played by hand, paid once, and what friends and popularity make of it.</summary>
public sealed class PorchStory : PlayerTest
{
    static Entity Building => GamePlayer.Thing("match3");

    static Match3.Friend Pell => Porch.Seat(Building)[0];

    /// <summary>
    /// A button that is there but can't be pressed counts as not offered.
    /// </summary>
    static bool Offers(Behaviour window, string name) => window.Object.GetAllInChildren<Button>().Exists(button => button.Object.Name == name && button.Interactable);

    [Fact]
    public void A_game_pays_the_friend_and_the_prize_and_the_porch_rests()
    {
        _player.StartIn(States.WithPorch());
        _player.LookAt(Building);
        _player.Answer(_player.WaitFor<Match3Bubble>(), "_button");
        _player.WaitFor<FriendsDialog>();
        var score = _player.PlayDominoes();
        _player.WaitForCounters();
        // For the twelve moves of a game, this range means two to nine points a move on average.
        Assert.InRange(score, 24, 108);
        Assert.Equal((score, 10), (Pell.Points, Held("popularity")));
        Assert.Null(GamePlayer.Find<Match3Bubble>());

        _player.ComeBackAfter(TimeSpan.FromHours(7.9), killed: true);
        var visit = _player.VisitFriend();
        Assert.Equal((score, false), (visit.FriendPoints, Offers(visit, "_playButton")));
        // Moves the clock without a restart, from 7.9 to 8.1 hours. The window is open meanwhile,
        // so its button has to come alive by itself.
        _player.SetClockAhead(TimeSpan.FromHours(0.2));
        _player.WaitFor(() => Offers(visit, "_playButton"));
        _player.Answer(visit, "_closeButton");
        _player.WaitFor<FriendsDialog>();
    }

    [Fact]
    public void A_chain_that_is_unwound_costs_nothing_and_every_piece_comes_to_rest_on_its_cell()
    {
        _player.StartIn(States.WithPorch());
        var game = _player.BeginDominoes();
        var chain = GamePlayer.FindChain(game.Board);
        // For a chain a, b, c the hand goes a, b, c, c, b, a. Going back takes pieces off until
        // the first is left, and letting go of one piece uses no move.
        _player.DrawChain(game, [.. chain, .. Enumerable.Reverse(chain)]);
        Assert.Equal([chain[0]], game.Board.Chain);
        _player.Hand.Release();
        Assert.Equal((12, 0), (game.Moves, game.Score));

        // Each chain is drawn into the fall of the one before.
        _player.PlayAllMoves(game);
        _player.Wait(0.7);
        var pieces = game.Object.GetAllInChildren<Match3Piece>();
        // Counts the pieces after the last fall, to catch any that were left over or not refilled.
        Assert.Equal(36, pieces.Count);
        // Single throws unless exactly one piece lies within half a unit of the cell. Each cell's
        // kind is paired with the picture shown there.
        var pictures = Match3Board.Cells.Select(cell => (Kind: game.Board[cell], pieces
            .Single(piece => Vector2.Distance(piece.Object.Gui!.AnchoredPosition, Match3Dialog.GetModelToView(cell)) < 0.5f).Object.GetInChildren<Image>()!.Sprite));
        // Equal pairs fall together first. A kind shown with two different pictures would then
        // remain twice and fail.
        Assert.Distinct(pictures.Distinct().Select(shown => shown.Kind));
    }

    [Fact]
    public void The_last_move_pays_and_leaving_before_it_does_not()
    {
        _player.StartIn(States.WithPorch());
        var game = _player.BeginDominoes();
        _player.Escape();
        _player.Press("gui/match3/close/no");
        _player.Answer(game, "closeButton");
        _player.Press("gui/match3/close/yes");
        _player.Wait(1);
        // Leaving early starts the porch's rest all the same, but brings no popularity.
        Assert.Equal((false, true, 0), (Game.Gui!.WindowManager.HasOpen(), Building.Has<Timer>(), Held("popularity")));

        _player.ComeBackAfter(TimeSpan.FromHours(9));
        game = _player.BeginDominoes();
        _player.PlayAllMoves(game);
        // Paid as soon as the last move is made, before the finish button is pressed.
        Assert.Equal((game.Score, 10), (Pell.Points, Held("popularity")));
    }

    [Fact]
    public void A_game_outlasts_a_minimised_window_and_only_then_does_the_island_start_anew()
    {
        _player.StartIn(States.WithPorch());
        var game = _player.BeginDominoes();
        _player.DrawChain(game, GamePlayer.FindChain(game.Board));
        _player.Hand.Release();
        _player.Minimize(TimeSpan.FromHours(1));
        _player.Wait(5);
        // An hour away would start the island anew, but the open game holds that back. One of
        // twelve moves is used.
        Assert.Equal((true, 11), (game.IsOpen, game.Moves));

        _player.Minimize(TimeSpan.FromSeconds(20));
        _player.PlayAllMoves(game);
        _player.Answer(game, "_finishButton");
        _player.Answer(_player.WaitFor<Match3AdDialog>(), "close");
        var result = _player.WaitFor<Match3Reward>();
        _player.Minimize(TimeSpan.FromMinutes(4));
        _player.Answer(result, "_continueButton");
        _player.WaitFor<FriendDialog>();
        _player.Wait(3);
        // The reload is still due and must wait while the friend's window is open. Closing that
        // window below sets it off.
        Assert.False(Loading.IsReloading);

        _player.Escape();
        _player.WaitFor(static () => GamePlayer.Find<Loading>() != null, atMost: 4);
        _player.WaitForIsland();
        Assert.Equal((game.Score, 10), (Pell.Points, Held("popularity")));
        _player.Wait(10);
        // The reload must happen once and not repeat itself.
        Assert.Null(GamePlayer.Find<Loading>());
    }

    [Fact]
    public void Films_bring_three_moves_once_and_double_the_energy_alone()
    {
        _player.StartIn(States.WithPorch() + States.Owning("energy", 500));
        var game = _player.BeginDominoes();
        _player.PlayAllMoves(game);
        _player.Answer(game, "_finishButton");
        _player.Answer(_player.WaitFor<Match3AdDialog>(), "adButton");
        _player.WatchFilm();
        _player.Wait(0.5);
        Assert.Equal(3, game.Moves);

        // The porch has one film a day.
        _player.Away(TimeSpan.FromDays(1));
        _player.PlayAllMoves(game);

        // No second offer of moves comes after the three extra ones, so the reward is awaited
        // directly.
        var result = _player.WaitFor<Match3Reward>();
        _player.Answer(result, "doubleRewardButton");
        _player.WatchFilm();
        Assert.False(Offers(result, "doubleRewardButton"));
        // Popularity stays at the 10 of a single game, so the film has doubled the energy alone,
        // which ends 10 above the 500 at the start.
        Assert.Equal((game.Score, 10, 510), (Pell.Points, Held("popularity"), Held("energy")));
        _player.Answer(result, "_continueButton");
        var visit = _player.WaitFor<FriendDialog>();
        // The window begins at the old points and counts up to the new ones.
        Assert.Equal(0, visit.FriendPoints);
        _player.WaitFor(() => visit.FriendPoints == Pell.Points);
    }

    [Fact]
    public void A_friend_takes_presents_only_with_a_full_bar_and_keeps_the_points_that_are_over()
    {
        // A full bar takes 80 points. The first friend has 95 and keeps 15 after rising, while the
        // second, with 79, is one short and can't be given presents.
        _player.StartIn(States.WithPorch() + States.Befriended(0, 0, 95) + States.Befriended(1, 0, 79) + States.Owning("turnip", 9) + States.Owning("egg", 3));
        var crystals = Held("hard");
        var visit = _player.VisitFriend(1);
        Assert.False(Offers(visit, "_useTransform"));
        _player.Answer(visit, "_closeButton");
        _player.WaitFor<FriendsDialog>();

        _player.Answer(_player.VisitFriend(), "_useTransform");
        _player.WaitFor<FriendLevelDialog>();
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        Assert.Equal((1, 15, 1, crystals + 3), (Pell.Level, Pell.Points, Held("turnip"), Held("hard")));
        // Presents given for the old level must not count towards the next.
        Assert.Empty(Pell.ComplateIndices!);
    }

    [Fact]
    public void Popularity_rises_for_what_the_player_really_holds()
    {
        _player.StartIn(States.WithPorch() + States.Owning("popularity", 35));
        var crystals = Held("hard");
        _player.Answer(_player.OpenPorch(), "_popularityButton");
        _player.Answer(_player.WaitFor<Match3LevelDialog>(), "_continueButton");
        var list = _player.WaitFor<FriendsDialog>();
        // The first level costs 30 popularity, so 5 of the 35 are left.
        Assert.Equal((1, 5, crystals + 3), (Porch.PopularityLevel(Building), Held("popularity"), Held("hard")));

        // Changes the number shown and not the amount held. The list then looks ready for a new
        // level, but pressing the button must change nothing.
        Resource.GetEntity(States.GuidOf("popularity")).Set(new ResourceView(60));
        _player.WaitFor(() => list.PopularityGui.IsLevelUp);
        _player.Answer(list, "_popularityButton");
        _player.Wait(1);
        Assert.Equal((1, 5), (Porch.PopularityLevel(Building), Held("popularity")));
        // One move more than the usual twelve, for popularity level 1.
        Assert.Equal(13, _player.BeginDominoes().Moves);
    }
}
