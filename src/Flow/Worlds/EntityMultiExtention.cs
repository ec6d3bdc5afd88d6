using System.Runtime.CompilerServices;

namespace Flow;

public static class EntityMultiExtention
{
    /// <summary>Appends an element to the entity's list of <typeparamref name="T"/>, which comes with its first element.</summary>
    public static void Add<T>(this Entity entity, T component,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
        where T : IMultiComponent => throw new NotImplementedException();
}
