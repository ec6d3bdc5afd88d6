using System.Numerics;
using Engine;

/// <summary>Something to look at until the game is there.</summary>
static class DemoScene
{
    public static void Start()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Background = Color.FromBytes(0x2f, 0xa7, 0xd3, 255);
        var pixel = new Texture(1, 1, [255, 255, 255, 255]);
        var square = new Sprite { Name = "square", Texture = pixel, Uv = new Rect(0, 0, 1, 1), Size = new Vector2(100) };
        for (var i = 0; i < 12; i++)
        {
            var sprite = new SceneObject($"Square {i}").Add<SpriteRenderer>();
            sprite.Sprite = square;
            sprite.Color = new Color(1, 0.9f - i * 0.05f, 0.3f + i * 0.05f, 0.8f);
            sprite.Object.Position = new Vector3(i * 0.9f - 5, MathF.Sin(i) * 2, 0);
            sprite.Object.Add<Spinner>();
        }
    }

    sealed class Spinner : Behaviour
    {
        protected override void OnFrame() => Object.LocalAngle += 60 * Engine.Time.Delta;
    }
}
