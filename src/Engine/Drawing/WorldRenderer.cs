namespace Engine;

/// <summary>A renderer that says itself where it stands in the drawing order.</summary>
public abstract class WorldRenderer : Renderer
{
    public override int SortingLayerId { get; set; } = SortingLayer.Default;

    /// <summary>The sorting layer as people write it.</summary>
    [Field]
    public string SortingLayerName
    {
        get => SortingLayer.ToName(SortingLayerId);
        set => SortingLayerId = SortingLayer.ToId(value);
    }

    [Field] public override int Order { get; set; }
}
