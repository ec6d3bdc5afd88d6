using System.Numerics;

namespace VazuZududuv;

/// <summary>Keeps the clouds of the map round in the picture of their own camera, however wide they are drawn.</summary>
public sealed class MapCloudsView : Behaviour
{
    [Field] SceneObject? clouds;

    protected override void OnCreated()
    {
        if (clouds != null)
            Object.Get<Camera>()?.Stretch *= new Vector2(clouds.LocalScale.Y / clouds.LocalScale.X, 1);
    }
}
