namespace Flow;

/// <summary>A mark without a value. An entity carries it until the end of its world's next post step.</summary>
public interface IEvent : IFilter;

/// <summary>Raised when <typeparamref name="TComponent"/> is added. Nest it in the component to link the two.</summary>
public interface IEventAdded<TComponent> : IEvent;

/// <summary>Raised when a <typeparamref name="TComponent"/> that is there is set.</summary>
public interface IEventChanged<TComponent> : IEvent;

/// <summary>Raised when <typeparamref name="TComponent"/> is removed.</summary>
public interface IEventRemoved<TComponent> : IEvent;

/// <summary>On every entity from its birth to the end of its world's next step.</summary>
public struct Created : IEvent;

/// <summary>The entity is destroyed at the end of its world's next step.</summary>
public struct Destroy : IEvent;
