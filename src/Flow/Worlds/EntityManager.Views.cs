namespace Flow;

public partial class World
{
    // An entity can go before the systems that take its views away have seen it. The last teardown that a view type had
    // is kept for that case, so that nothing stays on the screen.
    public sealed partial class EntityManager
    {
        readonly Dictionary<int, Delegate> teardowns = [];
        Entity tornDown;

        internal void SetTeardown<TView>(Delegate action) where TView : IComponent =>
            teardowns[ComponentType<TView>.Index] = action;

        void TearDownViews(Entity entity)
        {
            if (teardowns.Count == 0 || tornDown == entity)
                return;
            tornDown = entity;
            foreach (var (type, action) in teardowns)
            {
                ref var slot = ref slots[entity.Index];
                if (!GetTypes(in slot).Has(type) || Find(in slot, ComponentTable.Current.Infos[type]!, out var row) is not { } column)
                    continue;
                try
                {
                    column.TearDown(action, entity, row);
                }
                catch (Exception exception)
                {
                    Engine.Log.Error(exception.ToString());
                }
            }
        }

        void TearDownAllViews()
        {
            if (teardowns.Count == 0)
                return;
            BeginWalk(null);
            foreach (var chunk in chunks)
                for (var row = 0; row < chunk.Count; row++)
                    TearDownViews(chunk.Entities[row]);
            EndWalk();
        }
    }
}
