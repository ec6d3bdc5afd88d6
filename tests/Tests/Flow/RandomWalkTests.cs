/*
 * Runs random operations on a Flow world and on a plain model of it, and fails as soon as the two
 * disagree. A Run owns both sides, the entity handles it has made and the loops it has left open;
 * its Step draws one operation from the seeded random, applies it to world and model, and compares
 * the entity it touched. Walks call Step again from within their action, so changes also happen in
 * the middle of a walk. Between top-level steps a query, the names container and the count of
 * logged errors are compared too.
 */
namespace Tests;

using World = Flow.World;

/// <summary>One component type, for the world and for its model.</summary>
abstract class Kind(Types type)
{
    /// <summary>
    /// The model knows components by this flag alone, while the world is reached through the
    /// abstract methods below.
    /// </summary>
    public readonly Types Type = type;
    /// <summary>
    /// Event flags that the model is to raise along with the change; they stay 0 for a kind that
    /// sets none, as Size does.
    /// </summary>
    public Types Added, Changed, Removed;

    public abstract object? Make(Random random);
    public abstract void Add(Entity entity, object? value);
    public abstract void Set(Entity entity, object? value);
    public abstract void Remove(Entity entity);
    public abstract bool Has(Entity entity);
    public abstract bool Match(Entity entity, out object? value);
}

/// <summary>
/// The flag is parsed from the type's name, so a T without a Types member of the same name throws
/// as soon as kinds is built.
/// </summary>
sealed class Kind<T>(Func<Random, T> make) : Kind(Enum.Parse<Types>(typeof(T).Name)) where T : IComponent
{
    public override object? Make(Random random) => make(random);
    public override void Add(Entity entity, object? value) => entity.Add((T)value!);
    public override void Set(Entity entity, object? value) => entity.Set((T)value!);
    public override void Remove(Entity entity) => entity.Remove<T>();
    public override bool Has(Entity entity) => entity.Has<T>();

    public override bool Match(Entity entity, out object? value)
    {
        // The component is boxed even when nothing was found, so value means something only if the
        // result is true.
        var found = entity.Match(out T component);
        value = component;
        return found;
    }
}

/// <summary>
/// Does whatever comes to mind to a world and to a simple model of it: changes, walks within walks, loops left open. The
/// two must never differ.
/// </summary>
public class RandomWalkTests : FlowTest
{
    /// <summary>
    /// Small ranges such as Next(9) make equal values come up often. A Sign is null about one time
    /// in five, so a component that is there but holds null is tried as well. IsOpen maps both
    /// adding and removing to the one flag IsOpenChanged.
    /// </summary>
    static readonly Kind[] kinds =
    [
        new Kind<Position>(random => new Position(random.Next(9), random.Next(9)))
            { Added = Types.PositionAdded, Changed = Types.PositionChanged, Removed = Types.PositionRemoved },
        new Kind<Size>(random => new Size(random.Next(9), 1)),
        new Kind<InStorage>(_ => new InStorage()),
        new Kind<IsOpen>(_ => new IsOpen()) { Added = Types.IsOpenChanged, Removed = Types.IsOpenChanged },
        new Kind<Sign>(random => random.Next(5) == 0 ? null! : new Sign("sign")),
        new Kind<Name>(random => new Name("name " + random.Next(4))),
    ];

    /// <summary>
    /// Filter is the model's side of a query; Walk, Count and Loop ask the world the same question
    /// in three ways.
    /// </summary>
    sealed record Query(Func<Types, bool> Filter, Action<Action<Entity>> Walk, Func<int> Count, Func<Loop> Loop);

    /// <param name="Reads">The components without which an entity is passed over.</param>
    sealed record Loop(Func<bool> Next, Func<Entity> Current, Action Dispose, Types Reads = 0)
    {
        /// <summary>
        /// What the model found when the loop was opened. Later changes to the world don't alter
        /// this list; StepLoop only passes over entries that can no longer be read.
        /// </summary>
        public List<Entity> Ahead = [];
        /// <summary>
        /// Index in Ahead of the entity expected next; it equals Ahead.Count once the loop is
        /// through.
        /// </summary>
        public int Position;
    }

