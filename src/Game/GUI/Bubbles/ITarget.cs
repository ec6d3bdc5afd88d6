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

public sealed class TargetVector3Position(Vector3 target) : ITarget
{
    public Vector3 GetPosition() => target;
    public bool IsValid() => true;
}
