using System.Numerics;

namespace VazuZududuv;

/// <summary>Shows a <see cref="SwipeBoard"/> and moves its head. All lengths are pixels of the skin.</summary>
public partial class MiniGameSwipeView : Behaviour, IGuiBehaviour
{
    const float HeadSpeed = 2500;
    const float LargestScale = 1.3f;

    /// <summary>Seconds for which a solved board is still seen.</summary>
    const float Admiration = 0.6f;

    [Field] SceneObject backTransform = null!;
    [Field] SceneObject viewTransform = null!;
    [Field] SceneObject tutorialTransform = null!;
    [Field] AssetReference<MiniGameSwipeSkinSettings> _skin = null!;
    [Field] SoundSettings _slideSound;
    [Field] SoundSettings _bumpSound;
    [Field] SoundSettings _itemSound;
    [Field] SoundSettings _endSound;

    /// <summary>The items that the head has not been seen to pass.</summary>
    readonly Dictionary<Cell, MiniGameSwipeItemView> items = [];

    /// <summary>The items on the way of the running move, by their distance from its start.</summary>
    readonly Queue<(float Distance, Cell Tile)> _itemsAhead = [];

    MiniGameSwipeSkinSettings skinSettings = null!;
    SceneObject rayEnd = null!;
    SceneObject _back = null!;
    ColorGroup colorGroup = null!;
    Vector2 backgroundSize = Vector2.One;
    Vector2 animationStart, animationDir;
    float animationLen, animationPos;
    bool isAnimation, isEndAnimation;

    /// <summary>The last item is collected. The head is still on its way then.</summary>
    public event Action? Solved;

    public SwipeBoard Board { get; private set; } = null!;
    public int ItemsLeft => items.Count;
    public bool IsMoving => isAnimation;

    /// <summary>Solved and shown, or skipped.</summary>
    public bool IsEnd { get; private set; }

    public Vector2 ModelToView(Cell tile) => new Vector2(tile.X, tile.Y) * skinSettings.CellSize;

    /// <param name="seed">The same seed gives the same looks.</param>
    public void Init(MiniGameSwipeLevel level, int seed)
    {
        foreach (var piece in viewTransform.Children.ToArray().Concat(backTransform.Children.ToArray()))
        {
            piece.Active = false;
            piece.Destroy();
        }
        colorGroup = viewTransform.GetOrAdd<ColorGroup>();
        Tween.StopAll(colorGroup);
        colorGroup.Clear();
        isAnimation = isEndAnimation = IsEnd = false;
        items.Clear();
        _itemsAhead.Clear();
        (Board, skinSettings) = (new SwipeBoard(level.Tiles), _skin.Asset!);

        _back = SceneObject.Copy(skinSettings.Back!, backTransform);
        backgroundSize = _back.Gui!.Size;
        LayTiles(new Random(seed));
        Centre();
        StartHint();
    }

    /// <summary>What is laid later lies on top: floor, ray, items and walls, head.</summary>
    void LayTiles(Random lots)
    {
        var wall = skinSettings.GetWall(lots);
        foreach (var tile in Board.Tiles.Keys)
        {
            Place(skinSettings.GetCell(lots), ModelToView(tile));
            LayBorder(tile);
        }
        StartRay();
        foreach (var (tile, kind) in Board.Tiles)
            if (kind == SwipeBoard.TileKind.Wall)
                Place(wall, ModelToView(tile));
            else if (kind == SwipeBoard.TileKind.Item)
                (items[tile] = Place(skinSettings.GetItem(lots), ModelToView(tile)).Get<MiniGameSwipeItemView>()!).Init();
        Place(skinSettings.RayStart, ModelToView(Board.Start));
        rayEnd = Place(skinSettings.RayEnd, ModelToView(Board.Start));
    }

    SceneObject Place(SceneObject? template, Vector2 position, float angle = 0)
    {
        var piece = SceneObject.Copy(template!, viewTransform);
        (piece.Gui!.AnchoredPosition, piece.LocalAngle) = (position, angle);
        return piece;
    }

