using Flow;

namespace VazuZududuv;

public partial class Field
{
    /// <summary>
    /// Finds out anew which cells can be reached from the island's start areas: all of them, or what a removed obstacle
    /// has opened.
    /// </summary>
    public void UpdateReachable(bool fullUpdate, Cell position = default, Cell obstacleSize = default) { }

    public bool IsReachable(Cell cell) => false;

    /// <summary>One can stand beside the object. The answer stays until the next <see cref="UpdateReachable"/>.</summary>
    public bool IsReachable(Entity entity) => false;

    /// <summary>Counts the clouds over every cell anew.</summary>
    public void InitializeFog() { }

    /// <summary>Lifts a cloud.</summary>
    public void RemoveFog(Entity entity) { }

    public bool IsUnderFog(Cell cell) => false;

    /// <summary>A part of the object is under cloud.</summary>
    public bool IsUnderFog(Entity entity) => false;

    /// <summary>All of the object is under cloud.</summary>
    public bool IsUnderFogFull(Entity entity) => false;
}
