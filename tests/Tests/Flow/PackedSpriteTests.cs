/*
 * Tests sprites that a texture atlas stores as separate pieces plus plain coloured rectangles. The
 * constructor supplies an atlas of two sprites and the page they lie on, Show puts one of them
 * into the scene, and Look turns the quads drawn into text that can be compared. From there the
 * tests cover flipping, trimmed pages, touches, the interface and animations. A later Sprites.Add
 * under the same name replaces the page, so it has to come before the quads are looked at.
 */
using System.Numerics;

namespace Tests;

/// <summary>Sprites that lie in their textures in pieces.</summary>
public class PackedSpriteTests : StageTest
{
    static readonly Guid Boat = new("11111111-0000-0000-0000-000000000000");
    static readonly Guid Wide = new("22222222-0000-0000-0000-000000000000");

    readonly TexturePackerAtlas _atlas;

    /// <summary>
    /// Positions in the atlas are in pixels from the top left, and those left out count as 0. Boat
    /// has two textured pieces and one rectangle without a texture; Wide has a single piece and a
    /// real width of twice its stored one.
    /// </summary>
    public PackedSpriteTests()
    {
        GiveContent(("settings/Packed/boats.json", """
            {
              "type": "TexturePackerAtlas", "textures": ["packed/page"],
              "serializableSprites": [
                { "guid": "11111111-0000-0000-0000-000000000000", "width": 100, "height": 100, "rectMaxX": 100, "rectMaxY": 60,
                  "subSprites": [{ "frames": [
                    { "textureWidth": 10, "textureHeight": 20 },
                    { "left": 50, "top": 40, "textureLeft": 10, "textureWidth": 50, "textureHeight": 20 }] }],
                  "rects": [{ "left": 90, "width": 10, "height": 10, "color": "#ff8000" }] },
                { "guid": "22222222-0000-0000-0000-000000000000", "width": 100, "height": 100, "realWidth": 200,
                  "subSprites": [{ "frames": [{ "textureWidth": 10, "textureHeight": 20 }] }] }
              ]
            }
            """));

        // The texture is a picture of 100 x 100 in a larger one.
        Sprites.Add(new Sprite { Name = "packed/page", Texture = new Texture(200, 100), Uv = new Rect(0.5f, 0, 0.5f, 1), Size = new Vector2(100) });
        _atlas = Assets.Load<TexturePackerAtlas>("Packed/boats.asset")!;
    }

    TexturePackerRenderer Show(Guid sprite)
    {
        var renderer = new SceneObject("packed").Add<TexturePackerRenderer>();
        renderer.SetSprite(_atlas, sprite);
        return renderer;
    }

    /// <summary>Every quad as "x y x y > u v u v" of its first and its opposite corner, in hundredths.</summary>
    static string[] Look(Renderer renderer, float unit = 100)
    {
        renderer.Refresh();
        var look = new List<string>();
        var vertices = renderer.Quads.Vertices;
        for (var i = 0; i < vertices.Length; i += 4)
        {
            var (low, high) = (vertices[i], vertices[i + 2]);
            look.Add($"{low.Position.X * unit:0} {low.Position.Y * unit:0} {high.Position.X * unit:0} {high.Position.Y * unit:0} > {low.Uv.X * 100:0} {low.Uv.Y * 100:0} {high.Uv.X * 100:0} {high.Uv.Y * 100:0}");
        }
        return [.. look];
    }

    [Fact]
    public void The_pieces_come_together_round_the_pivot()
    {
        var boat = Show(Boat);
        // With the pivot in the middle and y pointing up, the first piece of 10 by 20 pixels at
        // the top left spans -50 to -40 and 30 to 50. The page starts at u 0.5 and is half the
        // texture wide, so 10 pixels of it are 0.05 of u: 50 to 55.
        Assert.Equal(["-50 30 -40 50 > 50 80 55 100", "0 -10 50 10 > 55 80 80 100", "40 40 50 50 > 0 0 0 0"], Look(boat));
        // The two pieces share a texture and so make one run; the rectangle needs another without
        // a texture.
        Assert.Equal([true, false], boat.Quads.Runs.ToArray().Select(run => run.Texture != null));
        // The low four bits of each channel are masked out, as 0x80 is not exactly a half and
        // rounding may differ.
        Assert.Equal(new Color(1, 0.5f, 0).ToPremultipliedBytes() & 0xf0f0f0f0, boat.Quads.Vertices[^1].Color & 0xf0f0f0f0);
        Assert.Equal((1, 0.6f), (boat.Bounds.Width, MathF.Round(boat.Bounds.Height, 3)));

        boat.FlipX = true;
        Assert.Equal("50 30 40 50 > 50 80 55 100", Look(boat)[0]);
        // The real width is 200 for a stored 100, so x is doubled and -50 to -40 becomes -100 to
        // -80. Heights stay as they are.
        Assert.Equal("-100 30 -80 50 > 50 80 55 100", Look(Show(Wide))[0]);
        Assert.Equal((new Vector2(200, 100), Vector2.Zero), (_atlas.GetSpriteSize(Wide), _atlas.GetSpriteSize(Guid.NewGuid())));
    }