    /// <summary>Puts the board in the middle, as large as there is room for.</summary>
    void Centre()
    {
        var places = Board.Tiles.Keys.Select(ModelToView).ToList();
        var (min, max) = (places.Aggregate(Vector2.Min), places.Aggregate(Vector2.Max));
        var room = Object.Gui!.Size / (max - min + new Vector2(skinSettings.CellSize + 4 * skinSettings.BorderWidth));
        var scale = Math.Min(Math.Min(room.X, room.Y), LargestScale);
        viewTransform.LocalScale = tutorialTransform.LocalScale = new Vector3(scale, scale, 1);
        viewTransform.Gui!.AnchoredPosition = tutorialTransform.Gui!.AnchoredPosition = -(min + max) / 2 * scale;
    }

    /// <summary>The background covers an area of this size.</summary>
    public void ScaleBackground(float width, float height) => _back.LocalScale = new Vector3(Math.Max(width / backgroundSize.X, height / backgroundSize.Y));

    // ---- moving

    /// <summary>One swipe. It is dropped while the head is moving, and after the end.</summary>
    public void Move(Cell direction)
    {
        var from = Board.Head;
        if (isAnimation || isEndAnimation || Board.Slide(direction) is not { Count: > 0 } way)
            return;
        (animationStart, animationDir) = (ModelToView(from), new Vector2(direction.X, direction.Y));
        (animationLen, animationPos, isAnimation) = (DistanceTo(Board.Head), 0, true);
        PlanRay(from, direction, way);
        foreach (var (tile, _) in way)
            if (items.ContainsKey(tile))
                _itemsAhead.Enqueue((DistanceTo(tile), tile));
        Squash(1.2f);
        _slideSound.Play();
        isHandVisible = false;
        if (Board.Items.Count > 0)
            return;
        End(force: false);
        Solved?.Invoke();
    }

    float DistanceTo(Cell tile) => Vector2.Distance(animationStart, ModelToView(tile));

    /// <summary>Where the head is, or has been, on its way to this distance.</summary>
    Vector2 PointUpTo(float distance) => animationStart + animationDir * Math.Min(animationPos, distance);

    /// <summary>Stretches the head along its way, and thins it across by as much.</summary>
    void Squash(float length)
    {
        Tween.StopAll(rayEnd);
        rayEnd.LocalScale = animationDir.X != 0 ? new Vector3(length, 1 / length, 1) : new Vector3(1 / length, length, 1);
    }

    protected override void OnFrame()
    {
        if (isAnimation)
            Advance();
        ShowHint();
    }

    void Advance()
    {
        animationPos += Time.Delta * HeadSpeed;
        DrawRay();
        rayEnd.Gui!.AnchoredPosition = PointUpTo(animationLen);
        while (_itemsAhead.TryPeek(out var next) && next.Distance <= animationPos && items.Remove(_itemsAhead.Dequeue().Tile, out var item))
        {
            item.Activate();
            _itemSound.Play();
        }
        if (animationPos < animationLen)
            return;

        isAnimation = false;
        Squash(0.68f);
        rayEnd.ScaleTo(1, 0.5f).Ease(Engine.Ease.Elastic(1, 0.4f));
        _bumpSound.Play();
        if (isEndAnimation && !IsEnd)
            ShowEnd(Admiration);
    }

    // ---- the end

    /// <param name="force">At once. Otherwise the game is over when the head has arrived.</param>
    public void End(bool force)
    {
        (isEndAnimation, isHandVisible) = (true, false);
        if (force && !IsEnd)
            ShowEnd(0);
    }

    void ShowEnd(float delay)
    {
        IsEnd = true;
        Tween.Start(colorGroup, Tween.DefaultDuration, share => colorGroup.SetColor(Color.White.WithAlpha(1 - share)), colorGroup.Refresh).Delay(delay).WhenDone(() =>
        {
            Motion.Pop([SceneObject.Copy(skinSettings.FinalAnimation!, backTransform).GetOrAdd<CanvasGroup>()]);
            _endSound.Play();
        });
    }
}
