using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// The land under everything else: the painted ground of an island, and the hedges that part its zones. It stands at
/// the field's origin.
/// </summary>
public sealed class IslandGround : Behaviour
{
    // The ground is painted at half the fineness of other art.
    const float PieceScale = 2;

    /// <summary>The island's world name, as its files are called.</summary>
    [Field] string _island = "";

    protected override void OnCreated()
    {
        for (var i = 0; Sprites.Find($"grounds/{_island}/{i}") is { } sprite; i++)
        {
            var piece = new SceneObject(sprite.Name, Object) { LocalScale = new Vector3(PieceScale, PieceScale, 1) }.Add<SpriteRenderer>();
            piece.Sprite = sprite;
            piece.SortingLayerId = SortingLayers.Ground;
            piece.Order = int.MinValue;
        }
        PlantHedges(new IslandMap(ContentFolder.PathOf($"islands/{_island}.txt")));
    }

    void PlantHedges(IslandMap map)
    {
        foreach (var (x, y) in map.LandFromBack())
        {
            if (map.Feature(x, y) != '#')
                continue;
            var hedge = new SceneObject("hedge", Object) { LocalPosition = new Vector3(Cell.PlaceInArt(x, y), 0) }.Add<SpriteRenderer>();
            hedge.Sprite = Sprites.Find((x * 7 + y * 13) % 5 == 0 ? "ground/hedge_2" : "ground/hedge_1");
            hedge.SortingLayerId = SortingLayers.Buildings;
            hedge.Order = -200 * (x + y);
        }
    }
}
