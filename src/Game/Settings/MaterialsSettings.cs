namespace VazuZududuv;

/// <summary>Materials that code puts on pictures.</summary>
public class MaterialsSettings : DataAsset
{
    [Field] Material? imageGrayscale;
    [Field] Material? imageRoundMask;
    [Field] Material? imageGlare;
    [Field] Material? seaShip;
    [Field] Material? coloredSprite;
    [Field] Material? blurImage;
    [Field] Material? cheatCollider;

    public Material? ImageGrayscale => imageGrayscale;
    public Material? ImageRoundMask => imageRoundMask;
    public Material? ImageGlare => imageGlare;
    public Material? SeaShip => seaShip;
    public Material? ColoredSprite => coloredSprite;
    public Material? BlurImage => blurImage;
    public Material? CheatCollider => cheatCollider;

    /// <summary>The shader is one of ours, which know more settings than a colour.</summary>
    public static bool IsCustomShader(ShaderText? shader) => shader?.Name.StartsWith("Custom/", StringComparison.Ordinal) == true;
}
