using Engine;

namespace Flow;

/// <summary>Authored content: a set of components under an identity, from which a settings entity is made.</summary>
public class SettingsObject : DataAsset
{
    [Field] public Guid Guid { get; set; }
    [Field] public List<IComponent> Components { get; set; } = [];

    /// <summary>Makes the entity. Of two components of one type it gets the first.</summary>
    public Entity CreateEntity(World world)
    {
        var entity = world.CreateEntity();
        foreach (var component in Components)
        {
            var type = ComponentType.Get(component.GetType());
            if (!entity.Has(type))
                world.Manager.AddComponent(entity, type, component);
        }
        entity.Add(new Settings(Guid));
        return entity;
    }

    public bool Has<T>() => Components.Any(component => component is T);

    public bool Match<T>(out T? value)
    {
        value = Components.OfType<T>().FirstOrDefault();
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
