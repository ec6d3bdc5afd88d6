using System.Numerics;

namespace Engine;

/// <summary>Tells the layout above what an element needs.</summary>
public sealed class LayoutElement : LayoutPart
{
    [Field] public Vector2 Minimum { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>Below 0: what the element itself would like.</summary>
    [Field] public Vector2 Preferred { get; set { if (field != value) { field = value; MarkChanged(); } } } = new(-1);

    /// <summary>In a row or a column it gets the room that the others leave, in equal shares with its like.</summary>
    [Field] public bool TakesRest { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>Left alone by the layout above.</summary>
    [Field] public bool IgnoreLayout { get; set { if (field != value) { field = value; MarkChanged(); } } }
}
