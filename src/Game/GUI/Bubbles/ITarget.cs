using System.Numerics;

namespace VazuZududuv;

/// <summary>A place in the world that an element of the interface follows.</summary>
public interface ITarget
{
    Vector3 GetPosition();
    bool IsValid();
}

/// <summary>An object, for as long as it exists.</summary>
public sealed class TargetTransform(SceneObject target) : ITarget
{
    public Vector3 GetPosition() => target.Position;
    public bool IsValid() => target.Exists();
}

/// <summary>A place over an object of the field. It stays right when the object is turned or enlarged.</summary>
/// <param name="place">From the origin of the object's view.</param>
public sealed class TargetPlace(Entity entity, Func<Entity, Size, Vector2> place) : ITarget
{
    public Vector3 GetPosition() =>
        entity.Match(out PrefabView view, out Size size) ? view.Object.Position + new Vector3(place(entity, Field.HeldSize(entity, size)), 0) : default;

    public bool IsValid() => entity.Match(out PrefabView view) && view.Exists() && entity.Has<Size>();
}

public sealed class TargetVector3Position(Vector3 target) : ITarget
{
    public Vector3 GetPosition() => target;
    public bool IsValid() => true;
}
