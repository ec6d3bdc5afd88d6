namespace VazuZududuv;

/// <summary>The ids of the sorting layers that the game draws on, from back to front.</summary>
public static class SortingLayers
{
    public static readonly int Ground = SortingLayer.ToId("Ground");
    public static readonly int Buildings = SortingLayer.ToId("Buildings");
    public static readonly int Cells = SortingLayer.ToId("Cells");
    public static readonly int SelectedGround = SortingLayer.ToId("Selected Ground");
    public static readonly int SelectedBuildings = SortingLayer.ToId("Selected Buildings");
    public static readonly int Dust = SortingLayer.ToId("Dust");
    public static readonly int Selection = SortingLayer.ToId("Selection");
    public static readonly int Top = SortingLayer.ToId("Top");
    public static readonly int Top2 = SortingLayer.ToId("Top2");
    public static readonly int UI = SortingLayer.ToId("UI");
    public static readonly int UI1 = SortingLayer.ToId("UI1");
    public static readonly int UITop = SortingLayer.ToId("UITop");

    /// <summary>The layer's rank in the drawing order. An unknown one ranks behind everything.</summary>
    public static int GetLayerValue(int id) => SortingLayer.Rank(id);
}
