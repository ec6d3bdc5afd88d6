namespace Engine;

/// <summary>
/// A hole, as large as its sprite, that sprites with this mask are seen through. It reaches from its back to its front in
/// the drawing order.
/// </summary>
public sealed class SpriteMask : Behaviour
{
    [Field] public Sprite? Sprite { get; set; }

    [Field] public int FrontOrder { get; set; }
    [Field] public int BackOrder { get; set; }
    [Field] public int FrontSortingLayerId { get; set; } = SortingLayer.Default;
    [Field] public int BackSortingLayerId { get; set; } = SortingLayer.Default;

    public Rect Bounds => (Sprite.Exists() ? Sprite.WorldRect : default).Transform(Object.LocalToWorld);

    internal bool Holds(Renderer renderer)
    {
        var place = (SortingLayer.Rank(renderer.SortingLayerId), renderer.Order);
        return place.CompareTo((SortingLayer.Rank(BackSortingLayerId), BackOrder)) > 0 && place.CompareTo((SortingLayer.Rank(FrontSortingLayerId), FrontOrder)) <= 0;
    }
}
