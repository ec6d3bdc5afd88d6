/*
 * Turns pointer events into a chain of cells on the board and moves the pieces after it. A press
 * begins the chain, drags lengthen or unwind it, and letting go takes two or more pieces, lets
 * others fall into place and reports the count to OnMove. Board holds the rules' state and view
 * the piece shown in each cell, so the two must change together. While a chain is drawn, joints
 * has one image fewer than the chain has cells. LayBoard must run before pointer events arrive.
 */
using System.Numerics;
using static VazuZududuv.Match3Board;

namespace VazuZududuv;

// The board under the hand. The rules settle at once; the pieces only follow, so the next chain can begin while they fall.
public partial class Match3Dialog : IPointerDownHandler, IDragHandler, IPointerUpHandler
{
    public const float viewItemWidth = 133;
    public const float viewItemHeight = 133;
    public const float viewWidth = modelWidth * viewItemWidth;
    public const float viewHeight = modelHeight * viewItemHeight;

    [Field] ItemTemplate[] itemTemplates = [];
    [Field] SceneObject fieldTransform = null!;
    [Field] SceneObject jointsTransform = null!;
    [Field] Image jointTemplate = null!;
    [Field] SceneObject _cells = null!;
    [Field] Image _cellTemplate = null!;
    [Field] Sprite _litCell = null!;

    /// <summary>The loose end of the chain, which reaches for the pointer.</summary>
    [Field] Image _lead = null!;
    [Field] SoundInstanceSettings connect1Sound;
    [Field] SoundInstanceSettings connect2Sound;
    [Field] SoundInstanceSettings connect3Sound;
    [Field] SoundInstanceSettings connect4Sound;
    [Field] SoundInstanceSettings matchSound;
    [Field] SoundInstanceSettings _landSound;

    readonly Match3Piece[,] view = new Match3Piece[modelWidth, modelHeight];
    readonly List<Image> joints = [];
    List<Image> _cellImages = [];

    /// <summary>A second finger doesn't pull at the chain of the first.</summary>
    int _pointerId;

    public Match3Board Board { get; private set; } = null!;

    Color ChainColor => itemTemplates[Board[Board.Chain[0]]].Color;

    /// <summary>
    /// The origin is the field's middle and y points up, while rows count downwards: the first
    /// cell's centre lies 66.5 right of the left edge and 66.5 below the top.
    /// </summary>
    public static Vector2 GetModelToView(BoardCell cell) =>
        new((cell.X + 0.5f) * viewItemWidth - viewWidth / 2, viewHeight / 2 - (cell.Y + 0.5f) * viewItemHeight);

    /// <summary>
    /// The reverse of GetModelToView, rounded to the nearest cell and not kept within the board: 10
    /// left of the left edge gives column -1.
    /// </summary>
    static BoardCell GetViewToModel(Vector2 point) =>
        new((int)MathF.Round((point.X + viewWidth / 2) / viewItemWidth - 0.5f), (int)MathF.Round((viewHeight / 2 - point.Y) / viewItemHeight - 0.5f));

    /// <summary>
    /// Holds while Cells runs row by row, the order in which LayBoard fills the list.
    /// </summary>
    public Image CellImage(BoardCell cell) => _cellImages[cell.Y * modelWidth + cell.X];

    void LayBoard()
    {
        Board = new Match3Board(CreateItemModel);
        _cellImages = _cells.Fill(_cellTemplate, Cells, static (image, cell) => image.Gui.AnchoredPosition = GetModelToView(cell));
        foreach (var cell in Cells)
        {
            LightCell(cell, isLit: false);
            view[cell.X, cell.Y] = CreateItemView(Board[cell], cell);
        }
    }

    int CreateItemModel() => Dice.Int(0, itemTemplates.Length);

    Match3Piece CreateItemView(int kind, BoardCell at)
    {
        var piece = Pool.GetInstance(itemTemplates[kind].Template, fieldTransform);
        piece.Put(GetModelToView(at));
        return piece;
    }

    /// <summary>Unlit, the cells make a chequered cloth.</summary>
    void LightCell(BoardCell cell, bool isLit) =>
        (CellImage(cell).Sprite, CellImage(cell).Enabled) = (isLit ? _litCell : _cellTemplate.Sprite, isLit || (cell.X + cell.Y) % 2 == 0);

