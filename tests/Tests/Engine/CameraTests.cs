/*
 * Tests how the camera maps pixels to the world and how it tells objects that they come into view
 * or leave it. The first test goes from pixel to world and back under several angles. The second
 * runs frames with a Watcher, which counts its calls and makes its mesh only when it is first
 * about to be drawn.
 */
using System.Numerics;

namespace Tests;

public class CameraTests : StageTest
{
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0, 0, 30)]
    [InlineData(-35, 0, 0)]
    [InlineData(20, 15, 0)]
    public void PixelsAndWorldConvertBothWays(float x, float y, float z)
    {
        Screen.SetSize(1000, 500);
        var camera = new SceneObject().Add<Camera>();
        camera.Size = 5;
        camera.Object.Position = new Vector3(3, 4, -10);
        camera.Object.LocalAngles = new Vector3(x, y, z);
        foreach (var pixel in (Vector2[])[new(0, 0), new(500, 250), new(999, 1)])
        {
            var there = camera.ScreenToWorld(pixel);
            Assert.Equal(0, Vector2.Distance(pixel, camera.WorldToScreen(there)), 2);
            Assert.True(camera.View is var view && there.X >= view.X - 0.01f && there.X <= view.Right + 0.01f && there.Y >= view.Y - 0.01f && there.Y <= view.Top + 0.01f);
        }
        // A size of 5 is half the height, so the view is 10 high and, on a screen twice as wide as
        // high, 20 wide. Around (3, 4) it begins at (-7, -1).
        if ((x, y, z) == (0, 0, 0))
            Assert.Equal(0, Vector2.Distance(new Vector2(-7, -1), camera.View.Min) + Vector2.Distance(new Vector2(20, 10), camera.View.Size), 4);
        // The screen's size is shared, so it is set back for the tests that follow.
        Screen.SetSize(1920, 1080);
    }

    sealed class Watcher : Behaviour, IDrawWatcher
    {
        public int Seen, Left;

        public void OnWillDraw(Camera camera)
        {
            Seen++;
            if (Object.Get<MeshRenderer>()!.Mesh is { Vertices.IsEmpty: true } mesh)
                mesh.Set([new(default, 0, default), new(Vector3.UnitX, 0, default), new(Vector3.UnitY, 0, default)], [0, 1, 2]);
        }

        public void OnLeftView() => Left++;
    }

    [Fact]
    public void WatchersLearnWhenTheBoundsAreSeen()
    {
        new SceneObject().Add<Camera>();
        var renderer = new SceneObject().Add<MeshRenderer>();
        // The bounds are given by hand, as the mesh has no vertices yet from which they could
        // follow.
        renderer.Mesh = new Mesh { Bounds = new Rect(0, 0, 1, 1) };
        var watcher = renderer.Object.Add<Watcher>();
        Frames(2);
        Assert.Equal((2, 0, true), (watcher.Seen, watcher.Left, renderer.IsVisible));
        Assert.Equal(3, renderer.Mesh.Vertices.Length);
        renderer.Object.Position = new Vector3(100, 0, 0);
        Frames(2);
        // Two more frames pass out of view, yet leaving is told once and Seen stands still.
        Assert.Equal((2, 1, false), (watcher.Seen, watcher.Left, renderer.IsVisible));
    }
}