    sealed class Run(int seed, Func<string[]> takeErrors)
    {
        /// <summary>
        /// All choices come from this one generator, so a seed repeats its run only while the order
        /// and number of draws stay the same.
        /// </summary>
        readonly Random random = new(seed);
        readonly World world = new();
        readonly WorldModel model = new();
        /// <summary>
        /// Entity.Null stays at index 0, since Clear removes from index 1 on. Pick therefore has
        /// something to draw from even before the first entity is made.
        /// </summary>
        readonly List<Entity> entities = [Entity.Null];
        readonly List<Loop> open = [];
        readonly MultiDictionaryContainer<Name> names = new(Filter.Create<Without<InStorage>>());
        Query[] queries = [];
        /// <summary>
        /// Running total of the errors taken from the log, to be held against the model's own
        /// total.
        /// </summary>
        int errors;

        /// <summary>
        /// Counts nested steps too. It also numbers the goals, so no two goals made by ChangeList
        /// carry the same number.
        /// </summary>
        public int Operations;

        public void Do(int count)
        {
            // Added while the world is still empty, so the container has to follow every name from
            // the first one on.
            world.AddContainer(names);
            // The filter type and the predicate must state the same condition, because nothing
            // derives one from the other. The last query also reads Size, so its predicate asks
            // for Size besides IsOpen.
            queries =
            [
                On<Empty>(_ => true),
                On<Size>(types => types.HasFlag(Types.Size)),
                On<With<Size, Without<Position>>>(types => types.HasFlag(Types.Size) && !types.HasFlag(Types.Position)),
                On<WithAny<Position.Changed, InStorage>>(types => types.HasFlag(Types.PositionChanged) || types.HasFlag(Types.InStorage)),
                On<Without<Sign, IsOpen>>(types => !types.HasFlag(Types.Sign) && !types.HasFlag(Types.IsOpen)),
                On<With<Created, Multi<Goal>>>(types => types.HasFlag(Types.Created) && types.HasFlag(Types.Goal)),
                On<IsOpen>(types => types.HasFlag(Types.IsOpen) && types.HasFlag(Types.Size)) with
                {
                    Walk = action => world.Group<IsOpen>().ForeachDeprecated<Size>((entity, size) => action(Check(entity, size))),
                    Count = () => world.Group<IsOpen, Size>().GetCount(),
                    Loop = () =>
                    {
                        var loop = world.Group<IsOpen>().Enumerate<Size>().GetEnumerator();
                        return new Loop(() => loop.MoveNext(), () => Check(loop.Current.Entity, loop.Current.Component1), () => loop.Dispose(), Types.Size);
                    },
                },
            ];
            // Nested steps count as well, so a run may end a little above count.
            while (Operations < count)
            {
                Step(0);
                Compare();
                CheckErrors();
            }
        }

        Query On<TFilter>(Func<Types, bool> filter) where TFilter : IFilter => new(filter,
            action => world.Group<TFilter>().ForeachDeprecated(action),
            () => world.Group<TFilter>().GetCount(),
            () =>
            {
                // The three delegates capture this one variable, so MoveNext advances the very
                // enumerator that Current reads, even if it is a struct.
                var loop = world.Group<TFilter>().Enumerate().GetEnumerator();
                return new Loop(() => loop.MoveNext(), () => loop.Current, () => loop.Dispose());
            });

        /// <summary>
        /// Holds the size the world hands out against the model's at that moment, then passes the
        /// entity on, so it can be wrapped around any use of it.
        /// </summary>
        Entity Check(Entity entity, Size size)
        {
            Assert.True(model.TryGet(entity, Types.Size, out var expected));
            Assert.Equal(expected, size);
            return entity;
        }

