namespace Flow;

/// <summary>Sprites that are drawn in pieces.</summary>
public partial class TexturePackerAtlas
{
    public static void ClearPool() { }
}
