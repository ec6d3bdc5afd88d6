/*
 * Composes a small island from single sprites: ground tiles in six layers, sixteen scattered
 * things and a ship at sea. Start opens the assets first, because Put and the sea look their
 * sprites up by key. Once built, only the ship moves, through Swaying.
 */
using System.Numerics;
using Engine;

/// <summary>Something to look at until the game is there.</summary>
static class DemoScene
{
    public static void Start()
    {
        Assets.Open();
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Size = 5.4f;
        camera.Background = Color.FromBytes(0x2f, 0xa7, 0xd3, 255);
        new SceneObject("Sea").Add<Sea>().Sprite = Sprites.Find("ground/water");

        // A fixed seed gives the same island at each start.
        var random = new Random(7);
        // Cells within a circle become diamonds twice as wide as high: u = 1, v = 0 lands at
        // (0.64, 0.32). A layer's place in the list is its drawing order, so both copies of the
        // list must agree.
        foreach (var layer in (string[])["shore_1_shallow", "shore_2_foam", "shore_3_bank", "sand", "grass_lip", "grass"])
            for (var u = -4; u <= 4; u++)
                for (var v = -4; v <= 4; v++)
                    if (u * u + v * v <= (layer.StartsWith("grass") ? 8 : 17))
                        Put("ground/" + layer, (u - v) * 0.64f, (u + v) * 0.32f, Array.IndexOf(["shore_1_shallow", "shore_2_foam", "shore_3_bank", "sand", "grass_lip", "grass"], layer), "Ground");
        string[] things = ["nature/oak", "nature/palm", "nature/pine", "buildings/house_3_finished", "nature/boulder", "nature/berry_bush", "units/hen", "units/sophie", "buildings/bakery_3_finished"];
        for (var i = 0; i < 16; i++)
        {
            // What stands lower is drawn later and covers what is behind it: y = -1.2 gives order
            // 120, y = 0.5 gives -50.
            var y = (float)random.NextDouble() * 2.4f - 1.2f;
            Put(things[i % things.Length], (float)random.NextDouble() * 5 - 2.5f, y, -(int)(y * 100), "Buildings");
        }
        Put("units/ship_merchant", 5.5f, -2.5f, 0, "Buildings").Object.Add<Swaying>();
    }

    static SpriteRenderer Put(string key, float x, float y, int order, string layer, float scale = 1)
    {
        var sprite = new SceneObject(key).Add<SpriteRenderer>();
        sprite.Sprite = Sprites.Find(key);
        sprite.Order = order;
        sprite.SortingLayerId = SortingLayer.ToId(layer);
        sprite.Object.Position = new Vector3(x, y, 0);
        sprite.Object.LocalScale = new Vector3(scale, scale, 1);
        return sprite;
    }

    sealed class Swaying : Behaviour
    {
        /// <summary>
        /// Swings between -2 and 2, once in about 4.2 seconds (2π / 1.5).
        /// </summary>
        protected override void OnFrame() => Object.LocalAngle = MathF.Sin(Engine.Time.Now * 1.5f) * 2;
    }
}
