/*
 * Offers the entities behind a filter in two ways, both on queries that the manager hands out by
 * filter type. ForeachDeprecated passes an Each to Query.Walk, which runs it over whole chunks.
 * Foreach is a loop over Enumerate, whose enumerator copes with changes by writing down the
 * entities ahead. Wherever components are read, their types join the filter, so a chunk of the
 * query has an array for each.
 */
namespace Flow;

public partial class World
{
    /// <summary>
    /// The entities of one world that pass a filter. <c>ForeachDeprecated</c> holds all entities of the world in place:
    /// changes of their types wait for its end, and an exception ends it and goes to the error log.
    /// <c>Foreach</c> and <c>Enumerate</c> let changes happen at once and exceptions through.
    /// </summary>
    public readonly partial struct GroupImplementation<TFilter> where TFilter : IFilter
    {
        readonly EntityManager manager;

        internal GroupImplementation(EntityManager manager) => this.manager = manager;

        /// <summary>
        /// GetFilled drops chunks that have become empty, so a single chunk left means at least one
        /// entity.
        /// </summary>
        public bool HasEntities() => manager.GetQuery<TFilter>().GetFilled().Length > 0;
        /// <summary>
        /// Adds up the counts of the chunks and doesn't visit the entities.
        /// </summary>
        public int GetCount() => manager.GetQuery<TFilter>().GetCount();

        public void ForeachDeprecated(Action<Entity> action) =>
            manager.GetQuery<TFilter>().Walk(new Each<TFilter>(action));

        /// <summary>
        /// Each takes two actions and calls the one that isn't null: here the second, which goes
        /// without the entity.
        /// </summary>
        public void ForeachDeprecated<T1>(Action<T1> action) where T1 : IComponent =>
            manager.GetQuery<With<TFilter, T1>>().Walk(new Each<TFilter, T1>(null, action));

        /// <summary>
        /// The action is the first of the two here, so Each passes the entity along with the value.
        /// </summary>
        public void ForeachDeprecated<T1>(Action<Entity, T1> action) where T1 : IComponent =>
            manager.GetQuery<With<TFilter, T1>>().Walk(new Each<TFilter, T1>(action, null));

        public void ForeachDeprecated<T1, T2>(Action<T1, T2> action) where T1 : IComponent where T2 : IComponent =>
            manager.GetQuery<With<TFilter, T1, T2>>().Walk(new Each<TFilter, T1, T2>(null, action));

        public void ForeachDeprecated<T1, T2>(Action<Entity, T1, T2> action) where T1 : IComponent where T2 : IComponent =>
            manager.GetQuery<With<TFilter, T1, T2>>().Walk(new Each<TFilter, T1, T2>(action, null));

        public void ForeachDeprecated<T1, T2, T3>(Action<T1, T2, T3> action)
            where T1 : IComponent where T2 : IComponent where T3 : IComponent =>
            manager.GetQuery<With<TFilter, T1, T2, T3>>().Walk(new Each<TFilter, T1, T2, T3>(null, action));

        public void ForeachDeprecated<T1, T2, T3>(Action<Entity, T1, T2, T3> action)
            where T1 : IComponent where T2 : IComponent where T3 : IComponent =>
            manager.GetQuery<With<TFilter, T1, T2, T3>>().Walk(new Each<TFilter, T1, T2, T3>(action, null));

        /// <summary>
        /// The filter and four components make five conditions, one more than With takes, hence the
        /// nesting. Each has a single action here, with the entity.
        /// </summary>
        public void ForeachDeprecated<T1, T2, T3, T4>(Action<Entity, T1, T2, T3, T4> action)
            where T1 : IComponent where T2 : IComponent where T3 : IComponent where T4 : IComponent =>
            manager.GetQuery<With<With<TFilter, T1, T2, T3>, T4>>().Walk(new Each<TFilter, T1, T2, T3, T4>(action));

        /// <summary>
        /// The foreach disposes the enumerator even when the action throws, so the loop's place is
        /// given back before the exception reaches the caller.
        /// </summary>
        public void Foreach(Action<Entity> action)
        {
            foreach (var entity in Enumerate())
                action(entity);
        }

        /// <summary>
        /// Rows reads the entity with each component; it is dropped here.
        /// </summary>
        public void Foreach<T1>(Action<T1> action) where T1 : IComponent
        {
            foreach (var (_, component) in Enumerate<T1>())
                action(component);
        }

        /// <summary>
        /// After a change of structure within the action, entities are checked only for T1 and T2,
        /// not for the whole filter: one that stops passing TFilter but keeps both still gets its
        /// turn.
        /// </summary>
        public void Foreach<T1, T2>(Action<Entity, T1, T2> action) where T1 : IComponent where T2 : IComponent
        {
            foreach (var (entity, component1, component2) in Enumerate<T1, T2>())
                action(entity, component1, component2);
        }

        public void Foreach<T1, T2, T3>(Action<Entity, T1, T2, T3> action)
            where T1 : IComponent where T2 : IComponent where T3 : IComponent
        {
            foreach (var (entity, component1, component2, component3) in Enumerate<T1, T2, T3>())
                action(entity, component1, component2, component3);
        }

        /// <summary>
        /// Only picks the query. The loop begins with GetEnumerator, so the result can be looped
        /// over more than once and finds the entities of that moment.
        /// </summary>
        public Enumerable<Entity, Rows> Enumerate() => new(manager.GetQuery<TFilter>());

        public Enumerable<(Entity Entity, T1 Component1), Rows<T1>> Enumerate<T1>() where T1 : IComponent =>
            new(manager.GetQuery<With<TFilter, T1>>());

        public Enumerable<(Entity Entity, T1 Component1, T2 Component2), Rows<T1, T2>> Enumerate<T1, T2>()
            where T1 : IComponent where T2 : IComponent =>
            new(manager.GetQuery<With<TFilter, T1, T2>>());

        /// <summary>
        /// The query asks for the same components that Rows reads; if the two differed, Enter would
        /// refuse chunks and their entities would be left out silently.
        /// </summary>
        public Enumerable<(Entity Entity, T1 Component1, T2 Component2, T3 Component3), Rows<T1, T2, T3>> Enumerate<T1, T2, T3>()
            where T1 : IComponent where T2 : IComponent where T3 : IComponent =>
            new(manager.GetQuery<With<TFilter, T1, T2, T3>>());
    }
}