        void Step(int depth)
        {
            Operations++;
            // Entity, kind and value are drawn before the choice, even for operations that use
            // none of them.
            var entity = Pick();
            var kind = kinds[random.Next(kinds.Length)];
            var value = kind.Make(random);
            // A case whose condition fails falls to the next one that fits. An 8 adds a component,
            // but sets it if the entity already has one; a 25 walks, but at depth 3 opens a loop
            // instead. Within a walk 32 and 33 match nothing, and only the comparison below is
            // left.
            switch (random.Next(34))
            {
                case < 3:
                    entities.Add(world.CreateEntity());
                    model.Create(entities[^1]);
                    break;
                case 3:
                    entities.Add(world.CreateEntity(entity));
                    model.Copy(entities[^1], entity, kinds);
                    break;
                case 4 or 5:
                    entity.Destroy(imidiatly: true);
                    model.Destroy(entity);
                    break;
                case 6:
                    entity.Destroy();
                    // Unlike the immediate case above, the model only gets a Destroy event here;
                    // the entity isn't taken out of it in this step.
                    model.Raise(entity, Types.Destroy);
                    break;
                case < 12 when !model.Has(entity, kind.Type) || IsRare():
                    kind.Add(entity, value);
                    model.Add(entity, kind, value);
                    break;
                case < 17:
                    kind.Set(entity, value);
                    model.Set(entity, kind, value);
                    break;
                case < 21:
                    kind.Remove(entity);
                    model.Remove(entity, kind.Type, kind.Removed);
                    break;
                case < 25:
                    ChangeList(entity);
                    break;
                case < 27 when depth < 3:
                    Walk(queries[random.Next(queries.Length)], depth);
                    break;
                case < 29:
                    OpenLoop();
                    break;
                case < 32:
                    StepLoop();
                    break;
                // Updates come only outside of walks, though loops from OpenLoop may still be
                // open.
                case 32 when depth == 0:
                    world.Update();
                    model.Update();
                    break;
                case 33 when depth == 0:
                    world.PostUpdate();
                    model.PostUpdate();
                    // Clears now and then, and at the latest when the list has grown past 400
                    // handles, which keeps each comparison short.
                    if (random.Next(20) == 0 || entities.Count > 400)
                        Clear();
                    break;
            }
            Compare(entity);
        }

        /// <summary>Mostly one that exists, and often a young one.</summary>
        Entity Pick()
        {
            while (true)
            {
                // One time in three only the last 12 are drawn from: with 100 handles that is 88
                // to 99, with 5 it is all of them.
                var entity = entities[random.Next(random.Next(3) == 0 ? Math.Max(0, entities.Count - 12) : 0, entities.Count)];
                if (model.Exists(entity) || IsRare())
                    return entity;
            }
        }

        /// <summary>For what ends in the error log, which takes its time.</summary>
        bool IsRare() => random.Next(300) == 0;

        void Clear()
        {
            world.Clear();
            model.Clear();
            // Keeps Entity.Null and the 19 youngest handles: of 401, 381 go. The kept ones point
            // at entities from before the clearing, so Pick can still offer them on rare
            // occasions.
            entities.RemoveRange(1, Math.Max(0, entities.Count - 20));
        }

        void ChangeList(Entity entity)
        {
            var count = model.Count(entity);
            // Next(0) gives 0, so an empty list needs no special case here; RemoveAt is guarded by
            // count below, and an empty list gets a goal instead.
            var position = random.Next(count);
            switch (random.Next(4))
            {
                case 0 when count > 0:
                    new Multi<Goal>(entity).RemoveAt(position);
                    model.RemoveAt(entity, position);
                    break;
                case 1:
                    entity.Remove<Multi<Goal>>();
                    model.Remove(entity, Types.Goal);
                    break;
                default:
                    entity.Add(new Goal(Operations));
                    model.Insert(entity, model.Has(entity, Types.Goal) ? count : 0, Operations);
                    break;
            }
        }