    // ---- drawing a chain

    public void OnPointerDown(PointerEvent pointer)
    {
        // Done even if this press starts no chain, so no old one stays lit.
        DropChain();
        var cell = GetViewToModel(fieldTransform.Gui!.ScreenToLocal(pointer.Position));
        if (moves <= 0 || !Contains(cell))
            return;
        _pointerId = pointer.PointerId;
        Board.Begin(cell);
        OnChainEndMoved();
    }

    public void OnDrag(PointerEvent pointer)
    {
        // The end is taken before the step, because StepTowards moves it: it is where a new joint
        // starts, or the cell that was given up.
        if (pointer.PointerId != _pointerId || Board.Chain is not [.., var last])
            return;
        var point = fieldTransform.Gui!.ScreenToLocal(pointer.Position);
        switch (Board.StepTowards(GetViewToModel(point)))
        {
            case Step.Extended:
                joints.Add(Pool.GetInstance(jointTemplate, jointsTransform));
                Span(joints[^1], last, GetModelToView(Board.Chain[^1]));
                OnChainEndMoved();
                break;
            case Step.Unwound:
                Pool.RecycleInstance(joints[^1]);
                joints.RemoveAt(joints.Count - 1);
                LightCell(last, isLit: false);
                OnChainEndMoved();
                break;
        }
        _lead.Object.Active = true;
        Span(_lead, Board.Chain[^1], point);
    }

    /// <summary>Lays a joint from a cell towards a point, no farther than to the next cell.</summary>
    void Span(Image joint, BoardCell from, Vector2 to)
    {
        var way = to - GetModelToView(from);
        (joint.Color, joint.Gui.AnchoredPosition) = (ChainColor, GetModelToView(from));
        joint.Object.LocalAngle = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        // From the joint's own thickness up to one cell: a pointer 300 away still gives 133.
        // Math.Clamp throws if the thickness is above that.
        joint.Gui.SetWidth(Math.Clamp(way.Length(), joint.Gui.Size.Y, viewItemWidth));
    }

    void OnChainEndMoved()
    {
        var end = Board.Chain[^1];
        LightCell(end, isLit: true);
        view[end.X, end.Y].Select();
        PlayMatchSound();
        // A lone press leaves the hint alone; the second cell puts it away.
        if (Board.Chain.Count > 1)
            isHandVisible = isHintMode = false;
    }

    void PlayMatchSound() => (Board.Chain.Count switch { 1 => connect1Sound, 2 => connect2Sound, 3 => connect3Sound, _ => connect4Sound }).PlayOneShot(fadeIn: false);

    void DropChain()
    {
        // HideChain walks Board.Chain to put out the lights, so it must come before the board
        // drops it.
        HideChain();
        Board.Drop();
    }

    void HideChain()
    {
        foreach (var cell in Board.Chain)
            LightCell(cell, isLit: false);
        joints.ForEach(Pool.RecycleInstance);
        joints.Clear();
        _lead.Object.Active = false;
    }

    // ---- letting go

    public void OnPointerUp(PointerEvent pointer)
    {
        if (pointer.PointerId != _pointerId)
            return;
        // Takes in the last position, which may still add or remove a cell.
        OnDrag(pointer);
        var pieces = Board.Chain.Count;
        if (pieces < 2 || !IsOpen)
        {
            DropChain();
            return;
        }

        HideChain();
        foreach (var (x, y) in Board.Chain)
            view[x, y].Remove();
        // Within a column the falls must come lowest first, or a piece would be overwritten before
        // it is moved on: 2 to 3 before 1 to 2.
        foreach (var (x, from, to) in Board.TakeChain())
        {
            var goal = new BoardCell(x, to);
            // A negative row lies above the board, where a new piece starts; from -1 to 1 it falls
            // 2 rows.
            view[x, to] = from >= 0 ? view[x, from] : CreateItemView(Board[goal], new BoardCell(x, from));
            view[x, to].Fall(GetModelToView(goal), to - from);
        }
        matchSound.PlayOneShot(fadeIn: false);
        Delay.After(Match3Piece.FallDelay + Match3Piece.FallSeconds * Match3Piece.Landing, () => _landSound.PlayOneShot(fadeIn: false), this);
        (isHintMode, hintDelay) = (true, HintPause);
        OnMove(pieces);
    }
}
