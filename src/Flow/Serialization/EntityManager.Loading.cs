namespace Flow;

public partial class World
{
    // An entity from a save gets all its components in one step: adding them one by one would move it on with each.
    public sealed partial class EntityManager
    {
        internal bool CanLoad => !IsHeld;

        /// <summary>The place of new entities that carry these components and are saved.</summary>
        internal Chunk PrepareLoading(IEnumerable<ComponentTypeInfo> types)
        {
            var archetype = created.Archetype.With(ComponentType<Serializable>.Index);
            foreach (var type in types)
            {
                if (archetype.Has(type.Index))
                    Engine.Log.Error($"Component {type.Type.Name} already exist");
                archetype = archetype.With(type.Index);
                if (type.AddedEvent == 0)
                    continue;
                archetype = archetype.With(type.AddedEvent);
                ClearLater(type.AddedEvent);
            }
            return GetChunk(archetype);
        }

        /// <summary>Creates an entity there. Until <see cref="EndLoading"/> its values are up to the caller.</summary>
        internal Entity BeginLoading(Guid id, Chunk chunk, out int row)
        {
            row = chunk.Count;
            return CreateEntity(id, chunk);
        }

        internal void EndLoading(Chunk chunk, int row)
        {
            foreach (var index in chunk.Indexes)
                index.Add(chunk, row);
            if (Log != null)
                foreach (var column in chunk.Columns)
                    ReportLoaded(chunk.Entities[row], column.Info);
        }

        void ReportLoaded(Entity entity, ComponentTypeInfo info)
        {
            if (LogOf(info) is not { } log)
                return;
            var type = new ComponentType(info.Index);
            log.Add(CurrentSource, Index, type);
            for (var i = 0; info.IsMulti && i < GetMultiComponentsCount(entity, type); i++)
                log.Add(CurrentSource, Index, type, i);
        }
    }
}
