using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Adds what the picture beside it asks for by its marks: a mark "smoke" brings the template "Marks/smoke" to its place.
/// Those that begin with "work_" are gathered in a <see cref="BuildingSessionView"/>, and show only while the building works.
/// </summary>
public sealed class MarkedParts : Behaviour
{
    protected override void OnCreated()
    {
        if (Object.Get<SpriteRenderer>()?.Sprite is not { } sprite)
            return;
        BuildingSessionView? work = null;
        foreach (var (name, place) in sprite.Marks)
            if (Assets.Load<SceneObject>($"Marks/{name}.prefab") is { } template)
            {
                var parent = name.StartsWith("work_", StringComparison.Ordinal) ? (work ??= new SceneObject("Work", Object).Add<BuildingSessionView>()).Object : Object;
                SceneObject.Copy(template, parent).LocalPosition = new Vector3(place, 0);
            }
        work?.StopSession();
    }
}
