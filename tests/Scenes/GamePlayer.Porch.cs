using System.Numerics;

namespace TestScenes;

// What the player does on the porch.
public sealed partial class GamePlayer
{
    /// <summary>He doesn't look for chains that are longer.</summary>
    const int LongestChain = 9;

    public FriendsDialog OpenPorch()
    {
        if (Find<FriendsDialog>() is not { IsOpen: true })
            Tap(Thing("match3"));
        return WaitFor<FriendsDialog>();
    }

    /// <param name="chair">Counted from 0.</param>
    public FriendDialog VisitFriend(int chair = 0)
    {
        Answer(OpenPorch().Object.GetAllInChildren<FriendsDialogItem>()[chair], "chooseButton");
        return WaitFor<FriendDialog>();
    }

    public Match3Dialog BeginDominoes(int chair = 0)
    {
        Answer(VisitFriend(chair), "_playButton");
        var game = WaitFor<Match3Dialog>();
        Wait(0.6);
        return game;
    }

    /// <summary>A whole game, from the field or the porch's list back to the field. The porch must be rested. Gives the score.</summary>
    public int PlayDominoes(int chair = 0)
    {
        var game = BeginDominoes(chair);
        PlayAllMoves(game);
        var score = game.Score;
        if (game.Object.GetAllInChildren<Button>().Find(button => button.Object.Name == "_finishButton") is { } finish)
        {
            Tap(finish);
            Answer(WaitFor<Match3AdDialog>(), "close");
        }
        Answer(WaitFor<Match3Reward>(), "_continueButton");

        // A quest that the game has finished may have its say first.
        if (Happens(() => Find<FriendDialog>() is { IsOpen: true }, atMost: 1))
        {
            Wait(3);
            Escape();
            Wait(0.5);
        }
        return score;
    }

    public void PlayAllMoves(Match3Dialog game)
    {
        for (var moves = game.Moves; moves > 0; moves--)
        {
            DrawChain(game, FindChain(game.Board));
            Hand.Release();
            Wait(0.1);
            if (game.Moves != moves - 1)
                throw Stuck("The chain that he drew was not taken.");
        }
    }

    /// <summary>Presses on the first cell and pulls through the others. The hand stays down.</summary>
    public void DrawChain(Match3Dialog game, IReadOnlyList<BoardCell> chain)
    {
        Hand.MoveTo(PlaceOf(game, chain[0]));
        Hand.Press();
        foreach (var cell in chain.Skip(1))
            Hand.MoveTo(PlaceOf(game, cell), frames: 3);
    }

    public static Vector2 PlaceOf(Match3Dialog game, BoardCell cell) => EventSystem.PlaceOf(game.CellImage(cell).Object);

    public static List<BoardCell> FindChain(Match3Board board)
    {
        List<BoardCell> Extend(List<BoardCell> chain) =>
            chain.Count == LongestChain ? chain
            : new BoardCell[] { new(1, 0), new(-1, 0), new(0, 1), new(0, -1) }
                .Select(step => new BoardCell(chain[^1].X + step.X, chain[^1].Y + step.Y))
                .Where(next => Match3Board.Contains(next) && board[next] == board[chain[0]] && !chain.Contains(next))
                .Select(next => Extend([.. chain, next])).MaxBy(longer => longer.Count) ?? chain;
        return Match3Board.Cells.Select(cell => Extend([cell])).MaxBy(chain => chain.Count)!;
    }
}
