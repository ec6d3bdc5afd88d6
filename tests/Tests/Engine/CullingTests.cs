/*
 * Draws one heap of 200 sprites with culling on and then off, and compares the pictures and the
 * area painted for them. Both must look alike, while the culled one paints clearly less.
 */
using System.Numerics;

namespace Tests;

public class CullingTests : WindowTest
{
    /// <summary>A heap of the game's own pictures: small and large, mirrored, turned, faded, and with other shaders.</summary>
    [WindowFact]
    public void The_picture_is_the_same_with_far_fewer_pixels_coloured() => InWindow(() =>
    {
        Assets.Open();
        var random = new Random(1);
        // Sorting by name makes the fixed seed pick the same sprites whatever order the collection
        // has.
        var sprites = Sprites.All.OrderBy(sprite => sprite.Name, StringComparer.Ordinal).Where(sprite => sprite.Size.X < 400).ToArray();
        // GetItems may pick a sprite more than once.
        sprites = random.GetItems(sprites, 40);
        for (var i = 0; i < 200; i++)
        {
            var picture = new SceneObject
            {
                LocalPosition = new Vector3(random.NextSingle() * 20 - 10, random.NextSingle() * 12 - 6, 0),
                LocalScale = new Vector3(0.2f + random.NextSingle() * 3),
                LocalAngles = new Vector3(0, 0, i % 17 == 0 ? 30 : 0),
            }.Add<SpriteRenderer>();
            (picture.Sprite, picture.FlipX, picture.FlipY) = (sprites[i % sprites.Length], i % 2 == 0, i % 5 == 0);
            // Faded sprites let what lies behind them shine through, so culling must not treat
            // them as covers.
            picture.Color = Color.White.WithAlpha(i % 7 == 0 ? 0.6f : 1);
            // The test for 11 comes first, so picture 33 gets the round mask although 3 divides it
            // too.
            picture.Material = i % 11 == 0 ? Material.Find("Custom/RoundMask") : i % 3 == 0 ? Material.Find("Custom/ColoredSprite") : null;
        }

        var culled = Draw("culled").Pixels;
        // The area has to be read before the next Draw, which is measured by the same counter.
        var fewer = Painter.CountArea();
        Culling.IsEnabled = false;
        try
        {
            var whole = Draw().Pixels;

            // A cut quad finds its texels by other sums, which may round the other way.
            Assert.InRange(culled.Zip(whole, (a, b) => Math.Abs(a - b)).Max(), 0, 6);
            // Without any saving the ratio would be 1.
            Assert.InRange(fewer / Painter.CountArea(), 0.1f, 0.7f);
        }
        finally
        {
            // The switch is static, so it must be turned on again even when a check fails.
            Culling.IsEnabled = true;
        }
    });
}
