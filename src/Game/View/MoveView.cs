using System.Numerics;

namespace VazuZududuv;

/// <summary>The cells under an object that is being placed: green where it may stand, red where it may not.</summary>
public class MoveView : Behaviour, IViewComponent
{
    static readonly Color Free = new(0, 1, 0);
    static readonly Color Taken = new(1, 0, 0);

    [Field] SpriteRenderer? itemTemplate;

    readonly List<(SpriteRenderer Picture, Cell Offset)> _items = [];
    Entity _entity;
    float _alpha;

    /// <summary>1 while it fades in, -1 while it fades out.</summary>
    int _mode;

    public void Show(Entity entity)
    {
        _entity = entity;
        _mode = 0;
        RemoveItems();
        if (itemTemplate == null || Game.FieldView is not { } field || !entity.Match(out Size size))
            return;
        size = Field.HeldSize(entity, size);

        var isFast = entity.Has<FastView>();
        (_alpha, _mode) = isFast ? (1, 0) : (0, 1);
        for (var x = 0; x < size.x; x++)
            for (var y = 0; y < size.y; y++)
            {
                var item = Pool.GetInstance(itemTemplate, Object);
                item.Object.LocalPosition = new Vector3(field.FieldToWorldPosition(new Vector2(x, y)), 0);
                Utils.SetAlpha(item, _alpha);
                _items.Add((item, new Cell(x, y)));
            }
    }

    /// <summary>Follows the object and looks at the cells anew.</summary>
    public void Refresh()
    {
        if (Game.FieldView is not { } field)
            return;
        if (!_entity.Match(out Move move))
        {
            if (_entity.Match(out Position position))
                Object.LocalPosition = new Vector3(field.FieldToWorldPosition(position), 0);
            return;
        }
        Object.LocalPosition = new Vector3(field.FieldToWorldPosition(move.Position), 0);
        var info = field.GetAddEntityInfo(_entity);
        var isBlocked = false;
        foreach (var (item, offset) in _items)
        {
            var cell = new Cell(move.Position.X + offset.X, move.Position.Y + offset.Y);
            var isFree = field.CanAddEntity(cell, new Cell(1, 1), info);
            isBlocked |= !isFree;
            item.Color = (isFree ? Free : Taken).WithAlpha(item.Color.A);
        }

        // Where something is in the way, the cells have to be seen over it, and the taken ones over what is carried, too.
        var layer = isBlocked ? SortingLayer.Default : SortingLayers.Cells;
        foreach (var (item, _) in _items)
            item.SortingLayerId = item.Color.WithAlpha(1) == Taken ? SortingLayers.Selection : layer;
    }

    /// <summary>The object may not stand here. Says so only when the cells can be seen in full.</summary>
    public bool IsBlocked()
    {
        foreach (var (item, _) in _items)
            if (item.Color == Taken)
                return true;
        return false;
    }

    /// <summary>Begins anew after the object was turned.</summary>
    public void Reshow()
    {
        Show(_entity);
        Refresh();
    }

    public void Hide()
    {
        if (_entity.Has<FastView>())
        {
            Recycle();
            return;
        }
        Refresh();
        _mode = -1;
    }

    protected override void OnFrame()
    {
        if (_mode == 0)
            return;
        _alpha = Math.Clamp(_alpha + _mode * Time.Delta / Animation.DefaultDuration, 0, 1);
        if (_mode < 0 && _alpha == 0)
        {
            Recycle();
            return;
        }
        foreach (var (item, _) in _items)
            Utils.SetAlpha(item, _alpha);
        if (_alpha == 1)
            _mode = 0;
    }

    void Recycle()
    {
        _mode = 0;
        RemoveItems();
        Pool.RecycleInstance(this);
    }

    void RemoveItems()
    {
        foreach (var (item, _) in _items)
            Pool.RecycleInstance(item);
        _items.Clear();
    }
}
