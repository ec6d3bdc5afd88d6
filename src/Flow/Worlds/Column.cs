namespace Flow;

/// <summary>One component type's values in a chunk.</summary>
abstract class Column(World.ComponentTypeInfo info)
{
    public World.ComponentTypeInfo Info { get; } = info;

    /// <summary>The value as saved, kept from an earlier save. Setting or removing the value forgets it.</summary>
    public byte[]? GetSavedText(int row) => throw new NotImplementedException();
    public void SetSavedText(int row, byte[] text) => throw new NotImplementedException();
}

class Column<T>(World.ComponentTypeInfo info) : Column(info)
{
    /// <summary>By row.</summary>
    public T[] Values = [];
}

/// <summary>Holds the elements themselves beside the <see cref="Multi{T}"/> of each row.</summary>
sealed class MultiColumn<T>(World.ComponentTypeInfo info) : Column<Multi<T>>(info) where T : IMultiComponent
{
    public ElementList<T>[] Lists = [];
}
