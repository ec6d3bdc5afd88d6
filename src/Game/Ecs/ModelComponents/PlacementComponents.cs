using System.Numerics;

namespace VazuZududuv;

/// <summary>The cell of an object's lower corner on the field.</summary>
public struct Position(Cell value) : IComponent, ISerializable
{
    public Cell Value = value;

    public Position(int x, int y) : this(new Cell(x, y)) { }

    public int x { readonly get => Value.X; set => Value.X = value; }
    public int y { readonly get => Value.Y; set => Value.Y = value; }

    /// <summary>Where the cell lies in the world.</summary>
    public readonly Vector2 WorldPosition => Game.FieldView!.FieldToWorldPosition(Value);

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Value.X, "x");
        serializer.Serialize(ref Value.Y, "y");
    }

    public static implicit operator Cell(Position position) => position.Value;

    public struct Added : IEventAdded<Position>;
    public struct Changed : IEventChanged<Position>;
}

/// <summary>Old saves carry it; nothing reads it any more.</summary>
public struct ConstructorPosition(Cell value) : IComponent, ISerializable
{
    public Cell Value = value;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Value.X, "x");
        serializer.Serialize(ref Value.Y, "y");
    }
}

/// <summary>The player is placing or dragging the object; it would stand here.</summary>
public struct Move(Cell position, bool sizeFlipped) : IComponent
{
    public Cell Position = position;
    public bool SizeFlipped = sizeFlipped;

    public struct Added : IEventAdded<Move>;
    public struct Changed : IEventChanged<Move>;
    public struct Removed : IEventRemoved<Move>;
}

/// <summary>The footprint is turned: width and height change places, the picture is mirrored.</summary>
public struct SizeFlipped : IComponent;

/// <summary>Moves the object forward or backward in the drawing order.</summary>
public struct SortingOffset(int offset) : IComponent, ISerializable
{
    public int Offset = offset;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Offset);
}

public enum ZoneType { None, Zone1, Zone2, Zone3, Zone4, Zone5, Zone6, ZoneOlimp }

/// <summary>The part of the island that the object stands in.</summary>
public struct Zone(ZoneType type) : IComponent
{
    public ZoneType Type = type;
}

/// <summary>Which cells of the island can be walked on.</summary>
public struct Passability : IComponent, ISerializable
{
    public int MinX;
    public int MinY;
    public int MaxX;
    public int MaxY;
    public string? Data;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref MinX, "MinX");
        serializer.Serialize(ref MinY, "MinY");
        serializer.Serialize(ref MaxX, "MaxX");
        serializer.Serialize(ref MaxY, "MaxY");
        serializer.Serialize(ref Data, "Data");
    }
}

/// <summary>The walkable area of the island begins at this object.</summary>
public struct PassabilityRoot : IFieldObjectSettings;

/// <summary>Where the camera stood when the player left the island.</summary>
public struct CameraPosition(float x, float y) : IComponent, ISerializable
{
    const float Height = -10;

    public Vector3 Position = new(x, y, Height);

    public CameraPosition(Vector3 position) : this(position.X, position.Y) { }

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Position.X, "x");
        serializer.Serialize(ref Position.Y, "y");
        Position.Z = Height;
    }
}

/// <summary>The version of the island's map that this world has caught up with.</summary>
public struct MapVersion(int value) : IComponent, ISerializable
{
    public int Value = value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);

    public static implicit operator int(MapVersion version) => version.Value;
    public static implicit operator MapVersion(int value) => new(value);
}
