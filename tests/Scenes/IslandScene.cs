/*
 * Builds a fixed island view from the ground up: water, the ground read from "save", the camera,
 * then one sprite for each entry of the table below. Build only hands over to the static method,
 * which needs no instance. No game world is started, so the things are bare sprites, and their
 * depth comes from the formula in the loop alone.
 */
using System.Numerics;

namespace TestScenes;

/// <summary>A piece of Kettle, to see whether the art stands together.</summary>
sealed class IslandScene : TestScene
{
    public override void Build() => BuildIsland();

    public static void BuildIsland()
    {
        new SceneObject("Sea").Add<Sea>().Sprite = Sprites.Find("ground/water");
        SceneObject.Copy(TemplateReader.Parse("""<IslandGround island="save" />""", "scene"));
        Camera.Main!.Object.Position = new Vector3(-2.2f, 11, -10);

        foreach (var (key, x, y) in Things)
        {
            var thing = new SceneObject(key) { LocalPosition = new Vector3(Cell.PlaceInArt(x, y), 0) }.Add<SpriteRenderer>();
            thing.Sprite = Sprites.Find(key);
            thing.SortingLayerId = SortingLayer.ToId("Buildings");
            // Things farther back have a larger x + y and so get a lower order, which puts them
            // behind. The factor 200 is applied before the cast and so keeps half cells apart: the
            // hen at (11.5, 15) gets -5300. Footprints beyond one by one push further back: three
            // by three takes off another 400.
            thing.Order = -(int)(200 * (x + y)) - 100 * (int)(thing.Sprite!.Footprint.X + thing.Sprite.Footprint.Y - 2);
        }
    }

    /// <summary>
    /// A crop shares its field's position, so only their footprints can part their orders.
    /// </summary>
    static readonly (string Key, float X, float Y)[] Things =
    [
        ("buildings/house_3_finished", 14, 20), ("buildings/altar_3_finished", 16, 16), ("buildings/home_bell_2_mended", 16, 24),
        ("buildings/port_3_finished", 6, 20), ("buildings/kitchen_3_finished", 12, 16), ("buildings/sawpit_3_finished", 10, 24),
        ("buildings/larder_3_finished", 10, 20), ("buildings/garden_field_3_finished", 12, 12), ("buildings/crop_turnip_3", 12, 12),
        ("buildings/garden_field_3_finished", 14, 12), ("buildings/crop_wheat_3", 14, 12),
        ("nature/palm", 8, 14), ("nature/palm_2", 9, 26), ("nature/oak", 18, 19), ("nature/pine", 19, 21), ("nature/oak_2", 8, 23),
        ("nature/berry_bush", 17, 21), ("nature/boulder", 9, 17), ("nature/thistle", 15, 18), ("nature/thistle_2", 11, 19), ("nature/stump", 18, 16),
        ("nature/bramble", 10, 16), ("nature/pebbles", 9, 22), ("nature/driftwood", 7, 23), ("decor/turnip_statue", 13, 22), ("decor/lamp_post", 12, 20),
        ("units/sophie_idle", 13.5f, 17.5f), ("units/jack_idle", 14.5f, 18.5f), ("units/pell_idle", 15.5f, 14.5f), ("units/hen_idle", 11.5f, 15),
        ("units/hen_peck", 11, 14.4f), ("units/toast_sit", 14, 17),
    ];
}
