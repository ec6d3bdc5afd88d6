namespace Flow;

/// <summary>What a query filter may name: components, events, and filters themselves.</summary>
public interface IFilter;

/// <summary>A value or object that an entity carries at most once.</summary>
public interface IComponent : IFilter;

/// <summary>An element of a list on an entity, seen as <see cref="Multi{T}"/>.</summary>
public interface IMultiComponent;

/// <summary>A component that shows the entity to the player.</summary>
public interface IViewComponent : IComponent;

/// <summary>One of several views of a kind that an entity has.</summary>
public interface IMultiViewComponent : IMultiComponent;
