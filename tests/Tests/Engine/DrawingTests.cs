using Engine;
using Tests.Support;

namespace Tests.Engine;

public class DrawingTests : WindowTest
{
    [WindowFact]
    public void SpritesCoverEachOtherByLayerThenOrderThenTree() => InWindow(() =>
    {
        var first = Add(new Color(1, 0, 0), "Default", 0);
        var second = Add(new Color(0, 1, 0), "Default", 0);
        Assert.Equal(second.Color, Middle());
        first.Order = 1;
        Assert.Equal(first.Color, Middle());
        second.SortingLayerId = SortingLayer.ToId("Top");
        Assert.Equal(second.Color, Middle());
        first.SortingLayerId = second.SortingLayerId;
        first.Order = second.Order;
        first.Object.MoveToFront();
        Assert.Equal(first.Color, Middle());
    });

    Color Middle() => Draw()[960, 540];

    static SpriteRenderer Add(Color color, string layer, int order)
    {
        var renderer = new SceneObject().Add<SpriteRenderer>();
        (renderer.Sprite, renderer.Color, renderer.SortingLayerId, renderer.Order) = (Pictures.Square, color, SortingLayer.ToId(layer), order);
        return renderer;
    }
}
