/*
 * Renders small scenes in a real window and reads single pixels back to check order, batching,
 * cameras, flips, effects, meshes, masks and blur. World position 0, 0 is pixel 960, 540, a unit
 * is 100 pixels and y runs upwards, so a sprite at x = 5 is looked for at 1460. Add puts a square
 * at the origin, and Middle draws afresh and reads the pixel there, so it shows changes made since
 * the last call.
 */
using System.Numerics;

namespace Tests;

public class DrawingTests : WindowTest
{
    static readonly Color _red = new(1, 0, 0), _green = new(0, 1, 0), _blue = new(0, 0, 1);

    [WindowFact]
    public void SpritesCoverEachOtherByLayerThenOrderThenTree() => InWindow(() =>
    {
        var first = Add(_red);
        var second = Add(_green);
        // With equal layer and order, the sprite later in the tree covers the other.
        Assert.Equal(_green, Middle());
        first.Order = 1;
        Assert.Equal(_red, Middle());
        // The layer weighs more than the order: green wins although red has order 1.
        second.SortingLayerId = SortingLayer.ToId("Top");
        Assert.Equal(_green, Middle());
        // Layer and order are made equal again, so only the place in the tree decides.
        first.SortingLayerId = second.SortingLayerId;
        first.Order = second.Order;
        first.Object.MoveToFront();
        Assert.Equal(_red, Middle());
        // An unknown layer name is no error here; its id sorts below "Top".
        first.SortingLayerId = SortingLayer.ToId("no such layer");
        Assert.Equal(_green, Middle());
    });

    [WindowFact]
    public void SharedDrawCallsKeepTheOrder() => InWindow(() =>
    {
        // Many sprites of three textures at chance places, once as they are and once each in a call of its own.
        var random = new Random(5);
        // The textures look alike but are separate objects, so a change of texture between sprites
        // breaks up a shared call.
        Sprite[] sprites = [Plain(), Plain(), Plain()];
        var renderers = new List<SpriteRenderer>();
        for (var i = 0; i < 500; i++)
        {
            // At an alpha of 0.7 two swapped sprites give another mixture, so a wrong order shows
            // in the pixels.
            var renderer = Add(new Color(random.NextSingle(), random.NextSingle(), random.NextSingle(), 0.7f), sprites[random.Next(3)]);
            renderer.Object.Position = new Vector3(random.NextSingle() * 18 - 9, random.NextSingle() * 10 - 5, 0);
            renderer.Object.LocalAngle = random.Next(360);
            // 500 sprites share 100 orders, so many ties are left for the tree to decide.
            renderer.Order = random.Next(100);
            renderers.Add(renderer);
        }
        var shared = Draw("shared");
        var calls = Painter.DrawCalls;
        // A material of its own keeps a renderer from sharing a call, which makes exactly 500
        // calls, drawn one by one as the reference.
        foreach (var renderer in renderers)
            renderer.Material = new Material("Sprites/Default");
        var single = Draw("single");
        Assert.Equal(500, Painter.DrawCalls);
        // Three textures need at least three calls, and at least 150 of the 500 must have been
        // saved.
        Assert.InRange(calls, 3, 350);
        Assert.Equal(single.Pixels, shared.Pixels);

        static Sprite Plain() => new() { Name = "plain", Texture = new Texture(1, 1, [255, 255, 255, 255]), Uv = new Rect(0, 0, 1, 1), Size = new Vector2(100) };
    });

