namespace VazuZududuv;

// What the parts of a painted map know about themselves.

/// <summary>An island on the map, as a shape that may have a hole.</summary>
public sealed class MapView : Behaviour
{
    [Field] Sprite? mask;
    [Field] bool hasHole;
    [Field] Cell holePosition;

    public Sprite? Mask => mask;
    public bool HasHole => hasHole;
    public Cell HolePosition => holePosition;
}

/// <summary>One side of the map's frame.</summary>
public sealed class GlobalBorder : Behaviour
{
    [Field] int index;

    public int Index => index;
}

/// <summary>Where a large mesh is parted into smaller ones.</summary>
public sealed class MeshDevider : Behaviour
{
    [Field] public List<int> Indices = [];
}

/// <summary>Marks a piece of the map's frame.</summary>
public sealed class MapBorderView : Behaviour;

/// <summary>Marks the mountains of a map.</summary>
public sealed class MountainsView : Behaviour;
