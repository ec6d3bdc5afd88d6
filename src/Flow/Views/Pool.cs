using Engine;

namespace Flow;

/// <summary>Keeps objects that are made and dropped all the time.</summary>
public static partial class Pool
{
    public static T GetInstance<T>(T template, SceneObject? parent) where T : Behaviour => SceneObject.Copy(template, parent);

    public static SceneObject GetInstance(SceneObject template, SceneObject? parent) => SceneObject.Copy(template, parent);

    public static void RecycleInstance(Behaviour instance) => instance.Object.Destroy();

    public static void Clear() { }
}
