using System.Collections.Concurrent;
using SkiaSharp;
using Svg.Skia;
using VazuZududuv;

namespace ContentBuilder;

/// <summary>
/// Paints an island's ground once, so that the game only shows a few large pictures: shallows, foam, bank and sand, grass
/// in the colours of the zones, paths, cliffs, and the small things that keep a meadow from being one flat green.
/// Layer after layer goes over all cells; the blobs of a layer melt into each other.
/// </summary>
/// <param name="drawing">What the island has drawn on its ground by hand, seen from above; null for nothing.</param>
sealed class IslandPainter(string art, IslandMap map, SKPicture? drawing)
{
    const float CellWidth = 128, CellHeight = 64;

    // How far from the sea the grass begins, in cells.
    const float SandWidth = 1.5f;

    /// <summary>The size at which a blob of sand just covers its cell.</summary>
    const float TightBlob = 0.68f;

    /// <summary>Room for blobs and shallows that reach over the outermost cells.</summary>
    const float Margin = 260;

    // What the sun and the soil of a zone do to its grass.
    static readonly SKColor[] _zoneColors =
    [
        default,
        new(0x8f, 0xd2, 0x50, 0x30),
        new(0x2f, 0x9a, 0x62, 0x5c),
        new(0xd8, 0xc8, 0x52, 0x58),
        new(0xa8, 0xe8, 0x58, 0x58),
        new(0xdc, 0xd0, 0x78, 0x68),
        new(0x58, 0xa0, 0x6c, 0x60),
        new(0xc4, 0xf0, 0x70, 0x78),
    ];

    readonly ConcurrentDictionary<string, (SKImage Image, SKRect Box)> _pictures = [];
    readonly ConcurrentDictionary<int, SKImage> _grains = [];
    readonly SKPoint[] _narrows = [.. from x in Enumerable.Range(0, map.Width) from y in Enumerable.Range(0, map.Height) where map.Feature(x, y) == '~' select new SKPoint(x, y)];

    public float Left => -map.Height * CellWidth / 2 - Margin;
    public float Bottom => -Margin;
    public int Width => (int)((map.Width + map.Height) * CellWidth / 2 + 2 * Margin);
    public int Height => (int)((map.Width + map.Height) * CellHeight / 2 + 2 * Margin);

    /// <summary>Paints a part, counted from the upper left corner. Parts fit together, and several can be painted at once.</summary>
    public SKBitmap Paint(int left, int top, int width, int height)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(-Left - left, Height + Bottom - top);