    [Fact]
    public void A_piece_that_reaches_into_a_margin_which_was_cut_off_shows_nothing_of_the_neighbours()
    {
        // The texture has lost 20 pixels at the left and 10 at the top.
        Sprites.Add(new Sprite { Name = "packed/page", Texture = new Texture(200, 100), Uv = new Rect(0.6f, 0, 0.4f, 0.9f), Filled = new Rect(0.2f, 0, 0.8f, 0.9f), Size = new Vector2(100) });
        // The first piece lies wholly in the lost margin and gives no quad. The second covers 10
        // to 60 across and 0 to 20 down; what is left starts at 20 and 10, so it loses 10 pixels
        // at the left and 10 at the top: x 10 to 50, y -10 to 0. A zero may be printed as "-0",
        // hence the replacement.
        Assert.Equal(["10 -10 50 0 > 60 80 80 90", "40 40 50 50 > 0 0 0 0"], Look(Show(Boat)).Select(quad => quad.Replace("-0 ", "0 ")));
    }

    /// <summary>
    /// In hundredths, the first two touches fall into the first piece and into the rectangle, and
    /// the third at -20 between them. After flipping, the first piece lies at 40 to 50, where the
    /// last touch finds it.
    /// </summary>
    [Fact]
    public void A_touch_meets_the_pieces_and_not_the_room_between()
    {
        var boat = Show(Boat);
        boat.Object.Add<SpriteCollider>();
        Assert.NotNull(Hits.Topmost(new Vector2(-0.45f, 0.4f)));
        Assert.NotNull(Hits.Topmost(new Vector2(0.45f, 0.45f)));
        Assert.Null(Hits.Topmost(new Vector2(-0.2f, 0.4f)));
        boat.FlipX = true;
        Assert.Null(Hits.Topmost(new Vector2(-0.35f, 0.4f)));
        Assert.NotNull(Hits.Topmost(new Vector2(0.45f, 0.4f)));
    }

    [Fact]
    public void In_the_interface_the_sprite_fills_its_rectangle()
    {
        var canvas = new SceneObject("canvas");
        canvas.Add<Canvas>();
        var image = new SceneObject("image", canvas).Add<TexturePackerImage>();
        image.Gui.SizeDelta = new Vector2(200, 50);
        image.SetSprite(_atlas, Boat);
        // A sprite of 100 by 100 in a rectangle of 200 by 50 is stretched by 2 across and by a
        // half upwards, so the first piece becomes -100 to -80 and 15 to 25. An unknown sprite
        // draws nothing.
        Assert.Equal(["-100 15 -80 25 > 50 80 55 100", "0 -5 100 5 > 55 80 80 100", "80 20 100 25 > 0 0 0 0"], Look(image, unit: 1));
        image.SetSprite(_atlas, Guid.NewGuid());
        Assert.Empty(Look(image));
    }

    [Fact]
    public void Animations_show_packed_frames_too()
    {
        var boat = Show(Boat);
        var animator = boat.Object.Add<SpriteAnimator>();
        GiveContent(("settings/Packed/swim.json", $$"""{ "type": "SpriteAnimation", "fps": 10, "frames": [{ "Atlas": "Packed/boats", "Sprite": "{{Boat}}" }, { "Atlas": "Packed/boats", "Sprite": "{{Wide}}" }] }"""));
        Sprites.Add(new Sprite { Name = "packed/page", Texture = new Texture(100, 100), Uv = new Rect(0, 0, 1, 1), Size = new Vector2(100) });
        animator.PlayAnimation(Assets.Load<SpriteAnimation>("Packed/swim.asset"), flipX: false, flipY: false, loopCount: -1, onComplete: null, resetOffset: true);
        Assert.Equal(3, Look(boat).Length);
        // At 10 frames a second each picture lasts 0.1 seconds, so after 0.15 the second one, Wide
        // with its single piece, is showing.
        Frames(1, 0.15);
        Assert.Single(Look(boat));

        // In the interface a flipped sprite fills the same rectangle, wherever the pivot is.
        var canvas = new SceneObject("canvas");
        canvas.Add<Canvas>();
        var image = new SceneObject("image", canvas).Add<TexturePackerImage>();
        (image.Gui.Pivot, image.Gui.SizeDelta) = (Vector2.Zero, new Vector2(200, 50));
        image.Object.Add<SpriteAnimator>().PlayAnimation(animator.Animation, flipX: true, flipY: true, loopCount: -1, onComplete: null, resetOffset: true);
        var corner = Look(image, unit: 1)[0].Split(' ').Take(4).Select(float.Parse).ToArray();
        // The first piece measures 20 by 10 here, and both differences are negative because both
        // axes are flipped.
        Assert.Equal((-20, -10), (corner[2] - corner[0], corner[3] - corner[1]));
        // With the pivot at the lower left the rectangle runs from 0 to 200 and 0 to 50.
        // Unflipped, the piece starts at 0 and 40; mirrored within the rectangle, that corner
        // lands on 200 and 10. The object's own position is subtracted first.
        Assert.Equal(new Vector2(200, 10), Vector2.Round(new Vector2(corner[0], corner[1]) - image.Object.Position.XY()));
        Assert.Empty(Errors);
    }
}