        void Walk(Query query, int depth)
        {
            // Taken before the walk: the order and the set of entities are settled at its start,
            // whatever the nested steps do to them.
            var expected = model.Find(query.Filter);
            var position = 0;
            if (expected.Count > 0)
                model.BeginWalk(query.Filter);
            query.Walk(entity =>
            {
                // An entity too many runs past the end of expected and throws; one too few shows
                // in the count after the walk.
                Assert.Equal(expected[position++], entity);
                for (var i = random.Next(3); i > 0; i--)
                    Step(depth + 1);
            });
            if (expected.Count > 0)
                model.EndWalk();
            CheckErrors();
            Assert.Equal(expected.Count, position);
        }

        void OpenLoop()
        {
            var query = queries[random.Next(queries.Length)];
            var loop = query.Loop();
            loop.Ahead = model.Find(query.Filter);
            open.Add(loop);
        }

        void StepLoop()
        {
            if (open.Count == 0)
                return;
            var loop = open[random.Next(open.Count)];
            if (random.Next(12) == 0)
            {
                loop.Dispose();
                // Loop is a record and compared by its members, but each one holds delegates of
                // its own, so this removes the right one.
                open.Remove(loop);
                return;
            }
            // Entities that can't be read any more, or have lost what the loop reads, are passed
            // over by the world, so the model skips them first.
            while (loop.Position < loop.Ahead.Count && !model.IsReadable(loop.Ahead[loop.Position], loop.Reads))
                loop.Position++;
            // A loop that is through may be drawn again and must go on answering false.
            Assert.Equal(loop.Position < loop.Ahead.Count, loop.Next());
            if (loop.Position < loop.Ahead.Count)
                Assert.Equal(loop.Ahead[loop.Position++], loop.Current());
        }

        void Compare(Entity entity)
        {
            Assert.Equal(model.Exists(entity), entity.Exists());
            foreach (var kind in kinds)
            {
                Assert.Equal(model.Has(entity, kind.Type), kind.Has(entity));
                var isThere = model.TryGet(entity, kind.Type, out var expected);
                Assert.Equal(isThere, kind.Match(entity, out var value));
                if (isThere)
                    Assert.Equal(expected, value);
            }
            Assert.Equal(model.Has(entity, Types.PositionAdded), entity.Has<Position.Added>());
            Assert.Equal(model.Has(entity, Types.IsOpenChanged), entity.Has<IsOpen.Changed>());
            // Goals are compared in order; an entity without a list must read as an empty one.
            Assert.Equal(model.TryGet(entity, Types.Goal, out var list) ? (List<int>)list! : [], new Multi<Goal>(entity).Select(goal => goal.Number));
        }

        void Compare()
        {
            var query = queries[random.Next(queries.Length)];
            var expected = model.Find(query.Filter);
            Assert.Equal(expected.Count, query.Count());
            var loop = query.Loop();
            foreach (var entity in expected)
            {
                Assert.True(loop.Next());
                Assert.Equal(entity, loop.Current());
            }
            Assert.False(loop.Next());
            loop.Dispose();
            // The counts come first, so a name known only to the container would show as well.
            Assert.Equal(model.Names.Count, names.Count());
            foreach (var (name, entities) in model.Names)
                Assert.Equal(entities, names[new Name(name)]);
        }

        void CheckErrors()
        {
            var found = takeErrors();
            errors += found.Length;
            // Totals are compared, so an error missing now or one too many fails here; the message
            // holds only those found since the last call.
            Assert.True(errors == model.Errors, string.Join('\n', found));
        }
    }

    /// <summary>Many short lives: each world goes through other sets of types, from the first one on.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(null)]
    public void NeverDiffersFromItsModel(int? fixedSeed)
    {
        // A seed of 2 runs 2000000 to 2000099. With null the product is null too, and the start is
        // random.
        var first = fixedSeed * 1_000_000 ?? Random.Shared.Next();
        for (var seed = first; seed < first + 100; seed++)
        {
            var run = new Run(seed, TakeErrors);
            try
            {
                run.Do(1000);
            }
            catch (Exception exception)
            {
                // Names the seed, since a randomly started run could not be repeated without it.
                throw new InvalidOperationException($"Seed {seed} fails after {run.Operations} operations", exception);
            }
            // Ends the worlds of this run, so the next one doesn't start among them.
            World.DisposeAllWorlds();
        }
    }
}
