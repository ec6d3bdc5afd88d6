/*
 * Builds one set of 10,000 sprites twice, as scene objects for the engine and as a sorted list for
 * bare Raylib calls, so that the two ways of drawing can be compared. The constructor opens the
 * window, because textures need a graphics context, and fills both sets from the same random
 * choices. DrawStage and DrawBare each draw and show one whole frame. Both move the sprites
 * through PlaceOf and a time that they share.
 */
using System.Numerics;
using Engine;
using Raylib_cs;

namespace Bench;

/// <summary>10,000 sprites from four atlases in mixed sorting layers, all moving: once on the stage, once by bare calls.</summary>
sealed class DrawingScene
{
    const int Count = 10_000;
    const int SpriteSize = 48;
    const int AtlasSize = 1024;

    /// <summary>
    /// The bare list sorts by the index in this array, so the names must stand in the order in
    /// which the engine draws the layers.
    /// </summary>
    static readonly string[] _layers = ["Ground", "Buildings", "Default", "Top"];

    readonly Vector2[] _places = new Vector2[Count];
    readonly SceneObject[] _objects = new SceneObject[Count];
    readonly (Texture2D Texture, Raylib_cs.Rectangle Part, int Index)[] _bare;
    float _time;

    public DrawingScene()
    {
        Frames.OpenWindow();
        var camera = new SceneObject("Camera").Add<Engine.Camera>();
        camera.Size = 5.4f;
        camera.Background = Engine.Color.Black;

        // The fixed seed gives the same scene in every run. Adding or moving a call to it changes
        // all that is drawn after it.
        var random = new Random(1);
        var atlases = Enumerable.Range(0, 4).Select(_ => Pixels(random)).ToArray();
        // The engine gets a copy of the pixels, so that nothing it does to its array can reach the
        // one that Load reads.
        var textures = atlases.Select(pixels => new Engine.Texture(AtlasSize, AtlasSize, (byte[])pixels.Clone())).ToArray();
        var bareTextures = atlases.Select(Load).ToArray();

        var bare = new List<(int Layer, int Order, Texture2D Texture, Raylib_cs.Rectangle Part, int Index)>();
        for (var i = 0; i < Count; i++)
        {
            var atlas = random.Next(4);
            var (layer, order) = (random.Next(_layers.Length), random.Next(1000));
            // Picks the corner of a whole tile: 1024 / 48 gives 21 tiles a side, so x and y run
            // from 0 to 960.
            var (x, y) = (random.Next(AtlasSize / SpriteSize) * SpriteSize, random.Next(AtlasSize / SpriteSize) * SpriteSize);
            _places[i] = new Vector2(random.NextSingle() * 1920, random.NextSingle() * 1080);

            _objects[i] = new SceneObject();
            var renderer = _objects[i].Add<SpriteRenderer>();
            renderer.Sprite = new Sprite
            {
                Name = "",
                Texture = textures[atlas],
                Size = new Vector2(SpriteSize),
                Uv = new Rect((float)x / AtlasSize, (float)y / AtlasSize, (float)SpriteSize / AtlasSize, (float)SpriteSize / AtlasSize),
            };
            renderer.SortingLayerId = SortingLayer.ToId(_layers[layer]);
            renderer.Order = order;
            bare.Add((layer, order, bareTextures[atlas], new Raylib_cs.Rectangle(x, y, SpriteSize, SpriteSize), i));
        }
        // Sorted once, outside the measured frame. The index settles ties between equal layers and
        // orders, so the sequence is fixed.
        _bare = [.. bare.OrderBy(item => item.Layer).ThenBy(item => item.Order).ThenBy(item => item.Index).Select(item => (item.Texture, item.Part, item.Index))];
    }

    /// <summary>
    /// Lets a sprite circle its place at a radius of 20 pixels, with its index as the phase: at
    /// time 0, sprite 0 stands 20 above its place.
    /// </summary>
    Vector2 PlaceOf(int index) => _places[index] + new Vector2(MathF.Sin(_time + index), MathF.Cos(_time + index)) * 20;

    public void DrawStage()
    {
        Move();
        Stage.Step(1 / 60.0);
        Window.Show();
    }

    public void Move()
    {
        // DrawBare advances the same time by the same amount, so when the two take turns, each
        // frame shows a new moment.
        _time += 1 / 60f;
        for (var i = 0; i < Count; i++)
        {
            var place = PlaceOf(i);
            // Turns pixels of a 1920 by 1080 picture into units of 100 pixels around the middle:
            // (1060, 540) becomes (1, 0). The camera's size of 5.4 is half the height in these
            // units.
            _objects[i].LocalPosition = new Vector3((place.X - 960) / 100, (place.Y - 540) / 100, 0);
        }
    }

    public void DrawBare()
    {
        _time += 1 / 60f;
        Rlgl.Viewport(0, 0, 1920, 1080);
        // Here y grows downwards from the top edge, which is why the quads below are drawn at 1080
        // - y.
        Rlgl.SetMatrixProjection(Raymath.MatrixOrtho(0, 1920, 1080, 0, 0, 1));
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        foreach (var (texture, part, index) in _bare)
        {
            var place = PlaceOf(index);
            Raylib.DrawTexturePro(texture, part, new Raylib_cs.Rectangle(place.X, 1080 - place.Y, SpriteSize, SpriteSize), new Vector2(SpriteSize / 2f), 0, Raylib_cs.Color.White);
        }
        // The calls above only collect quads in a batch. What is left in it must be drawn before
        // the frame is presented.
        Rlgl.DrawRenderBatchActive();
        Window.Present();
    }

    /// <summary>Soft discs, so that blending has something to do.</summary>
    static byte[] Pixels(Random random)
    {
        var pixels = new byte[AtlasSize * AtlasSize * 4];
        // One colour for each tile. The extra row and column serve the 16 pixels left over beyond
        // 21 tiles, where x / SpriteSize is 21.
        var colors = new byte[AtlasSize / SpriteSize + 1, AtlasSize / SpriteSize + 1, 3];
        for (var i = 0; i < colors.GetLength(0); i++)
            for (var j = 0; j < colors.GetLength(1); j++)
                for (var channel = 0; channel < 3; channel++)
                    colors[i, j, channel] = (byte)random.Next(256);
        for (var y = 0; y < AtlasSize; y++)
            for (var x = 0; x < AtlasSize; x++)
            {
                var toMiddle = new Vector2(x % SpriteSize, y % SpriteSize) - new Vector2(SpriteSize / 2f);
                // Full up to 23 pixels from the middle and zero from 24 on, with a soft edge
                // between: a distance of 23.5 gives 0.5.
                var alpha = Math.Clamp(SpriteSize / 2f - toMiddle.Length(), 0, 1);
                // The colour is multiplied by alpha before it is stored: 200 at an alpha of 0.5
                // becomes 100.
                for (var channel = 0; channel < 3; channel++)
                    pixels[(y * AtlasSize + x) * 4 + channel] = (byte)(colors[x / SpriteSize, y / SpriteSize, channel] * alpha);
                pixels[(y * AtlasSize + x) * 4 + 3] = (byte)(255 * alpha);
            }
        return pixels;
    }

    static unsafe Texture2D Load(byte[] pixels)
    {
        // The image only borrows the array, which has to stay pinned until the upload to the
        // graphics card has returned.
        fixed (byte* data = pixels)
        {
            var texture = Raylib.LoadTextureFromImage(new Raylib_cs.Image { Data = data, Width = AtlasSize, Height = AtlasSize, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
            Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
            return texture;
        }
    }
}
