namespace Flow;

public partial class World
{
    /// <summary>The entities of one world.</summary>
    public sealed class EntityManager
    {
        static readonly List<EntityManager> managers = [];

        public static IReadOnlyList<EntityManager> Managers => managers;

        public int Index { get; }

        public bool Loaded { get; internal set; }

        /// <summary>Every set of types in use, oldest first.</summary>
        internal IReadOnlyList<Chunk> Chunks => throw new NotImplementedException();

        public bool TryGet(Guid id, out Entity entity) => throw new NotImplementedException();

        /// <summary>Creates an entity with that identity; an identity in use gives the null entity and an error in the log.</summary>
        public Entity CreateEntity(Guid id) => throw new NotImplementedException();
    }
}
