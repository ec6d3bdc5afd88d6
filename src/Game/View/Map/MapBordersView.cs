namespace VazuZududuv;

/// <summary>The frame around the map.</summary>
public class MapBordersView : ModuleBehaviour
{
    [Field] Sprite? mask;
    [Field] Material? material;

    public Sprite? Mask => mask;
    public Material? Material => material;
}
