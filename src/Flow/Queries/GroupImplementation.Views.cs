/*
 * Creates and removes views in walks over queries. AddView finds the entities without a view and
 * has a Show make and add one for each; RemoveView finds those whose view has to go and has a Hide
 * run the action and then remove it. Adding and removing wait for the end of the walk, so rows
 * don't shift under the loops. An exception from a delegate ends the walk and is logged by it.
 */
namespace Flow;

public partial class World
{
    public readonly partial struct GroupImplementation<TFilter>
    {
        /// <summary>Makes a view for every entity that has none, unless it is to go or shows no views.</summary>
        public void AddView<TView>(Func<Entity, TView> make) where TView : IComponent =>
            manager.GetQuery<With<TFilter, Without<TView, DisableView, Destroy>>>().Walk(new Show<TView>(make));

        public void AddView<T1, TView>(Func<Entity, T1, TView> make) where T1 : IComponent where TView : IComponent =>
            manager.GetQuery<With<TFilter, T1, Without<TView, DisableView, Destroy>>>().Walk(new Show<T1, TView>(make));

        /// <summary>
        /// These are five conditions and With takes four at most, so the first four are nested in a
        /// With of their own.
        /// </summary>
        public void AddView<T1, T2, T3, TView>(Func<Entity, T1, T2, T3, TView> make)
            where T1 : IComponent where T2 : IComponent where T3 : IComponent where TView : IComponent =>
            manager.GetQuery<With<With<TFilter, T1, T2, T3>, Without<TView, DisableView, Destroy>>>()
                .Walk(new Show<T1, T2, T3, TView>(make));

        /// <summary>Takes the view off every entity that passes, is to go or shows no views. The action gets it while it
        /// is still there.</summary>
        public void RemoveView<TView>(Action<TView>? action) where TView : IComponent => Hide<TView>(action);

        public void RemoveView<TView>(Action<Entity, TView>? action) where TView : IComponent => Hide<TView>(action);

        /// <summary>
        /// Takes a plain Delegate, so that both forms of the action share one way.
        /// </summary>
        void Hide<TView>(Delegate? action) where TView : IComponent
        {
            // The manager gets the action even when no entity matches at the moment.
            if (action != null)
                manager.SetTeardown<TView>(action);
            // TView stands outside the WithAny: it is required in each of the three cases, so Hide
            // finds its column in every chunk.
            manager.GetQuery<With<WithAny<TFilter, DisableView, Destroy>, TView>>().Walk(new Hide<TView>(action));
        }
    }
}

readonly struct Show<TView>(Func<Entity, TView> make) : IEach where TView : IComponent
{
    /// <summary>
    /// Walk sets row to 0 before each chunk. Counting with it directly keeps it at the entity that
    /// Walk names in the log if make throws.
    /// </summary>
    public void Over(Chunk chunk, ref int row)
    {
        for (; row < chunk.Count; row++)
            chunk.Entities[row].Add(make(chunk.Entities[row]), "AddView");
    }
}

readonly struct Show<T1, TView>(Func<Entity, T1, TView> make) : IEach where T1 : IComponent where TView : IComponent
{
    public void Over(Chunk chunk, ref int row)
    {
        for (; row < chunk.Count; row++)
            chunk.Entities[row].Add(make(chunk.Entities[row], chunk.Values<T1>()[row]), "AddView");
    }
}

readonly struct Show<T1, T2, T3, TView>(Func<Entity, T1, T2, T3, TView> make) : IEach
    where T1 : IComponent where T2 : IComponent where T3 : IComponent where TView : IComponent
{
    public void Over(Chunk chunk, ref int row)
    {
        for (; row < chunk.Count; row++)
        {
            // The view is complete before Add is called, so if make throws at row 2, rows 0 and 1
            // have had their Add and row 2 gets none.
            var view = make(chunk.Entities[row], chunk.Values<T1>()[row], chunk.Values<T2>()[row], chunk.Values<T3>()[row]);
            chunk.Entities[row].Add(view, "AddView");
        }
    }
}

readonly struct Hide<TView>(Delegate? action) : IEach where TView : IComponent
{
    public void Over(Chunk chunk, ref int row)
    {
        var column = chunk[World.ComponentType<TView>.Index];
        for (; row < chunk.Count; row++)
        {
            // The action comes before Remove, as it needs the component in its column; without an
            // action the view is just removed.
            if (action != null)
                column.TearDown(action, chunk.Entities[row], row);
            chunk.Entities[row].Remove<TView>("RemoveView");
        }
    }
}
