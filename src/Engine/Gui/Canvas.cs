namespace Engine;

/// <summary>
/// The sheet that interface elements are drawn on. It says where all of them stand in the drawing order; a canvas inside
/// another follows that one unless it overrides the sorting.
/// </summary>
public sealed class Canvas : Behaviour, IGuiBehaviour
{
    [Field] public int SortingLayerId { get; set; } = SortingLayer.Ui;
    [Field] public int Order { get; set; }
    [Field] public bool OverrideSorting { get; set; }

    public bool IsRoot => Object.Parent?.GetInParents<Canvas>() == null;
}
