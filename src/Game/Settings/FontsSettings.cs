using System.Collections;

namespace VazuZududuv;

/// <summary>The game's fonts, and how prices are written.</summary>
public class FontsSettings : DataAsset, IEnumerable<Font>
{
    [Field] Font[] fonst = [];
    [Field] FontStyle removeResource = new();
    [Field] FontStyle noResource = new();

    public FontStyle RemoveResource => removeResource;

    /// <summary>The style of a price that the player can't pay.</summary>
    public FontStyle NoResource => noResource;

    public IEnumerator<Font> GetEnumerator() => fonst.AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>A look that a label can take on. What it doesn't override stays as the label has it.</summary>
public class FontStyle : IFieldGroup
{
    [Field] bool overrideMaterial;
    [Field] Material? material;
    [Field] bool overrideColor;
    [Field] Color color = Color.White;

    public bool OverrideMaterial => overrideMaterial;
    public Material? Material => material;
    public bool OverrideColor => overrideColor;
    public Color Color => color;
}

public static class FontStyleExtentions
{
    /// <summary>A style that overrides the material without naming one gives the font's own back.</summary>
    public static void SetStyle(this Label text, FontStyle style)
    {
        if (style.OverrideMaterial)
            text.Material = style.Material;
        if (style.OverrideColor)
            text.Color = style.Color;
    }
}
