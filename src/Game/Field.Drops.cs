using Flow;

namespace VazuZududuv;

public partial class Field
{
    /// <summary>Drops an amount of a resource in the middle of the screen, for the player to take.</summary>
    public void CreateFieldResource(Guid resource, int amount) { }

    /// <summary>At the cell, or on the nearest free one.</summary>
    public void CreateFieldResource(Guid resource, int amount, Cell cell) { }

    public void CreateFieldResource(ResourceMeta meta, Cell cell) => CreateFieldResource(meta.Guid, meta.Count, cell);

    /// <summary>Where the object stands.</summary>
    public static void CreateFieldResource(Entity entity, Guid resource, int amount) { }
}
