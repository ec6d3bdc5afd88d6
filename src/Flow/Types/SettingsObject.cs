using Engine;

namespace Flow;

/// <summary>Authored content: a set of components under an identity, from which a settings entity is made.</summary>
public class SettingsObject : DataAsset
{
    [Field] Guid guid;
    [Field] List<IComponent> components = [];

    public Guid Guid => guid;
    public IReadOnlyList<IComponent> Components => components;

    /// <summary>Makes the entity. Of two components of one type it gets the first.</summary>
    public Entity CreateEntity(World world)
    {
        var entity = world.CreateEntity();
        foreach (var component in components)
        {
            var type = ComponentType.Get(component.GetType());
            if (!entity.Has(type))
                world.Manager.AddComponent(entity, type, component);
        }
        entity.Add(new Settings(guid));
        return entity;
    }

    public bool Has<T>() => components.Any(component => component is T);

    public bool Match<T>(out T? value)
    {
        value = components.OfType<T>().FirstOrDefault();
        return Has<T>();
    }

    /// <summary>Whether the content may list components of that type.</summary>
    public virtual bool IsComponentType(Type type) => true;
}

/// <summary>Takes only components that are a <typeparamref name="T"/>.</summary>
public class SettingsObject<T> : SettingsObject
{
    public override bool IsComponentType(Type type) => type.IsAssignableTo(typeof(T));
}