    [WindowFact]
    public void CamerasDrawTheirLayersIntoWindowAndTextures() => InWindow(() =>
    {
        Add(_red).Object.Layer = 3;
        var mirror = Add(Color.White);
        mirror.Object.Position = new Vector3(5, 0, 0);
        // Depth -1 draws this camera before the main one, so its texture is ready when the mirror
        // shows it. The mirror at x = 5 is outside its view of -1 to 1, so the texture is not read
        // while it is being drawn.
        var second = new SceneObject().Add<Camera>();
        (second.Size, second.Background, second.Depth) = (1, _blue, -1);
        second.Target = new RenderTexture(64, 64);
        mirror.Sprite = new Sprite { Name = "mirror", Texture = second.Target, Uv = new Rect(0, 0, 1, 1), Size = new Vector2(200) };

        // Half the height of the small camera is 1 unit, so the square covers the middle half of its picture.
        var picture = Draw("cameras");
        // The mirror is 200 pixels high. 80 above its middle is still on it, but beyond the 50
        // that the red square covers, so the blue background shows.
        Assert.Equal((_red, _red, _blue), (picture[960, 540], picture[1460, 540], picture[1460, 540 + 80]));
        // Layer 3 is hidden from the small camera alone: the mirror turns blue in its middle while
        // the main camera still shows red.
        second.HiddenLayers = 1 << 3;
        Assert.Equal((_red, _blue), (Draw()[960, 540], Draw()[1460, 540]));

        // An inactive camera draws nothing by itself but can still be asked to render.
        second.Object.Active = false;
        second.HiddenLayers = 0;
        second.Render();
        Assert.Equal(_red, Picture.Of(second.Target)![32, 32]);
    });

    [WindowFact]
    public void FlippedAndMirroredSpritesStayVisible() => InWindow(() =>
    {
        // Red below, green above; blue on the left end of the upper row.
        var texture = new Texture(2, 2, [255, 0, 0, 255, 255, 0, 0, 255, 0, 0, 255, 255, 0, 255, 0, 255]) { IsPixelated = true };
        // With the pivot at the lower left corner the picture covers 0 to 200, so a texel is 100
        // pixels wide and 50 and 150 are the middles of texels.
        var sprite = Add(Color.White, new Sprite { Name = "flag", Texture = texture, Uv = new Rect(0, 0, 1, 1), Size = new Vector2(200), Pivot = Vector2.Zero });
        Assert.Equal((_red, _blue, _green), (Pixel(50, 50), Pixel(50, 150), Pixel(150, 150)));
        sprite.FlipX = true;
        // Flipping mirrors around the pivot, so the picture now lies to the left of the origin.
        Assert.Equal((_red, _blue, _green), (Pixel(-50, 50), Pixel(-50, 150), Pixel(-150, 150)));
        // A negative scale mirrors it back to the right. Such mirroring reverses the winding of
        // the corners, and the sprite must not vanish for it.
        sprite.Object.LocalScale = new Vector3(-1, 1, 1);
        Assert.Equal((_red, _blue, _green), (Pixel(50, 50), Pixel(50, 150), Pixel(150, 150)));
        sprite.FlipY = true;
        Assert.Equal((_red, _blue, _green), (Pixel(50, -50), Pixel(50, -150), Pixel(150, -150)));

        Color Pixel(int x, int y) => Draw()[960 + x, 540 + y];
    });

    [WindowFact]
    public void EffectsWorkOnTheFinishedPicture() => InWindow(() =>
    {
        Add(_red);
        Camera.Object.Add<Grey>();
        // Pure red has no green at all, so a green of about 0.3, the weight of red in the grey,
        // proves that the effect ran.
        Assert.InRange(Draw()[960, 540].G, 0.29f, 0.31f);
        Camera.Object.Get<Grey>()!.Enabled = false;
        Assert.Equal(_red, Middle());
    });

    /// <summary>
    /// Sends the camera's picture through the grayscale shader with one material kept for all
    /// frames.
    /// </summary>
    sealed class Grey : Behaviour, ICameraEffect
    {
        readonly Material _material = new("Custom/Grayscale");

        public void Render(RenderTexture source, RenderTexture? destination) => Graphics.Copy(source, destination, _material);
    }

