/*
 * Keeps its values in an array that walks share until a change would disturb them. GetEnumerator
 * counts a walk on the current array, and the enumerator remembers that array and its count.
 * Changes to slots in use call Detach first, which moves the list to a copy while open walks keep
 * the old array.
 */
using System.Collections;

namespace Flow;

/// <summary>A list that may change while it is walked: a walk goes over what the list held when it began.</summary>
public sealed class SnapshotList<T> : IReadOnlyList<T>
{
    internal static readonly SnapshotList<T> Empty = new();

    T[] items = [];

    /// <summary>Walks over <see cref="items"/> as it is. They keep it when a change needs another.</summary>
    int walks;

    public int Count { get; private set; }

    public T this[int index]
    {
        get
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)index, (uint)Count, nameof(index));
            return items[index];
        }
        set
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)index, (uint)Count, nameof(index));
            Detach();
            items[index] = value;
        }
    }

    /// <summary>
    /// Does not count as a walk: later changes may show through it or go to another array, so take
    /// it anew after a change.
    /// </summary>
    public ReadOnlySpan<T> Span => items.AsSpan(0, Count);

    public int IndexOf(T item) => Array.IndexOf(items, item, 0, Count);

    public void Add(T item)
    {
        if (Count == items.Length)
            Copy(Math.Max(4, Count * 2));
        // Needs no Detach: the slot lies past the count of every walk on this array, since
        // shrinking under a walk moves to a copy.
        items[Count++] = item;
    }

    public void Insert(int index, T item)
    {
        Add(item);
        if (index == Count - 1)
            return;
        Detach();
        // Add has already raised Count. Inserting at 1 into three values makes it 4, so 4 - 1 - 1
        // = 2 values move up.
        Array.Copy(items, index, items, index + 1, Count - 1 - index);
        items[index] = item;
    }

    public void RemoveAt(int index)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)index, (uint)Count, nameof(index));
        Detach();
        Count--;
        Array.Copy(items, index + 1, items, index, Count - index);
        // Lets go of the removed value, so that the array does not keep it alive.
        items[Count] = default!;
    }

    public void Clear()
    {
        Detach();
        Array.Clear(items, 0, Count);
        Count = 0;
    }

    public Enumerator GetEnumerator()
    {
        walks++;
        return new Enumerator(this);
    }

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void Detach()
    {
        if (walks > 0)
            Copy(items.Length);
    }

    void Copy(int capacity)
    {
        var copy = new T[capacity];
        Array.Copy(items, copy, Count);
        items = copy;
        // The open walks belong to the old array, so none is on the new one.
        walks = 0;
    }

    public struct Enumerator(SnapshotList<T> list) : IEnumerator<T>
    {
        readonly T[] items = list.items;
        readonly int count = list.Count;
        int index = -1;
        SnapshotList<T>? list = list;

        public readonly T Current => items[index];
        readonly object? IEnumerator.Current => Current;

        public bool MoveNext() => ++index < count;

        public void Reset() => index = -1;

        public void Dispose()
        {
            // Counts down only if the list still uses this walk's array; after a copy the count is
            // about other walks.
            if (list?.items == items)
                list.walks--;
            list = null;
        }
    }
}
