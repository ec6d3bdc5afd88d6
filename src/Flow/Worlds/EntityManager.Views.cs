namespace Flow;

public partial class World
{
    // An entity can go before the systems that take its views away have seen it. The last teardown that a view type had
    // is kept for that case, so that nothing stays on the screen.
    public sealed partial class EntityManager
    {
        readonly List<(ComponentTypeInfo Type, Delegate Action)> teardowns = [];
        Entity tornDown;

        internal void SetTeardown<TView>(Delegate action) where TView : IComponent
        {
            var type = ComponentType<TView>.Info!;
            for (var i = 0; i < teardowns.Count; i++)
                if (teardowns[i].Type == type)
                {
                    teardowns[i] = (type, action);
                    return;
                }
            teardowns.Add((type, action));
        }

        void TearDownViews(Entity entity)
        {
            if (teardowns.Count == 0 || tornDown == entity)
                return;
            tornDown = entity;
            // An action may destroy the entity itself.
            for (var i = 0; i < teardowns.Count && Exists(entity); i++)
                TearDownView(entity, teardowns[i].Type, teardowns[i].Action);
        }

        void TearDownView(Entity entity, ComponentTypeInfo type, Delegate action)
        {
            ref var slot = ref slots[entity.Index];
            if (!GetTypes(in slot).Has(type.Index) || Find(in slot, type, out var row) is not { } column)
                return;
            BeginWalk(null);
            try
            {
                column.TearDown(action, entity, row);
            }
            catch (Exception exception)
            {
                Engine.Log.Error(exception.ToString());
            }
            finally
            {
                EndWalk();
            }
        }

        void TearDownAllViews()
        {
            if (teardowns.Count == 0)
                return;

            // A view that goes takes its parts off the entity, which moves that to another chunk, maybe a new one.
            var entities = new List<Entity>();
            foreach (var chunk in chunks)
                for (var row = 0; row < chunk.Count; row++)
                    entities.Add(chunk.Entities[row]);
            BeginWalk(null);
            foreach (var entity in entities)
                TearDownViews(entity);
            EndWalk();
        }
    }
}