    [WindowFact]
    public void MeshesAndMasksAreDrawnWhereTheyBelong() => InWindow(() =>
    {
        var mesh = new Mesh();
        // The triangle has legs of 2 units along the axes. 20, 20 lies inside; 190, 190 lies
        // inside its bounds but beyond the slanted edge.
        mesh.Set([new(new(0, 0, 0), 0xffffffff, default), new(new(0, 2, 0), 0xffffffff, default), new(new(2, 0, 0), 0xffffffff, default)], [0, 1, 2]);
        mesh.ComputeBounds();
        var renderer = new SceneObject().Add<MeshRenderer>();
        (renderer.Mesh, renderer.Color) = (mesh, _red);
        // Drawn without an object, moved 3 to the left: its corner is at pixel 660, so 680 lies
        // just inside.
        Camera.DrawMesh(mesh, 0, Matrix4x4.CreateTranslation(-3, 0, 0), new Material("Sprites/Default") { Color = _blue });

        var masked = Add(_green);
        masked.Object.Position = new Vector3(0, -2, 0);
        masked.Mask = new SceneObject().Add<SpriteMask>();
        (masked.Mask.Sprite, masked.Mask.BackOrder) = (Pictures.Square, -1);
        // The sprite covers -0.5 to 0.5 and the mask 0 to 1, so only the right half of the sprite
        // is left.
        masked.Mask.Object.Position = new Vector3(0.5f, -2, 0);

        var picture = Draw("meshes");
        Assert.Equal((_red, Color.Black), (picture[960 + 20, 540 + 20], picture[960 + 190, 540 + 190]));
        Assert.Equal(_blue, picture[960 - 280, 540 + 20]);
        Assert.Equal((Color.Black, _green), (picture[960 - 20, 340], picture[960 + 20, 340]));
        // Order 1 takes the sprite out of the range of orders the mask works on, so its left half
        // appears again.
        masked.Order = 1;
        Assert.Equal(_green, Draw()[960 - 20, 340]);
    });

    [WindowFact]
    public void TheBackgroundCanBeBlurredBehindTheInterface() => InWindow(() =>
    {
        // Black and white stripes, and something of the interface in front of them.
        for (var x = -9.25f; x < 10; x++)
        {
            var stripe = Add(Color.White).Object;
            (stripe.LocalPosition, stripe.LocalScale) = (new Vector3(x, 0, 0), new Vector3(0.5f, 11, 1));
        }
        var front = Add(_red);
        front.Object.Layer = ObjectLayer.Ui;
        front.SortingLayerId = SortingLayer.Ui;
        Draw();

        // Inactive, so that it renders only when told to. CopyFrom comes first, because the hidden
        // layer and the target set below must differ from the main camera's.
        var camera = new SceneObject { Active = false }.Add<Camera>();
        camera.CopyFrom(Camera);
        camera.HiddenLayers |= 1 << ObjectLayer.Ui;
        camera.Target = new RenderTexture(Screen.Width / 3, Screen.Height / 3);
        camera.Render();
        var blur = new Material("Custom/Blur");
        blur.Set("_BlurAmount", 0.8f);
        // Each copy reads the step before it, so the blur widens while the picture shrinks to 128
        // pixels.
        RenderTexture[] steps = [camera.Target, new(512, 512), new(256, 256), new(128, 128)];
        for (var i = 1; i < steps.Length; i++)
            Graphics.Copy(steps[i - 1], steps[i], blur, pass: 1);
        var picture = Picture.Of(steps[^1])!;

        // No red anywhere, and the stripes have run into each other.
        var row = Enumerable.Range(4, 120).Select(x => picture[x, 64]).ToArray();
        Assert.All(row, color => Assert.Equal(color.R, color.G));
        Assert.All(row, color => Assert.InRange(color.R, 0.05f, 0.95f));

        // Puts the result on the front sprite to look at: 128 pixels at 20 per unit are 6.4 units.
        // The colour becomes white because red would tint it.
        front.Sprite = new Sprite { Name = "blurred", Texture = new Texture(128, 128, picture.Pixels), Uv = new Rect(0, 0, 1, 1), Size = new Vector2(128), PixelsPerUnit = 20 };
        front.Color = Color.White;
        Draw("blur");
    });

    [WindowFact]
    public void ASteadyPictureAllocatesNothing() => InWindow(() =>
    {
        for (var i = 0; i < 300; i++)
            Add(_red).Object.Position = new Vector3(i * 0.05f - 7, 0, 0);
        // The first 60 frames let buffers grow and caches fill; the next 60 are measured.
        for (var i = 0; i < 60; i++)
            Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 60; i++)
            Step();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        // Goes around Draw, which hands out a picture and so would allocate by itself.
        static void Step()
        {
            Stage.Step(1 / 60.0);
            Engine.Window.Show();
        }
    });

    Color Middle() => Draw()[960, 540];

    static SpriteRenderer Add(Color color, Sprite? sprite = null)
    {
        var renderer = new SceneObject().Add<SpriteRenderer>();
        (renderer.Sprite, renderer.Color) = (sprite ?? Pictures.Square, color);
        return renderer;
    }
}
