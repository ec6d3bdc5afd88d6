using System.Runtime.CompilerServices;

namespace Flow;

/// <summary>Changes an entity's list of <see cref="IMultiComponent"/> elements by value.</summary>
public static class EntityMultiExtention
{
    /// <summary>Appends an element. The first one brings the list.</summary>
    public static void Add<T>(this Entity entity, T component,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
        where T : IMultiComponent => entity.Record(member, file, line)?.AddMultiComponent(entity, component);

    /// <summary>Removes the first element that is equal. The last one takes the list along.</summary>
    public static bool Remove<T>(this Entity entity, T component,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
        where T : IMultiComponent => entity.Record(member, file, line)?.RemoveMultiComponent(entity, component) == true;
}
