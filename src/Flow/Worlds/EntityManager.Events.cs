namespace Flow;

public partial class World
{
    public sealed partial class EntityManager
    {
        /// <summary>The events to clear at the end of the next post step, in the order in which they were first raised.</summary>
        readonly List<int> raised = [];
        readonly List<Query?> carriers = [];

        /// <summary>Takes the events of this step off all entities.</summary>
        public void CleanEvents()
        {
            if (raised.Count == 0)
                return;
            BeginWalk(null);
            try
            {
                foreach (var type in raised)
                    foreach (var chunk in carriers[-type]!.GetFilled())
                        for (var row = 0; row < chunk.Count; row++)
                            ChangeTypes(chunk.Entities[row], GetTypes(in slots[chunk.Entities[row].Index]).Without(type));
                ForgetEvents();
            }
            finally
            {
                EndWalk();
            }
        }

        internal void Raise<T>(Entity entity) where T : struct, IEvent
        {
            if (Exists(entity))
                Raise(entity, ComponentType<T>.Index);
        }

        /// <summary>Puts an event on an entity that exists; one that is there already stays.</summary>
        void Raise(Entity entity, int type)
        {
            FreezeLoops();
            ChangeTypes(entity, GetTypes(in slots[entity.Index]).With(type));
            ClearLater(type);
        }

        void ClearLater(int type)
        {
            // An entity that is to be destroyed stays so until it happens, whichever step comes first.
            if (type == ComponentType<Destroy>.Index)
                return;
            while (carriers.Count <= -type)
                carriers.Add(null);
            carriers[-type] ??= new Query(this, Condition.Parse(type));
            if (!raised.Contains(type))
                raised.Add(type);
        }

        void ForgetEvents() => raised.Clear();
    }
}
