using Engine;
using Flow.Internal;

namespace Flow;

/// <summary>Authored content: a set of components under an identity, from which a settings entity is made.</summary>
public class SettingsObject : DataAsset
{
    [Field] public Guid Guid { get; set; }
    [Field] public List<IComponent> Components { get; set; } = [];

    IEnumerable<ComponentContainer> Containers => Components.Select(component => new ComponentContainer(component));

    /// <summary>Makes the entity. Of two components of one type it gets the first.</summary>
    public Entity CreateEntity(World world)
    {
        var entity = world.CreateEntity();
        foreach (var container in Containers)
            container.AddComponent(entity);
        entity.Add(new Settings(Guid));
        return entity;
    }

    public bool Has<T>() => Containers.Any(container => container.Is<T>());

    public bool Match<T>(out T? value)
    {
        foreach (var container in Containers)
            if (container.GetComponent(out value))
                return true;
        value = default;
        return false;
    }

    /// <summary>Whether the content may list components of that type.</summary>
    public virtual bool IsComponentType(Type type) => true;

    /// <summary>The folder among the settings in which objects of this kind lie; empty when any will do.</summary>
    public virtual string GetAssetFolder() => "";

    /// <summary>One entry of the list. An entry without a component is passed over.</summary>
    public readonly struct ComponentContainer(object? value)
    {
        public bool IsExist => value is IComponent;

        public bool Is<T>() => value is T;

        public bool GetComponent<T>(out T? component)
        {
            component = value is T found ? found : default;
            return Is<T>();
        }

        /// <summary>An entity that has a component of this type keeps its own.</summary>
        public void AddComponent(Entity entity)
        {
            if (!IsExist)
                return;
            var type = ComponentType.Get(value!.GetType());
            if (!entity.Has(type))
                World.EntityManager.Find(entity.WorldIndex)!.AddComponent(entity, type, (IComponent)value);
        }
    }
}

/// <summary>Takes only components that are a <typeparamref name="T1"/>; the longer forms take those of any kind they name.</summary>
public class SettingsObject<T1> : EditableSettingsObject
{
    public override bool IsComponentType(Type type) => type.IsAssignableTo(typeof(T1));
}

public class SettingsObject<T1, T2> : SettingsObject<T1>
{
    public override bool IsComponentType(Type type) => base.IsComponentType(type) || type.IsAssignableTo(typeof(T2));
}

public class SettingsObject<T1, T2, T3> : SettingsObject<T1, T2>
{
    public override bool IsComponentType(Type type) => base.IsComponentType(type) || type.IsAssignableTo(typeof(T3));
}

public class SettingsObject<T1, T2, T3, T4> : SettingsObject<T1, T2, T3>
{
    public override bool IsComponentType(Type type) => base.IsComponentType(type) || type.IsAssignableTo(typeof(T4));
}
