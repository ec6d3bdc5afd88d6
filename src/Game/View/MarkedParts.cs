using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Adds what the picture beside it asks for by its marks: a mark "smoke" brings the template "Marks/smoke" to its place.
/// </summary>
public sealed class MarkedParts : Behaviour
{
    protected override void OnCreated()
    {
        if (Object.Get<SpriteRenderer>()?.Sprite is not { } sprite)
            return;
        foreach (var (name, place) in sprite.Marks)
            if (Assets.Load<SceneObject>($"Marks/{name}.prefab") is { } template)
                SceneObject.Copy(template, Object).LocalPosition = new Vector3(place, 0);
    }
}
