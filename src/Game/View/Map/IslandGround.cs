using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// The land under everything else: the painted ground of an island, the hedges that part its zones, what else its map
/// plants for good, and the colour of its sea. It stands at the field's origin.
/// </summary>
public sealed class IslandGround : Behaviour
{
    // The ground is painted at half the fineness of other art.
    const float PieceScale = 2;

    /// <summary>The island's world name, as its files are called.</summary>
    [Field] string _island = "";

    /// <summary>The next scene shows the same ground, so its pictures stay.</summary>
    [Field] bool _isFollowedByItself;

    readonly List<Texture> _pages = [];
    Color _water;
    double _enteredAt;

    public IslandMap Map { get; private set; } = null!;

    /// <summary>The map of the island that is shown; null without one.</summary>
    public static IslandMap? ShownMap => Game.FieldView?.Object.GetInChildren<IslandGround>()?.Map;

    protected override void OnCreated()
    {
        for (var i = 0; Sprites.Find($"grounds/{_island}/{i}") is { } sprite; i++)
        {
            var piece = new SceneObject(sprite.Name, Object) { LocalScale = new Vector3(PieceScale, PieceScale, 1) }.Add<SpriteRenderer>();
            piece.Sprite = sprite;
            piece.SortingLayerId = SortingLayers.Ground;
            piece.Order = int.MinValue;
            _pages.Add(sprite.Texture);
        }
        var map = Map = new IslandMap(ContentFolder.PathOf($"islands/{_island}.txt"));
        _water = Color.TryParse(map.Look("water"), out var water) ? water : Sea.UsualWater;
        foreach (var (x, y) in map.LandFromBack())
            if (map.Feature(x, y) == '#')
            {
                var hedge = (x * 7 + y * 13) % 5 == 0 ? "hedge_2" : "hedge_1";
                Plant(map.Look(map.InZoneOf(x, y, hedge)) ?? hedge, x, y);
            }
            else if (char.IsAsciiLetterUpper(map.Feature(x, y)))
            {
                Plant(map.PictureOf(map.Feature(x, y)), x, y);
            }
    }

    protected override void OnEnabled()
    {
        _enteredAt = Time.SinceStartup;
        Sprites.ExpectMany();
        NativeHeap.TrimSoon();
        Engine.Stage.Find<Sea>()?.Water = _water;
    }

    /// <summary>The ground is the largest picture there is, and the next island needs the room. Home keeps its other pictures for the way back.</summary>
    protected override void OnDisabled()
    {
        if (_isFollowedByItself)
            return;
        _pages.ForEach(static page => page.Rest());
        if (_island != Game.HomeIslandName)
            Sprites.UnloadSince(_enteredAt);
    }

    void Plant(string picture, int x, int y)
    {
        var plant = new SceneObject(picture, Object) { LocalPosition = new Vector3(Cell.PlaceInArt(x, y), 0) }.Add<SpriteRenderer>();
        plant.Sprite = Sprites.Find(picture.Contains('/') ? picture : "ground/" + picture)
            ?? throw new InvalidDataException($"The map of \"{_island}\" names the picture \"{picture}\", which the art lacks.");
        plant.SortingLayerId = SortingLayers.Buildings;
        plant.Order = -200 * (x + y);
        plant.Object.Add<MarkedParts>();
    }
}