        PaintLagoon(canvas);
        Blobs(canvas, "shore_1_shallow", SandWidth + 1);
        Blobs(canvas, "shore_2_foam", SandWidth + 1);
        PaintWash(canvas);
        Blobs(canvas, "shore_3_bank", SandWidth + 1);
        PaintSand(canvas);
        PaintGrass(canvas);
        PaintPaths(canvas);
        PaintDrawing(canvas);
        PaintLife(canvas);
        PaintLetters(canvas);
        PaintCliffs(canvas);
        return bitmap;
    }

    /// <summary>The sea grows lighter towards the shore, here over a wide bank and there hardly at all.</summary>
    void PaintLagoon(SKCanvas canvas)
    {
        foreach (var (x, y) in map.LandFromBack())
            if (map.DistanceToSea(x, y, 2) < 1.5f)
                Draw(canvas, "shore_0_lagoon", x + Wander(x, y, 10), y + Wander(x, y, 11), 0.85f + Drift(x, y, 16) * 0.75f);

        // Slivers of deep sea in the middle of a lagoon would look like cracks.
        for (var x = 0; x < map.Width; x++)
            for (var y = 0; y < map.Height; y++)
                if (!map.IsLand(x, y) && SeesLand(x, y, 1, 0) && SeesLand(x, y, -1, 0) && SeesLand(x, y, 0, 1) && SeesLand(x, y, 0, -1))
                    Draw(canvas, "shore_0_lagoon", x, y, 0.6f);
    }

    bool SeesLand(int x, int y, int dx, int dy) => Enumerable.Range(1, Math.Max(map.Width, map.Height)).Any(step => map.IsLand(x + dx * step, y + dy * step));

    /// <summary>Foam round what stands in the shallows, and round a rock here and there off the coast.</summary>
    void PaintWash(SKCanvas canvas)
    {
        for (var x = map.Width - 1; x >= 0; x--)
            for (var y = map.Height - 1; y >= 0; y--)
                if (map.Feature(x, y) == '=')
                    Draw(canvas, "shore_2_foam", x + 0.15f, y + 0.15f, 0.62f);
                else if (Chance(x, y, 20) < 0.1f && CellsToLand(x, y) == 3)
                    Draw(canvas, "sea_rock", x, y, 0.7f + Chance(x, y, 21) * 0.4f);
    }

    /// <summary>How many steps, also slanting ones, it is to the land; at most four.</summary>
    int CellsToLand(int x, int y)
    {
        var best = 4;
        for (var dx = -3; dx <= 3; dx++)
            for (var dy = -3; dy <= 3; dy++)
                if (map.IsLand(x + dx, y + dy))
                    best = Math.Min(best, Math.Max(Math.Abs(dx), Math.Abs(dy)));
        return best;
    }

    void PaintSand(SKCanvas canvas)
    {
        canvas.SaveLayer();
        Blobs(canvas, "sand", 99);

        // Darker and cooler where the waves reach, warmer inland.
        Speckle(canvas, ColorOf("shore_3_bank") ?? new SKColor(0xd0, 0x9a, 0x58), 0.03f, 0.10f, 3);
        canvas.Restore();
    }

    void PaintGrass(SKCanvas canvas)
    {
        foreach (var (x, y) in map.LandFromBack())
            if (IsGrass(x, y))
                Draw(canvas, map.InZoneOf(x, y, "grass_lip"), x + Wander(x, y, 12) / 2, y + Wander(x, y, 13) / 2, 1 + Chance(x, y, 14) * 0.3f);

        canvas.SaveLayer();
        foreach (var (x, y) in map.LandFromBack())
            if (IsGrass(x, y))
                Draw(canvas, map.InZoneOf(x, y, "grass"), x + Wander(x, y, 12) / 2, y + Wander(x, y, 13) / 2, 1 + Chance(x, y, 14) * 0.3f);

        // Turf of another colour may be snow or icing, on which green light would be mould.
        if (map.Look("grass") == null)
            PaintSunAndShade(canvas);
        Speckle(canvas, ColorOf("grass_lip") ?? new SKColor(0x2a, 0x80, 0x34), 0.016f, 0.13f, 4);
        canvas.Restore();
    }

    void PaintSunAndShade(SKCanvas canvas)
    {
        using var zone = new SKPaint { BlendMode = SKBlendMode.SrcATop, IsAntialias = true };
        foreach (var (x, y) in map.LandFromBack())
        {
            var center = Center(x, y);
            var color = _zoneColors[Math.Min(map.Zone(x, y), _zoneColors.Length - 1)];
            SoftSpot(canvas, zone, center, 1.5f, color.WithAlpha((byte)(color.Alpha / 3)));
            if (Chance(x, y, 1) < 0.16f)
                SoftSpot(canvas, zone, center, 1 + Chance(x, y, 2) * 2.4f, new SKColor(0xe4, 0xfa, 0x84, 0x58));
            else if (Chance(x, y, 1) > 0.86f)
                SoftSpot(canvas, zone, center, 1 + Chance(x, y, 2) * 2, new SKColor(0x2c, 0x86, 0x3c, 0x48));
        }
    }

    bool IsGrass(int x, int y) => map.HasDrawnTurf ? IsDrawnTurf(x, y) : map.DistanceToSea(x, y, 5) >= SandWidth + Drift(x, y, 3) * 1.3f;

    /// <summary>A cell has one sign only, so turf goes on under whatever else lies between two cells of it.</summary>
    bool IsDrawnTurf(int x, int y) => map.Feature(x, y) == '"'
        || map.Feature(x, y) != '.' && new[] { map.Feature(x - 1, y), map.Feature(x + 1, y), map.Feature(x, y - 1), map.Feature(x, y + 1) }.Count('"') >= 2;

    bool IsPath(int x, int y) => map.Feature(x, y) == '+';

    void PaintPaths(SKCanvas canvas)
    {
        foreach (var layer in (string[])["path_lip", "path"])
        {
            canvas.SaveLayer();
            foreach (var (x, y) in map.LandFromBack())
            {
                if (!IsPath(x, y) || !IsGrass(x, y))
                    continue;
                Tread(canvas, layer, x, y);

                // Blobs on the way to the next cell close the waist between them.
                foreach (var (dx, dy) in ((int, int)[])[(1, 0), (0, 1), (1, 1), (1, -1)])
                    if (IsPath(x + dx, y + dy) && (dx * dy == 0 || !IsPath(x + dx, y) && !IsPath(x, y + dy)))
                        foreach (var part in (float[])[0.25f, 0.5f, 0.75f])
                            Tread(canvas, layer, x + dx * part, y + dy * part);
            }
            if (layer == "path")
                Speckle(canvas, ColorOf("path_lip") ?? new SKColor(0xb0, 0x7c, 0x40), 0.02f, 0.13f, 5);
            canvas.Restore();
        }
    }

    /// <summary>One blob of a path. Feet don't keep to the grid: a path sways, narrows and widens.</summary>
    void Tread(SKCanvas canvas, string layer, float x, float y) =>
        Draw(canvas, layer, x + (Drift(x * 1.6f, y * 1.6f, 17) - 0.5f) * 0.6f, y + (Drift(x * 1.6f, y * 1.6f, 18) - 0.5f) * 0.6f, 0.68f + Drift(x * 3, y * 3, 4) * 0.3f);

    /// <summary>A cell is half a cell's width in the drawing, so the matrix is the one that lays any flat art on the ground.</summary>
    void PaintDrawing(SKCanvas canvas)
    {
        if (drawing != null)
            canvas.DrawPicture(drawing, new SKMatrix(1, -1, 0, -0.5f, -0.5f, 0, 0, 0, 1));
    }

    /// <summary>Tufts, flowers, pebbles, shells: by chance, but the same at every build.</summary>
    void PaintLife(SKCanvas canvas)
    {
        foreach (var (x, y) in map.LandFromBack())
        {
            if (IsPath(x, y) && Chance(x, y, 19) < 0.12f)
                Draw(canvas, "decal_pebbles", x, y, 0.6f);
            if (map.Feature(x, y) is not ('.' or '"'))
                continue;
            var chance = Chance(x, y, 6) / (0.2f + Drift(x, y, 15) * 0.8f);
            var shift = new SKPoint(Chance(x, y, 7) * 0.5f - 0.25f, Chance(x, y, 8) * 0.5f - 0.25f);
            var name = IsGrass(x, y)
                ? chance switch
                {
                    < 0.20f => "decal_tuft",
                    < 0.32f => "decal_grass",
                    < 0.42f => "decal_clover",
                    < 0.46f => "decal_daisies",
                    < 0.49f => map.Zone(x, y) is 1 or 4 ? "decal_flowers_1" : "decal_tuft",
                    < 0.52f => map.Zone(x, y) is 4 or 7 ? "decal_flowers_2" : "decal_clover",
                    < 0.55f => map.Zone(x, y) is 4 or 6 ? "decal_flowers_3" : "decal_grass",
                    < 0.58f => "decal_pebbles",
                    _ => null,
                }
                : map.DistanceToSea(x, y, 3) > 1.1f
                    ? chance switch { < 0.25f => "decal_sand", < 0.30f => "decal_shell", < 0.33f => "decal_starfish", < 0.37f => "decal_pebbles", < 0.40f => "decal_seaweed", _ => null }
                    : null;
            if (name != null)
                Draw(canvas, map.InZoneOf(x, y, name), x + shift.X, y + shift.Y, 0.65f + Chance(x, y, 9) * 0.25f);
        }
    }

    /// <summary>What small letters stand for lies flat on the ground.</summary>
    void PaintLetters(SKCanvas canvas)
    {
        foreach (var (x, y) in map.LandFromBack())
            if (char.IsAsciiLetterLower(map.Feature(x, y)))
                Draw(canvas, map.PictureOf(map.Feature(x, y)), x, y);
    }

    void PaintCliffs(SKCanvas canvas)
    {
        foreach (var (x, y) in map.LandFromBack())
        {
            if (map.Feature(x, y) != '^')
                continue;
            var zone = map.Zone(x, y);
            var (left, right) = (map.Zone(x - 1, y) != zone, map.Zone(x, y - 1) != zone);
            var cliff = (left, right) switch
            {
                (true, true) => "cliff_corner",
                (true, false) => "cliff_left",
                (false, true) => "cliff_right",
                _ => "cliff_inner",
            };
            Draw(canvas, map.InZoneOf(x, y, cliff), x, y);
        }
    }

    // ---- tools

    /// <summary>One layer of the shore: a blob for every cell up to that far inland, of a slightly different size each.</summary>
    void Blobs(SKCanvas canvas, string name, float inland)
    {
        foreach (var (x, y) in map.LandFromBack())
            if (inland > 3 || map.DistanceToSea(x, y, 4) <= inland)
            {
                var (freedom, size) = (Freedom(x, y), 0.92f + Drift(x, y, 0) * 0.42f);
                Draw(canvas, map.InZoneOf(x, y, name), x + Wander(x, y, 10) * freedom, y + Wander(x, y, 11) * freedom, float.Lerp(TightBlob, size, freedom));
            }
    }

    /// <summary>From 0 beside narrows to 1 far from them: a shore that wandered there would silt them up.</summary>
    float Freedom(int x, int y) => _narrows.Aggregate(1f, (least, cell) => Math.Clamp((SKPoint.Distance(cell, new SKPoint(x, y)) - 2.5f) / 3, 0, least));

    static float Wander(int x, int y, int purpose) => (Drift(x, y, purpose) - 0.5f) * 1.1f;

    static SKPoint Corner(float x, float y) => new((x - y) * CellWidth / 2, -(x + y) * CellHeight / 2);

    static SKPoint Center(float x, float y) => Corner(x + 0.5f, y + 0.5f);

    void Draw(SKCanvas canvas, string name, float x, float y, float scale = 1)
    {
        if (map.Look(name) == "none")
            return;
        var (image, box) = Load(name);
        var center = Center(x, y);
        var place = SKRect.Create(center.X + box.Left * scale, center.Y + (box.Top + CellHeight / 2) * scale, box.Width * scale, box.Height * scale);
        canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear));
    }

    /// <summary>Every picture is drawn once and then copied, hundreds of times.</summary>
    (SKImage Image, SKRect Box) Load(string name) => _pictures.GetOrAdd(name, name =>
    {
        var color = ColorOf(name);
        var svg = File.ReadAllBytes(Path.Combine(art, (color == null ? map.Look(name) ?? name : name.Split(' ')[0]) + ".svg"));
        var head = SvgHead.Read(svg);
        using var document = new SKSvg();
        using var stream = new MemoryStream(svg);
        using var surface = SKSurface.Create(new SKImageInfo((int)head.Width, (int)head.Height));
        surface.Canvas.DrawPicture(document.Load(stream) ?? throw new FormatException($"{name}: nothing in it can be drawn."));
        if (color != null)
            surface.Canvas.DrawColor(color.Value, SKBlendMode.SrcIn);
        return (surface.Snapshot(), SKRect.Create(-head.PivotX, head.PivotY - head.Height, (int)head.Width, (int)head.Height));
    });

    /// <summary>The one colour that a picture has on this island; null when it keeps its own.</summary>
    SKColor? ColorOf(string name) => map.Look(name) is ['#', ..] color ? SKColor.Parse(color) : null;

    static void SoftSpot(SKCanvas canvas, SKPaint paint, SKPoint center, float cells, SKColor color)
    {
        var radius = cells * CellWidth / 2;
        canvas.Save();
        canvas.Translate(center.X, center.Y);
        canvas.Scale(1, 0.5f);
        using var shader = SKShader.CreateRadialGradient(SKPoint.Empty, radius, [color, color.WithAlpha(0)], [0.1f, 1], SKShaderTileMode.Clamp);
        paint.Shader = shader;
        canvas.DrawCircle(SKPoint.Empty, radius, paint);
        paint.Shader = null;
        canvas.Restore();
    }

    /// <summary>A fine unevenness over all that the present layer has painted.</summary>
    void Speckle(SKCanvas canvas, SKColor color, float fineness, float strength, int seed)
    {
        var grain = _grains.GetOrAdd(seed, _ => Grain(color, fineness, strength, seed));
        using var repeated = grain.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat);
        using var paint = new SKPaint { Shader = repeated, BlendMode = SKBlendMode.SrcATop };
        canvas.DrawRect(Left, -Height - Bottom, Width, Height, paint);
    }

    static SKImage Grain(SKColor color, float fineness, float strength, int seed)
    {
        const int side = 1024;
        using var noise = SKShader.CreatePerlinNoiseFractalNoise(fineness * 0.5f, fineness, 3, seed, new SKSizeI(side, side));
        using var tint = SKColorFilter.CreateColorMatrix(
        [
            0, 0, 0, 0, color.Red / 255f,
            0, 0, 0, 0, color.Green / 255f,
            0, 0, 0, 0, color.Blue / 255f,
            strength * 4, 0, 0, 0, -strength * 1.8f,
        ]);
        using var surface = SKSurface.Create(new SKImageInfo(side, side));
        using var paint = new SKPaint { Shader = noise, ColorFilter = tint };
        surface.Canvas.DrawRect(0, 0, side, side, paint);
        return surface.Snapshot();
    }

    /// <summary>From 0 to 1, changing slowly from cell to cell: shores and meadows have bays, not teeth.</summary>
    static float Drift(float x, float y, int purpose)
    {
        const float size = 4.5f;
        var (cellX, cellY) = ((int)MathF.Floor(x / size), (int)MathF.Floor(y / size));
        var (u, v) = (Smooth(x / size - cellX), Smooth(y / size - cellY));
        var near = Chance(cellX, cellY, purpose) * (1 - u) + Chance(cellX + 1, cellY, purpose) * u;
        var far = Chance(cellX, cellY + 1, purpose) * (1 - u) + Chance(cellX + 1, cellY + 1, purpose) * u;
        return near * (1 - v) + far * v;

        static float Smooth(float t) => t * t * (3 - 2 * t);
    }

    /// <summary>From 0 to 1, always the same for a cell and a purpose.</summary>
    static float Chance(int x, int y, int purpose)
    {
        var hash = (uint)(x * 73856093 ^ y * 19349663 ^ purpose * 83492791);
        hash = (hash ^ hash >> 15) * 0x2c1b3c6d;
        hash = (hash ^ hash >> 12) * 0x297a2d39;
        return (hash ^ hash >> 15) / (float)uint.MaxValue;
    }
}
