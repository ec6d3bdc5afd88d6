/*
 * Checks materials from two sides: the pixels their shaders really draw, and the way a text from
 * the content is turned into a material. The drawing tests run inside InWindow, place tinted
 * squares, take a picture with Draw and compare single pixels through AssertNear, then look at
 * Errors. The text test needs no picture and only asks Material.Find and the material's values.
 */
using System.Numerics;

namespace Tests;

public class MaterialTests : WindowTest
{
    /// <summary>
    /// Red, green and blue all differ, so a shader that swaps or drops a channel gives another
    /// colour.
    /// </summary>
    static readonly Color _orange = Color.FromBytes(255, 128, 0, 255);

    /// <summary>
    /// Every case gets its own square in one picture and is probed in the middle and near a corner,
    /// which tells shaders that vary over the square from those that do not. Half opaque means half
    /// as bright, because the background is black. For ColoredSprite, alpha is the share of the
    /// material's colour: green 128 × 0.75 + 255 × 0.25 = 160. Gray 151 is the weighted brightness
    /// 0.299 × 255 + 0.587 × 128.
    /// </summary>
    [WindowFact]
    public void EachShaderColoursAsItSays() => InWindow(() =>
    {
        var blurred = new Texture(1, 1, [0, 255, 0, 255]);
        (string Shader, Action<Material>? Settings, Color Middle, Color Corner)[] cases =
        [
            ("Sprites/Default", null, _orange, _orange),
            ("Sprites/Default", m => m.Color = Color.White.WithAlpha(0.5f), Half(_orange), Half(_orange)),
            ("Custom/ColoredSprite", null, _orange, _orange),
            ("Custom/ColoredSprite", m => m.Color = new Color(1, 1, 1, 0.25f), Color.FromBytes(255, 160, 64, 255), Color.FromBytes(255, 160, 64, 255)),
            ("Custom/Grayscale", null, Gray(151), Gray(151)),
            ("Custom/Saturation", m => m.Set("_Saturation", 0), Gray(151), Gray(151)),
            ("Custom/Saturation", null, _orange, _orange),
            ("Custom/RoundMask", null, _orange, Color.Black),
            ("Custom/Glare", m => m.Set("_GlarePos", 0), _orange, _orange),
            ("Custom/Glare", m => m.Set("_GlarePos", 0.5f), Color.FromBytes(255, 217, 179, 255), _orange),
            ("Custom/BlurImage", m => m.Set("_BlurTex", blurred), Color.FromBytes(0, 128, 0, 255), Color.FromBytes(0, 128, 0, 255)),
            ("Custom/Blur", null, _orange, _orange),
        ];
        for (var i = 0; i < cases.Length; i++)
        {
            var material = new Material(cases[i].Shader);
            cases[i].Settings?.Invoke(material);
            var renderer = new SceneObject().Add<SpriteRenderer>();
            (renderer.Sprite, renderer.Color, renderer.Material) = (Pictures.Square, _orange, material);
            renderer.Object.LocalPosition = new Vector3(i * 1.5f - 8, 0, 0);
        }

        var picture = Draw("materials");
        for (var i = 0; i < cases.Length; i++)
        {
            // Squares stand 1.5 units apart, 150 pixels here, so one unit is 100 pixels and x = -8
            // lands at 960 - 800 = 160. This must change together with the LocalPosition above.
            var x = 960 + (int)(i * 150 - 800);
            AssertNear(cases[i].Middle, picture[x, 540], $"{cases[i].Shader} ({i}), middle");
            AssertNear(cases[i].Corner, picture[x - 46, 540 - 46], $"{cases[i].Shader} ({i}), corner");
        }
        Assert.Empty(Errors);
    });

    /// <summary>
    /// The first shader uses an undeclared name and the second has no source. Both must name
    /// themselves in Errors and still draw the sprite in its plain colour.
    /// </summary>
    [WindowFact]
    public void BrokenAndMissingShadersAreReportedAndDrawnPlain() => InWindow(() =>
    {
        GiveContent(("shaders/Custom/Broken.glsl", "uniform float _Size = 2.0;\nvoid main() { color = nothing; }"));
        foreach (var name in (string[])["Custom/Broken", "Custom/Missing"])
        {
            var renderer = new SceneObject().Add<SpriteRenderer>();
            (renderer.Sprite, renderer.Color, renderer.Material) = (Pictures.Square, _orange, new Material(name));
            AssertNear(_orange, Draw()[960, 540], name);
            Assert.Contains(Errors, error => error.Contains(name));
            // Without this the first square would still be standing at the spot probed for the
            // second name.
            renderer.Object.Destroy();
        }
    });

    [Fact]
    public void TextsInTheContentMeanMaterials()
    {
        GiveContent(("shaders/Custom/Shine.glsl", "uniform float _Size = 2.5;\nuniform vec4 _Color = vec4(1.0, 0.5, 0.0, 1.0);\nuniform sampler2D _Noise;\nvoid main() { }"));
        // The text names a shader and then overrides its uniforms. _Size becomes 3 in place of
        // 2.5, while _Color keeps the default written in the source.
        var material = Material.Find("Custom/Shine _Size=3")!;
        Assert.Equal((3f, new Color(1, 0.5f, 0)), (material.GetFloat("_Size"), material.Color));
        // Equal texts give the same instance, so changing a found material changes it for everyone
        // who uses that text.
        Assert.Same(material, Material.Find("Custom/Shine _Size=3"));
        Assert.Equal((true, true, false), (material.Has("_Noise"), material.Has("_Color"), material.Has("_Other")));
        foreach (var wrong in (string[])["", "Custom/Shiny", "Custom/Shine _Sise=3", "Custom/Shine _Size=big"])
            Assert.Null(Material.Find(wrong));
    }

    static Color Half(Color color) => new(color.R / 2, color.G / 2, color.B / 2);
    static Color Gray(byte value) => Color.FromBytes(value, value, value, 255);

    /// <summary>
    /// Measures the distance over the channels together; 0.025 allows about 6 steps of 255 in a
    /// single channel.
    /// </summary>
    static void AssertNear(Color expected, Color actual, string what)
    {
        var distance = (expected.ToVector() - actual.ToVector()).Length();
        Assert.True(distance < 0.025f, $"{what}: {actual} in place of {expected}");
    }
}
