/*
 * Checks that sprites and atlases which load late reach whoever asked for them. The constructor
 * supplies two atlases, two templates and one sprite. The tests then ask for pictures and advance
 * frames by hand, because the answer comes only after frames have run. Failures are read from the
 * error list of the stage.
 */
using System.Numerics;

namespace Tests;

/// <summary>Pictures that are loaded when something needs them.</summary>
public sealed class LateAssetTests : StageTest
{
    public LateAssetTests()
    {
        GiveContent(
            ("settings/Packed/boats.json", """{ "type": "TexturePackerAtlas" }"""),
            ("settings/Packed/trees.json", """{ "type": "TexturePackerAtlas" }"""),
            ("templates/Late.xml", """<SpriteAddressableUI spriteReference="late/boat"><Has.Image /></SpriteAddressableUI>"""),
            ("templates/Bare.xml", """<SpriteAddressable spriteReference="late/boat" />"""));
        Sprites.Add(new Sprite { Name = "late/boat", Texture = new Texture(1, 1), Uv = new Rect(0, 0, 1, 1), Size = new Vector2(10) });
    }

    [Fact]
    public void A_picture_comes_a_little_later_and_only_to_those_who_still_wait()
    {
        var (patient, gone) = (Make("Late"), Make("Late"));
        gone.Active = false;
        // The inactive copy must still be empty after three frames. It gets its picture only once
        // it is active again, so being switched off delays the loading but does not cancel it.
        Frames(3);
        Assert.Equal("late/boat", patient.Get<Image>()!.Sprite?.Name);
        Assert.Null(gone.Get<Image>()!.Sprite);
        gone.Active = true;
        Frames(2);
        Assert.NotNull(gone.Get<Image>()!.Sprite);

        Assert.Empty(Errors);
        Make("Bare");
        Frames(2);
        Assert.Equal(["Null renderer + Bare"], Errors);

        static SceneObject Make(string name)
        {
            var made = SceneObject.Copy(Assets.Load<SceneObject>(name + ".prefab")!);
            made.Name = name;
            return made;
        }
    }

    [Fact]
    public void Everybody_who_asks_for_an_atlas_gets_it()
    {
        var helper = new SceneObject().Add<AddressablesAtlasHelper>();
        helper.RegisterAtlas("boats", new AssetReference<TexturePackerAtlas>("Packed/boats"));
        // A second registration under a taken name must not replace the first, since the results
        // below are compared with Packed/boats.
        helper.RegisterAtlas("boats", new AssetReference<TexturePackerAtlas>("Packed/trees"));
        helper.RegisterAtlas("ghosts", new AssetReference<TexturePackerAtlas>("Packed/ghosts"));

        var got = new List<TexturePackerAtlas>();
        foreach (var name in new[] { "boats", "boats", "nobody's", "ghosts" })
            helper.RequestAtlas(name, got.Add);
        Frames(2);
        helper.RequestAtlas("boats", got.Add);
        // Two requests made before loading and one made after it give three answers. The
        // unregistered name gets no answer and no error, while the missing asset gives one error.
        Assert.Equal(Enumerable.Repeat(Assets.Load<TexturePackerAtlas>("Packed/boats.asset")!, 3), got);
        Assert.Contains("Packed/ghosts", Assert.Single(Errors));
    }
}
