using System.Collections.ObjectModel;

namespace Flow;

/// <summary>A table whose rows can be read past its ends: there stands its first or last row, or a blank one when it is
/// empty.</summary>
public sealed class SafeList<T> : Collection<T>, IList<T>, IReadOnlyList<T> where T : new()
{
    public new T this[int index]
    {
        get => Count == 0 ? new T() : base[Math.Clamp(index, 0, Count - 1)];
        set => base[index] = value;
    }
}
