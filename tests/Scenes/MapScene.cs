/*
 * Draws the map "save" in two ways. MapScene starts a world, lays out the ground, then reads the
 * objects from JSON and passes each known one that has a size to the virtual Show, which creates a
 * real entity. PlanScene runs the same Build, but its Show draws outlines instead, and it then
 * covers the land with one mesh of coloured cells. Both place everything through ToWorld, so the
 * two pictures match.
 */
using System.Numerics;
using System.Text.Json;

namespace TestScenes;

/// <summary>The home island with all that stands on it when a game begins, seen from far above.</summary>
class MapScene : TestScene
{
    public override void Build()
    {
        // Comes first because Show creates its entities in the current world.
        FieldThings.BeginWorld();
        new SceneObject("Sea").Add<Sea>().Sprite = Sprites.Find("ground/water");
        SceneObject.Copy(TemplateReader.Parse("""<IslandGround island="save" />""", "scene"));
        Camera.Main!.Object.Position = new Vector3(0.3f, 15.5f, -10);
        Camera.Main.Size = 13;

        using var map = JsonDocument.Parse(BalanceManager.ReadMapTextAsset("save")!);
        foreach (var group in map.RootElement.GetProperty("objects").EnumerateObject())
            foreach (var json in group.Value.EnumerateArray())
                if (ResourcesCache.TryGet(json.GetProperty("Settings").GetGuid(), out var settings) && settings.Match(out Size size))
                    Show(settings, new Cell(json.GetProperty("Position").GetProperty("x").GetInt32(), json.GetProperty("Position").GetProperty("y").GetInt32()), size);
    }

    protected virtual void Show(SettingsObject settings, Cell cell, Cell size)
    {
        // Settings that aren't an entity kind are passed over, so they leave no picture.
        if (!Game.Settings.TryGet(new Settings(settings.Guid), out Entity kind))
            return;
        var entity = Game.CurrentWorld.CreateEntity(kind);
        entity.Set(new Position(cell));
        FieldThings.Show(entity, ToWorld(cell.X, cell.Y), Field.GetSortingOrder(new Position(cell), size));
    }

    /// <summary>
    /// Turns cells into the slanted view: x leads right and up, y left and up, twice as far
    /// sideways as upwards. Cell (10, 4) lands at (3.84, 4.48).
    /// </summary>
    protected static Vector2 ToWorld(float x, float y) => new((x - y) * 0.64f, (x + y) * 0.32f);
}

/// <summary>The same island as the game's rules see it: zones in colours, barriers dark, clouds as white lines.</summary>
sealed class PlanScene : MapScene
{
    /// <summary>
    /// Indexed by zone number, so a zone above 7 would be out of range. Zone 0 is fully transparent
    /// and stays so under the masks in Build.
    /// </summary>
    static readonly uint[] Colors = [0, 0xff60e0ff, 0xff50b040, 0xff4080ff, 0xffe0c040, 0xffd060d0, 0xff6060e0, 0xfff0f0a0];

    public override void Build()
    {
        base.Build();
        var map = new IslandMap(ContentFolder.PathOf("islands/save.txt"));
        var vertices = new List<MeshVertex>();
        var indices = new List<ushort>();
        foreach (var (x, y) in map.LandFromBack())
        {
            var isBarrier = !map.IsPassable(x, y);
            // The mask changes only the top byte, the opacity: ff becomes a0, or 60 where the
            // feature is '+'.
            var color = isBarrier ? 0xff202020 : Colors[map.Zone(x, y)] & (map.Feature(x, y) == '+' ? 0x60ffffff : 0xa0ffffff);
            var first = vertices.Count;
            // Each cell is drawn 0.05 short on every side, which leaves a gap of 0.1 between
            // neighbours.
            foreach (var (right, up) in new[] { (0.05f, 0.05f), (0.95f, 0.05f), (0.95f, 0.95f), (0.05f, 0.95f) })
                vertices.Add(new MeshVertex(new Vector3(ToWorld(x + right, y + up), 0), color, default));
            // Two triangles share the corners 0 and 2. The second cell starts at vertex 4 and adds
            // 4, 5, 6, 4, 6, 7.
            foreach (var corner in new[] { 0, 1, 2, 0, 2, 3 })
                indices.Add((ushort)(first + corner));
        }
        var mesh = new Mesh();
        mesh.Set([.. vertices], [.. indices]);
        mesh.ComputeBounds();
        var plan = new SceneObject("Plan").Add<MeshRenderer>();
        plan.Mesh = mesh;
        plan.SortingLayerId = SortingLayer.ToId("Cells");
    }

    protected override void Show(SettingsObject settings, Cell cell, Cell size)
    {
        var isCloud = settings.Has<Fog>();
        var line = SceneObject.Copy(TemplateReader.Parse($"<LineRenderer2D width='{(isCloud ? "0.06" : "0.08")}' />", "scene")).Get<LineRenderer2D>()!;
        line.points = isCloud ? Outline(cell, size, 0.08f) : Outline(cell, size, 0.25f);
        line.Color = isCloud ? Color.White : settings.Has<Obstacle>() ? new Color(0.2f, 0.15f, 0.1f, 0.8f) : new Color(0.9f, 0.1f, 0.1f);
        line.sortingLayerID = SortingLayers.Selection;
    }

    /// <summary>
    /// The first corner is repeated at the end to close the line. A two by two thing at (4, 6) with
    /// margin 0.25 runs from 4.25 to 5.75 and from 6.25 to 7.75.
    /// </summary>
    static Vector2[] Outline(Cell cell, Cell size, float margin)
    {
        var (left, front, right, back) = (cell.X + margin, cell.Y + margin, cell.X + size.X - margin, cell.Y + size.Y - margin);
        return [ToWorld(left, front), ToWorld(right, front), ToWorld(right, back), ToWorld(left, back), ToWorld(left, front)];
    }
}
