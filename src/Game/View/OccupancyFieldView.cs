using System.Numerics;

namespace VazuZududuv;

/// <summary>While something is being placed, every cell of the island tells whether anything may stand there.</summary>
public sealed class OccupancyFieldView : WorldRenderer
{
    const float ColorAlpha = 0.25f;

    static readonly Color _free = new(0, 1, 0);
    static readonly Color _taken = new(1, 0, 0);

    /// <summary>Draws all cells alike.</summary>
    [Field] bool _isPlain;

    readonly List<(Vector2 Place, bool IsFree)> _cells = [];

    /// <summary>The columns and rows of cells that were last looked at.</summary>
    (int MinX, int MinY, int MaxX, int MaxY) _bounds;

    public OccupancyFieldView() => Color = Color.White.WithAlpha(0);

    /// <summary>For the cheat panel.</summary>
    [Field] public bool IsAlwaysShown { get; set; }

    public override Rect Bounds => Camera.Main?.View ?? default;

    protected override void OnFrame()
    {
        if (Game.FieldView is not { } field || Camera.Main is not { } camera)
            return;
        var step = (field.IsPlacing || IsAlwaysShown ? 1 : -1) * Time.Delta / Animation.DefaultDuration;
        Color = Color.WithAlpha(Math.Clamp(Color.A + step, 0, ColorAlpha));
        if (Color.A == 0)
            _bounds = default;
        else
            LookAt(field, camera.View);
    }

    /// <summary>Looks at the cells anew when others come into view.</summary>
    void LookAt(Field field, Rect view)
    {
        // The cells' front corners stand in columns and rows, shifted by half in every other one.
        var (width, height) = (field.FieldToWorldPosition(new Cell(Field.SellSize.X / 3, 0)).X, field.FieldToWorldPosition(new Cell(0, Field.SellSize.Y / 3)).Y);
        var bounds = ((int)MathF.Floor(view.X / width), (int)MathF.Floor(view.Y / height) - 1, (int)MathF.Ceiling(view.Right / width), (int)MathF.Ceiling(view.Top / height));
        if (_bounds == bounds && !IsAlwaysShown)
            return;
        _bounds = bounds;
        _cells.Clear();
        for (var row = _bounds.MinY; row <= _bounds.MaxY; row++)
            for (var column = _bounds.MinX; column <= _bounds.MaxX; column++)
                if ((row + column) % 2 == 0 && new Cell((row + column) / 2, (row - column) / 2) is var cell && field.GetZone(cell) != ZoneType.None)
                    _cells.Add((new Vector2(column * width, row * height), field.CanAddEntity(cell, new Cell(1, 1), new Field.AddEntityInfo(CanAddToOlimp: true))));
        MarkChanged();
    }

    protected override void Describe(QuadList quads)
    {
        if (Color.A == 0 || Game.FieldView?.GridCellTemplate?.Sprite is not { } sprite)
            return;
        var (free, taken) = ((_isPlain ? Color : Color * _free).ToPremultipliedBytes(), (_isPlain ? Color : Color * _taken).ToPremultipliedBytes());
        foreach (var (place, isFree) in _cells)
            quads.Add(sprite.Texture, Material, sprite.WorldRect with { X = sprite.WorldRect.X + place.X, Y = sprite.WorldRect.Y + place.Y }, sprite.Uv, isFree ? free : taken);
    }
}
