/*
 * Draws small scenes in a real window and reads single pixels back to check the camera's blur and
 * its one-time shadow picture. Both effects do their work during a draw, so the tests set up the
 * scene, call Draw and only then look at the state or the pixels.
 */
using System.Numerics;

namespace Tests;

/// <summary>What the game does to finished pictures of the field.</summary>
public sealed class CameraEffectTests : WindowTest
{
    [WindowFact]
    public void A_blurred_still_picture_lies_over_the_moving_one() => InWindow(() =>
    {
        var square = Add(new Vector3(0, 0, 0));
        var blur = Camera.Object.Add<CameraBlur>();
        Assert.Equal(Color.White, Draw()[960, 540]);

        // Begin only asks for the still picture. It is taken during the next Draw, so IsReady
        // stays false until then.
        blur.Begin();
        Assert.False(blur.IsReady);
        Assert.Equal(Color.White, Draw()[960, 540]);
        Assert.True(blur.IsReady);

        // With the square gone, whatever light the next picture shows can come only from the
        // stored blur.
        square.Active = false;
        blur.Opacity = 1;
        var edge = Draw("still blur");
        Assert.InRange(edge[960, 540].R, 0.3f, 1);
        // Sixty pixels to the side some light remains, but less than full white.
        Assert.InRange(edge[960 + 60, 540].R, 0.02f, 0.9f);
        blur.End();
        Assert.Equal(Color.Black, Draw()[960, 540]);
    });

    [WindowFact]
    public void Shadows_are_drawn_into_a_texture_once() => InWindow(() =>
    {
        var mesh = new Mesh();
        mesh.Set([new(new(-1, -1, 0), 0xffffffff, default), new(new(-1, 1, 0), 0xffffffff, default), new(new(1, 1, 0), 0xffffffff, default), new(new(1, -1, 0), 0xffffffff, default)], [0, 1, 2, 0, 2, 3]);
        mesh.ComputeBounds();
        var tree = new SceneObject("Tree").Add<MeshRenderer>();
        (tree.Mesh, tree.Object.Position) = (mesh, new Vector3(100, 0, 0));

        // The light stays inactive until its camera and shadow fields are set, so that the effect
        // does not start half configured.
        var light = new SceneObject("Light") { Active = false };
        var camera = light.Add<Camera>();
        (camera.Size, camera.Background, camera.Target) = (2, Color.Black, new RenderTexture(64, 64));
        light.Position = new Vector3(100, 0, 0);
        var shadow = light.Add<CameraShadow>();
        (shadow.shadows, shadow.shadowMaterial) = (tree.Object, new Material("Sprites/Default") { Color = Color.FromBytes(255, 0, 0, 255) });
        light.Active = true;

        Draw();
        Draw();
        Draw();
        Assert.False(light.Active);
        var picture = Picture.Of(camera.Target)!;
        // The white mesh comes out red through shadowMaterial. Pixel 32, 32 lies in the middle of
        // the 64 pixel target, while 4, 4 lies outside the mesh and keeps the black background.
        Assert.Equal((1f, 0f), (picture[32, 32].R, picture[32, 32].G));
        Assert.InRange(picture[4, 4].R, 0, 0.05f);
    });

    static SceneObject Add(Vector3 place)
    {
        var renderer = new SceneObject().Add<SpriteRenderer>();
        renderer.Sprite = Pictures.Square;
        renderer.Object.Position = place;
        return renderer.Object;
    }
}
