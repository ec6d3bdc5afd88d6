using System.Numerics;

namespace VazuZududuv;

/// <summary>The footprint in cells.</summary>
public struct Size(Cell value) : IFieldObjectSettings
{
    [Field] public Cell Value = value;

    public Size(int x, int y) : this(new Cell(x, y)) { }

    public int x { readonly get => Value.X; set => Value.X = value; }
    public int y { readonly get => Value.Y; set => Value.Y = value; }

    public static implicit operator Cell(Size size) => size.Value;
    public static implicit operator Size(Cell value) => new(value);
}

/// <summary>Where icons and bubbles stand over the middle of the footprint.</summary>
public struct FieldIconOffset(Vector2 offset, Vector2 confirmUIOffset, List<FieldIconOffset.LevelAndOffset> offsetOnLevel)
    : IFieldObjectSettings
{
    [Field] Vector2 _offset = offset;
    [Field] Vector2 _confirmUIOffset = confirmUIOffset;
    [Field] List<LevelAndOffset>? _offsetOnLevel = offsetOnLevel;

    public struct LevelAndOffset : IFieldGroup
    {
        [Field] public int Level;
        [Field] public Vector2 Offset;
    }

    public readonly float X => _offset.X;
    public readonly float Y => _offset.Y;
    public readonly Vector2 ConfirmUIOffset => _confirmUIOffset;

    /// <summary>The offset at a level, which may have one of its own. Asked every frame, so it makes no list and no enumerator.</summary>
    public readonly Vector2 At(int level)
    {
        for (var i = 0; i < _offsetOnLevel?.Count; i++)
            if (_offsetOnLevel[i].Level == level)
                return _offsetOnLevel[i].Offset;
        return _offset;
    }
}

public struct Road : IFieldObjectSettings
{
    [Field] public int Level;
    [Field] public RoadSettings? Settings;
}

public struct NotMovable : IFieldObjectSettings;

/// <summary>Not placed yet, so nothing of it is shown.</summary>
public struct Hidden : IFieldObjectSettings;

/// <summary>A fixed object of the island's map.</summary>
public struct StaticMapObject : IFieldObjectSettings;
