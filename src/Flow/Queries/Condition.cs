/*
 * Turns a filter type into a tree of conditions that is tested against an archetype. Parse goes
 * down through the generic arguments: a component type becomes Carries, and a group becomes All,
 * None or Any over its parts.
 */
namespace Flow;

/// <summary>What a filter type asks of an entity's set of types.</summary>
abstract class Condition
{
    public abstract bool Matches(Archetype archetype);

    /// <summary>Carries all the types of these numbers.</summary>
    public static Condition Parse(params int[] types) => new All([.. types.Select(type => new Carries(type))]);

    /// <summary>Nothing for a filter that every entity passes.</summary>
    public static Condition? Parse(Type filter)
    {
        // Null means no condition, so callers must take it as a match, as KeyIndex.Covers does.
        if (filter == typeof(Empty))
            return null;
        if (!typeof(IFilterGroup).IsAssignableFrom(filter))
            return new Carries(ComponentTable.Current.IndexOf(filter));
        var arguments = filter.GetGenericArguments();
        // A single part needs no All around it, and an empty one stays null.
        if (arguments.Length == 1 && typeof(IWith).IsAssignableFrom(filter))
            return Parse(arguments[0]);
        // An empty argument counts as absent, also beside alternatives.
        var parts = arguments.Select(Parse).OfType<Condition>().ToArray();
        // With no parts left, All and None pass everything and Any passes nothing.
        return typeof(IWith).IsAssignableFrom(filter) ? new All(parts)
            : typeof(IWithout).IsAssignableFrom(filter) ? new None(parts)
            : new Any(parts);
    }

    sealed class Carries(int type) : Condition
    {
        public override bool Matches(Archetype archetype) => archetype.Has(type);
    }

    sealed class All(Condition[] parts) : Condition
    {
        public override bool Matches(Archetype archetype)
        {
            foreach (var part in parts)
                if (!part.Matches(archetype))
                    return false;
            return true;
        }
    }

    sealed class Any(Condition[] parts) : Condition
    {
        public override bool Matches(Archetype archetype)
        {
            foreach (var part in parts)
                if (part.Matches(archetype))
                    return true;
            return false;
        }
    }

    sealed class None(Condition[] parts) : Condition
    {
        /// <summary>
        /// One matching part is enough to reject: with parts for A and B, an archetype that has
        /// only A fails.
        /// </summary>
        readonly Any any = new(parts);
        public override bool Matches(Archetype archetype) => !any.Matches(archetype);
    }
}
