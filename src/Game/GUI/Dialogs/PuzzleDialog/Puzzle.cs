using System.Numerics;

namespace VazuZududuv;

/// <summary>A picture of the jigsaw, with the pieces that the player has of it. Pieces are numbered from 1, row by row.</summary>
public class Puzzle : Behaviour, IGuiBehaviour
{
    const int Columns = 7;
    const int Rows = PuzzleEvent.TotalPuzzlePieces / Columns;
    const float PieceGap = 0.1f;

    /// <summary>How many cells wide a piece's sprites are, so that its knobs have room.</summary>
    const float PieceReach = 1.6f;

    [Field] Image puzzleImage = null!;
    [Field] SceneObject? _questionMark;
    [Field] Label? _title;
    [Field] PuzzlePiece _pieceTemplate = null!;

    /// <summary>For each <see cref="Shape"/>.</summary>
    [Field] Sprite[] _covers = [];
    [Field] Sprite[] _outlines = [];

    /// <summary>Made when they are first needed: most views of the collection are empty or show a whole picture.</summary>
    readonly List<PuzzlePiece> puzzlePieces = [];

    /// <summary>As drawn, edges are straight at the top, corners at the top and the left. The first three have their knobs sideways.</summary>
    enum Shape { Inner, WideEdge, WideCorner, TallEdge, TallCorner }

    public Entity Entity { get; private set; }
    public bool IsInitialized { get; private set; }

    public void Initialize(Entity puzzleEntity)
    {
        (Entity, IsInitialized) = (puzzleEntity, true);
        if (puzzleEntity.Match(out GuiImageLazyLoad image))
        {
            puzzleImage.Sprite = image.Sprite;
            _title?.Text = Strings.Get(image.RuntimeKey!);
        }
        puzzleImage.Object.Active = true;
        _questionMark?.Active = false;
        if (!puzzleEntity.Match(out PuzzleInfo info))
            return;
        if (puzzleEntity.Has<IsCompleted>())
            SetAsCompleted(info);
        else
            Uncover(info.PuzzlePieces.SkipLast(info.NewPuzzlePiecesCount));
    }

    public void SetAsCompleted(PuzzleInfo puzzleInfo)
    {
        if (puzzleInfo.PuzzlePieces.Count >= PuzzleEvent.TotalPuzzlePieces)
            puzzlePieces.ForEach(static piece => piece.HideAll());
        else
            Uncover(puzzleInfo.PuzzlePieces);
    }

    void Uncover(IEnumerable<int> numbers)
    {
        while (puzzlePieces.Count < PuzzleEvent.TotalPuzzlePieces)
            puzzlePieces.Add(Cut(puzzlePieces.Count % Columns, puzzlePieces.Count / Columns));
        puzzlePieces.ForEach(static piece => piece.Cover());
        foreach (var number in numbers)
            puzzlePieces.ElementAtOrDefault(number - 1)?.HideGreyImmediately();
    }

    /// <summary>Knobs point sideways and up and down by turns, like the colours of a chessboard.</summary>
    PuzzlePiece Cut(int column, int row)
    {
        var isWide = (column + row) % 2 == 0;
        var (isTop, isBottom, isLeft, isRight) = (row == 0, row == Rows - 1, column == 0, column == Columns - 1);

        // Quarter turns to the left that bring the straight side where it belongs.
        var turns = isTop && !isRight ? 0 : isRight && !isBottom ? 3 : isBottom && !isLeft ? 2 : isLeft ? 1 : isWide ? 0 : 1;
        var fitsAsDrawn = isWide == (turns % 2 == 0);
        var shape = (isTop || isBottom) && (isLeft || isRight) ? fitsAsDrawn ? Shape.WideCorner : Shape.TallCorner
            : isTop || isBottom || isLeft || isRight ? fitsAsDrawn ? Shape.WideEdge : Shape.TallEdge
            : Shape.Inner;

        var piece = SceneObject.Copy(_pieceTemplate, puzzleImage.Object);
        piece.SetShape(_covers[(int)shape], _outlines[(int)shape]);
        var cell = puzzleImage.Gui.Size.X / Columns;
        piece.Object.Gui!.SetSize(new Vector2(cell * PieceReach));
        piece.Object.Gui.AnchoredPosition = cell * new Vector2(column - (Columns - 1) / 2f, (Rows - 1) / 2f - row);
        piece.Object.LocalAngle = 90 * turns;
        return piece;
    }

    public void ShowNewPieces(Entity puzzleEntity)
    {
        if (!puzzleEntity.Match(out PuzzleInfo info))
            return;
        foreach (var (index, number) in info.PuzzlePieces.TakeLast(info.NewPuzzlePiecesCount).Index())
        {
            puzzlePieces.ElementAtOrDefault(number - 1)?.ShowAddPuzzlePieceFX(index * PieceGap);
            Game.PuzzleEvent.SendPuzzlePieceAddedAnalyticsEvent("added");
            info.NewPuzzlePiecesCount--;
            puzzleEntity.Set(info);
        }
    }

    public void ResetPuzzle()
    {
        (Entity, IsInitialized) = (Entity.Null, false);
        puzzleImage.Object.Active = false;
        _questionMark?.Active = true;
    }
}
