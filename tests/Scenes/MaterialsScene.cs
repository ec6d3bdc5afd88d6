/*
 * Shows one sprite once for each entry of Looks, each with a material of its own, so that a
 * setting or animation touches no other picture. The entry's action sets up the material before
 * the image receives it.
 */
namespace TestScenes;

/// <summary>The same house under every shader.</summary>
sealed class MaterialsScene : TestScene
{
    public override void Build()
    {
        var canvas = NewCanvas();
        var x = -700f;
        foreach (var (name, set) in Looks)
        {
            // Five pictures fit in the upper row, from -700 to 500. The sixth has x = 800, so it
            // moves to the lower row at 800 - 1500 = -700.
            var y = x > 700 ? -220 : 180;
            // Only the first word names the shader; the whole text is the caption.
            var material = new Material(name.Split(' ')[0]);
            set(material);
            var image = Put(canvas, $"""<Image sprite="buildings/house_4_upgraded" anchor="center" position="{(x > 700 ? x - 1500 : x)} {y}"><Label style="caption" text="{name}" anchor="bottom" pivot="0.5 1" size="290 40" /></Image>""");
            image.Get<Image>()!.Material = material;
            x += 300;
        }
    }

    static readonly (string, Action<Material>)[] Looks =
    [
        ("Sprites/Default", _ => { }),
        ("Custom/ColoredSprite highlight", material => material.Color = new Color(1, 1, 1, 0.35f)),
        ("Custom/Grayscale", _ => { }),
        ("Custom/RoundMask", _ => { }),
        ("Custom/Glare", material =>
        {
            material.Set("_GlareSize", 2f);
            material.To(() => 0, value => material.Set("_GlarePos", value), 1, 2).Loops(-1).Ease(EaseKind.Linear);
        }),
        ("Custom/Saturation", material => material.To(() => 0, value => material.Set("_Saturation", value), 1, 2).Loops(-1, LoopMode.BackAndForth)),
    ];
}
