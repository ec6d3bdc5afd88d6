using Engine;

namespace Flow;

/// <summary>Called when the pool takes back the object that the behaviour is on, or below.</summary>
public interface IPoolRecycleHandler
{
    void OnPoolRecycled();
}

/// <summary>
/// Keeps objects that come and go all the time, by the template that they are copies of. What it hands out stands as its
/// template does; everything else about it is as it was left.
/// </summary>
public static class Pool
{
    /// <summary>Marks an object that the pool made.</summary>
    public sealed class Component : Behaviour
    {
        internal SceneObject? Template;
        internal bool IsHandedOut;
        internal IPoolRecycleHandler[] RecycleHandlers = [];
    }

    static readonly Dictionary<SceneObject, Stack<Component>> pools = [];
    static readonly List<Component> returned = [];
    static SceneObject? cache;

    /// <summary>An active instance, below <paramref name="parent"/> or at the top of the scene.</summary>
    public static SceneObject GetInstance(SceneObject template, SceneObject? parent)
    {
        if (pools.TryGetValue(template, out var idle))
            while (idle.TryPop(out var component))
                if (component.Exists())
                    return Reuse(component, template, parent);
        return Create(template, parent);
    }

    /// <summary>The same for the object that holds a behaviour; gives that of the instance.</summary>
    public static T GetInstance<T>(T template, SceneObject? parent) where T : Behaviour => GetInstance(template.Object, parent).Get<T>()!;

    static SceneObject Reuse(Component component, SceneObject template, SceneObject? parent)
    {
        var instance = component.Object;
        component.IsHandedOut = true;
        instance.Parent = parent;
        if (template.Gui is { } rect)
            instance.Gui!.CopyFrom(rect);
        else
            instance.LocalPosition = template.LocalPosition;
        instance.LocalAngles = template.LocalAngles;
        instance.LocalScale = template.LocalScale;
        instance.Active = true;
        return instance;
    }

    static SceneObject Create(SceneObject template, SceneObject? parent)
    {
        var instance = SceneObject.Copy(template, parent);
        var component = instance.GetOrAdd<Component>();
        (component.Template, component.IsHandedOut) = (template, true);
        component.RecycleHandlers = [.. instance.GetAllInChildren<IPoolRecycleHandler>(includeInactive: true)];
        return instance;
    }

    public static void RecycleInstance(Behaviour? behaviour)
    {
        if (behaviour.Exists())
            RecycleInstance(behaviour.Object);
    }

    /// <summary>
    /// Takes an object back, and each pooled one below it for itself. What the pool didn't make is destroyed. Nothing
    /// happens for an object that is back already.
    /// </summary>
    public static void RecycleInstance(SceneObject? instance)
    {
        if (!instance.Exists())
            return;
        // A handler may give further objects back.
        var first = returned.Count;
        instance.GetAllInChildren(returned, includeInactive: true);
        var last = returned.Count;
        for (var i = first; i < last; i++)
            Take(returned[i]);
        returned.RemoveRange(first, last - first);
        if (instance.Get<Component>() is not { Template: not null })
            instance.Destroy();
    }

    static void Take(Component component)
    {
        if (!component.IsHandedOut || component.IsDestroyed)
            return;
        component.IsHandedOut = false;
        var instance = component.Object;
        Animation.StopAnimations(instance);
        foreach (var handler in component.RecycleHandlers)
            handler.OnPoolRecycled();
        instance.Active = false;
        if (!cache.Exists())
            cache = new SceneObject("Pool") { KeepAcrossScenes = true };
        instance.Parent = cache;
        if (!pools.TryGetValue(component.Template!, out var idle))
            pools.Add(component.Template!, idle = new Stack<Component>());
        idle.Push(component);
    }

    /// <summary>Destroys everything that waits. What is out comes back as before.</summary>
    public static void Clear()
    {
        pools.Clear();
        if (cache.Exists())
            cache.DestroyChildren();
    }
}
