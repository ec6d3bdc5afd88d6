namespace Flow;

/// <summary>Calls back when an entity carries an event together with its component, so that a dialog need not walk
/// queries.</summary>
public static class EntityListener
{
    static readonly Dictionary<(ComponentType Component, ComponentType Event, int World), Listener> listeners = [];

    /// <summary>In the order in which they were made.</summary>
    static readonly List<Listener> all = [];

    /// <summary>The action runs at every step and post step that finds the entity so, until the event is gone.</summary>
    public static void Register(Entity entity, ComponentType component, ComponentType e, Action<Entity>? action)
    {
        if (action == null || entity.IsNull || e.Index == 0 || World.EntityManager.Find(entity.WorldIndex) is not { } manager)
            return;
        if (!listeners.TryGetValue((component, e, entity.WorldIndex), out var listener))
        {
            listener = new Listener(new Query(manager, Condition.Parse([component.Index, e.Index])));
            listeners.Add((component, e, entity.WorldIndex), listener);
            all.Add(listener);
        }
        listener.Actions.Add(entity, action);
    }

    /// <summary>Takes back one registration of an equal action. It is not called again, not even in a round that has begun.</summary>
    public static void UnRegister(Entity entity, ComponentType component, ComponentType e, Action<Entity> action)
    {
        if (listeners.TryGetValue((component, e, entity.WorldIndex), out var listener))
            listener.Actions.Remove(entity, action);
    }

    internal static void Forget(int world)
    {
        foreach (var (description, listener) in listeners)
            if (description.World == world)
            {
                listeners.Remove(description);
                all.Remove(listener);
                listener.Actions.Clear();
            }
    }

    public static void UnregisterAll()
    {
        foreach (var listener in all)
            listener.Actions.Clear();
        listeners.Clear();
        all.Clear();
    }

    public static void Listen()
    {
        for (var i = 0; i < all.Count; i++)
            all[i].Listen();
    }

    sealed class Listener(Query query)
    {
        readonly List<(Entity Entity, Action<Entity> Action)> due = [];

        public MultiDictionary<Entity, Action<Entity>> Actions { get; } = new();

        public void Listen()
        {
            // Actions may change entities and registrations, and may listen again themselves.
            var first = due.Count;
            foreach (var chunk in query.GetFilled())
                for (var row = 0; row < chunk.Count; row++)
                    if (Actions.TryGetValue(chunk.Entities[row], out SnapshotList<Action<Entity>>? actions))
                        foreach (var action in actions.Span)
                            due.Add((chunk.Entities[row], action));
            for (var i = first; i < due.Count; i++)
                if (Actions.Contains(due[i].Entity, due[i].Action))
                    Call(due[i].Entity, due[i].Action);
            due.RemoveRange(first, due.Count - first);
        }

        static void Call(Entity entity, Action<Entity> action)
        {
            try
            {
                action(entity);
            }
            catch (Exception exception)
            {
                Engine.Log.Error(exception.ToString());
            }
        }
    }
}
