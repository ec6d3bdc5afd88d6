using System.Numerics;

namespace Engine;

/// <summary>Moving water wherever the main camera looks, behind everything else. Its object stays at the origin.</summary>
public sealed class Sea : WorldRenderer
{
    RenderTexture? _tile;
    Rect _view;

    /// <summary>A piece of water that fits to itself on all sides.</summary>
    [Field] public Sprite? Sprite { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>The colour of the piece between its waves.</summary>
    public static readonly Color UsualWater = Color.FromBytes(0x2f, 0xa7, 0xd3, 255);

    /// <summary>Unlike a tint, it can make the water lighter too.</summary>
    public Color Water { get; set { field = value; MarkChanged(); } } = UsualWater;

    public Sea()
    {
        SortingLayerId = SortingLayer.ToId("Ground");
        Order = int.MinValue;
    }

    public override Rect Bounds => _view;

    protected override void OnFrameEnd()
    {
        if (!Camera.Main.Exists() || Camera.Main.View is var view && view == _view)
            return;
        _view = view;
        MarkChanged();
    }

    protected override void OnDestroyed() => _tile?.Destroy();

    protected override void Describe(QuadList quads)
    {
        if (!Sprite.Exists())
            return;
        Material ??= new Material("Custom/Water");
        Material.Set("_Shift", Water.ToVector() - UsualWater.ToVector());
        quads.Add(Tile(Sprite), Material, _view, _view, Color.ToPremultipliedBytes());
    }

    /// <summary>The piece in a texture of its own: one in an atlas can't be repeated.</summary>
    Texture Tile(Sprite sprite)
    {
        if (_tile == null)
        {
            _tile = new RenderTexture((int)sprite.Size.X * 2, (int)sprite.Size.Y * 2) { Repeats = true, HasMipmaps = true };
            Graphics.Copy(sprite, _tile);
            Material!.Set("_TileSize", new Vector4(sprite.Size / sprite.PixelsPerUnit, 0, 0));
        }
        return _tile;
    }
}
