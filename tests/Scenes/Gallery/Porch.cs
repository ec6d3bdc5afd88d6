/*
 * Sets up the porch, its friends and the domino game played there. Most cases start from Regulars,
 * where two seats already have friends. Some go through the player, while the result and level
 * dialogs are opened directly with the data a finished game would give them.
 */
namespace TestScenes;

static class PorchGallery
{
    static State Regulars =>
        States.WithPorch(2) + States.Befriended(0, 0, 95) + States.Befriended(1, 2, 120) + States.Owning("turnip", 9) + States.Owning("popularity", 20);

    static Entity Building => GamePlayer.Thing("match3");

    public static GalleryCase Bubble => GalleryCase.Of<Match3Bubble>(States.WithPorch(), player => player.LookAt(Building));

    public static GalleryCase Chairs => GalleryCase.Of<FriendsDialog>(Regulars, player => player.OpenPorch());

    public static GalleryCase Rules => GalleryCase.Of<InfoPanel>(Regulars, player => player.Answer(player.OpenPorch(), "_infoButton")) with { Intended = ["shade reaches beyond"] };

    public static GalleryCase Friend => GalleryCase.Of<FriendDialog>(Regulars, player => player.VisitFriend(1));

    public static GalleryCase Dominoes => GalleryCase.Of<Match3Dialog>(Regulars, player =>
    {
        // The timer is taken off the porch before the game is begun, so that no waiting stands in
        // the way.
        Building.Remove<Timer>();
        var game = player.BeginDominoes(2);
        for (var i = 0; i < 6; i++)
        {
            player.Hand.Release();
            // The chain is sought anew on every turn, because the one drawn before has changed the
            // board.
            player.DrawChain(game, GamePlayer.FindChain(game.Board));
        }
    });

    /// <summary>
    /// The two callbacks do nothing, as the picture is taken before an answer is given.
    /// </summary>
    public static GalleryCase MoreMoves => GalleryCase.Of<Match3AdDialog>(Regulars, () => SingletonWindowBehaviour.GetInstance<Match3AdDialog>().Open(3, () => { }, () => { }));

    /// <summary>
    /// The added state has an empty action and brings only its name; the same holds for the two
    /// cases below.
    /// </summary>
    public static GalleryCase Result => GalleryCase.Of<Match3Reward>(Regulars + new State("after a game", static () => { }), () =>
        SingletonWindowBehaviour.GetInstance<Match3Reward>().Open(Building, 2, Porch.Seat(Building)[2], Porch.Design.Friends[2], Porch.Design.GameLevels[0], 38)) with
    { Seconds = 1.2 };

    public static GalleryCase CloserFriends => GalleryCase.Of<FriendLevelDialog>(Regulars + new State("to grow closer", static () => { }), () =>
    {
        // Applied in the running game, on top of the same state in Regulars, so that the
        // friendship grows just before the dialog reads seat 0.
        States.Befriended(0, 0, 95).Apply();
        SingletonWindowBehaviour.GetInstance<FriendLevelDialog>().Open(Building, Porch.Seat(Building)[0], null);
    });

    public static GalleryCase GoodWord => GalleryCase.Of<Match3LevelDialog>(Regulars + new State("to be spoken of", static () => { }), () =>
    {
        // The popularity is raised here, not in the starting state, so the rise happens just
        // before the dialog opens.
        States.Owning("popularity", 300).Apply();
        SingletonWindowBehaviour.GetInstance<Match3LevelDialog>().Open(Building, null);
    });
}
