namespace Flow;

public partial class World
{
    // While a walk runs, no entity of the world changes its place: every change of an entity's types waits in its
    // command until no running walk covers the entity's old or new place. A loop lets changes happen at once and goes
    // on over the list of entities that lay ahead of it before the first one.
    public sealed partial class EntityManager
    {
        readonly List<Walk> walks = [];
        readonly List<Command?> commands = [];
        readonly Stack<Command> spareCommands = [];
        readonly List<Loop> loops = [];
        readonly Stack<Loop> spareLoops = [];
        bool isApplying;

        /// <summary>Whether changes of types wait.</summary>
        bool IsHeld => walks.Count > 0 || isApplying;

        /// <summary>Holds every entity of the world in place. A walk without a query covers no chunk.</summary>
        internal void BeginWalk(Query? query) => walks.Add(new Walk(query, chunks.Count));

        internal void EndWalk()
        {
            walks.RemoveAt(walks.Count - 1);
            if (isApplying || commands.Count == 0 && createdInWalk.Count == 0)
                return;
            FreezeLoops();
            isApplying = true;
            for (var i = 0; i < commands.Count; i++)
                if (!IsCovered(commands[i]!))
                    Apply(i);
            commands.RemoveAll(command => command == null);
            isApplying = false;
            if (walks.Count == 0)
                ReleaseCreated();
        }

        internal Loop BeginLoop(Query query)
        {
            var loop = spareLoops.Count > 0 ? spareLoops.Pop() : new Loop();
            loop.Start(query);
            loops.Add(loop);
            return loop;
        }

        internal void EndLoop(Loop loop)
        {
            loops.Remove(loop);
            spareLoops.Push(loop);
        }

        /// <summary>Comes before every change of any entity's types.</summary>
        void FreezeLoops()
        {
            if (loops.Count == 0)
                return;
            foreach (var loop in loops)
                loop.Freeze();
            loops.Clear();
        }

        Command GetCommand(Entity entity)
        {
            ref var command = ref slots[entity.Index].Command;
            if (command == null)
            {
                command = spareCommands.Count > 0 ? spareCommands.Pop() : new Command();
                command.Entity = entity;
                commands.Add(command);
            }
            return command;
        }

        /// <summary>Whether a running walk covers the entity's present place or the one it is to move to.</summary>
        bool IsCovered(Command command)
        {
            var chunk = slots[command.Entity.Index].Chunk!;
            return walks.Count > 0 && (chunk == createdInWalk || IsCovered(chunk)
                || !command.IsDestroyed && command.Types != null && IsCovered(GetChunk(command.Types)));
        }

        bool IsCovered(Chunk chunk)
        {
            foreach (var walk in walks)
                if (chunk.Age < walk.ChunkCount && walk.Query?.Matches(chunk.Archetype) == true)
                    return true;
            return false;
        }

        void Apply(int position)
        {
            var command = commands[position]!;
            commands[position] = null;
            try
            {
                if (command.IsDestroyed)
                    DestroyNow(command.Entity);
                else if (command.Types != null)
                    Settle(command);
            }
            catch (Exception exception)
            {
                Engine.Log.Error(exception.ToString());
            }
            slots[command.Entity.Index].Command = null;
            command.Reset();
            spareCommands.Push(command);
        }

        void Settle(Command command)
        {
            ref var slot = ref slots[command.Entity.Index];
            var source = slot.Chunk!;
            if (command.Types == source.Archetype)
                return;
            Move(command.Entity, ref slot, GetChunk(command.Types!));
            command.ReleaseValues(slot.Chunk!, slot.Row);
            EnterIndexes(in slot, source);
        }

        void ReleaseCreated()
        {
            while (createdInWalk.Count > 0)
            {
                var entity = createdInWalk.Entities[createdInWalk.Count - 1];
                Move(entity, ref slots[entity.Index], created);
            }
        }

        readonly record struct Walk(Query? Query, int ChunkCount);

        /// <summary>What is to become of one entity when the walks allow it.</summary>
        sealed class Command
        {
            readonly List<(ComponentTypeInfo Type, int Place)> values = [];

            public Entity Entity;
            public bool IsDestroyed;

            /// <summary>The whole set of types that the entity is to have; nothing as long as it stays the same.</summary>
            public Archetype? Types;

            /// <summary>Where the value of an added component waits; below 0 when there is none.</summary>
            public int Find(ComponentTypeInfo type)
            {
                foreach (var value in values)
                    if (value.Type == type)
                        return value.Place;
                return -1;
            }

            public int FindOrAdd(ComponentTypeInfo type)
            {
                var place = Find(type);
                if (place < 0)
                {
                    place = type.TakeWaiting();
                    values.Add((type, place));
                }
                return place;
            }

            public void ReleaseValues(Chunk? chunk, int row)
            {
                foreach (var (type, place) in values)
                    type.ReleaseWaiting(place, chunk?.Has(type.Index) == true ? chunk[type.Index] : null, row);
                values.Clear();
            }

            public void Reset()
            {
                ReleaseValues(null, 0);
                IsDestroyed = false;
                Types = null;
            }
        }
    }
}
