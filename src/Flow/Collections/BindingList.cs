/*
 * Wraps a List and reports each change to the listeners of OnChanged. Every change is made first
 * and then passed to Tell, so a listener already sees the new state. Add and Remove go through
 * Insert and RemoveAt and so report once.
 */
using System.Collections;

namespace Flow;

public enum BindingChangedType { Added, Changed, Removed, Cleared }

public delegate void BindingListListChangedDelegate<T>(BindingChangedType type, T key);

/// <summary>A list that tells of each change right after it.</summary>
public sealed class BindingList<T> : IList<T>, IReadOnlyList<T>
{
    readonly List<T> list = [];

    /// <summary>With the position of the change; 0 when the list was cleared. A listener that fails is logged and does
    /// not keep the others from hearing.</summary>
    public event BindingListListChangedDelegate<int>? OnChanged;

    public int Count => list.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => list[index];
        set
        {
            list[index] = value;
            // Tells even when the new value equals the old one.
            Tell(BindingChangedType.Changed, index);
        }
    }

    public void Add(T item) => Insert(Count, item);

    public void Insert(int index, T item)
    {
        list.Insert(index, item);
        Tell(BindingChangedType.Added, index);
    }

    public void RemoveAt(int index)
    {
        list.RemoveAt(index);
        // The index is where the item stood; by now the next item, if any, has moved there.
        Tell(BindingChangedType.Removed, index);
    }

    public bool Remove(T item)
    {
        var index = IndexOf(item);
        // Only the first equal item goes; when there is none, nobody is told.
        if (index >= 0)
            RemoveAt(index);
        return index >= 0;
    }

    public void Clear()
    {
        list.Clear();
        Tell(BindingChangedType.Cleared, 0);
    }

    public bool Contains(T item) => list.Contains(item);
    public int IndexOf(T item) => list.IndexOf(item);
    public void CopyTo(T[] array, int arrayIndex) => list.CopyTo(array, arrayIndex);
    public IEnumerator<T> GetEnumerator() => list.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void Tell(BindingChangedType type, int index)
    {
        if (OnChanged == null)
            return;
        // Calls the listeners one by one, as a plain invoke would end at the first that throws. If
        // a listener changes the list, that change reaches everyone before the later listeners
        // hear of this one, so their index may no longer fit.
        foreach (var listener in Delegate.EnumerateInvocationList(OnChanged))
            try
            {
                listener(type, index);
            }
            catch (Exception exception)
            {
                Engine.Log.Exception(exception);
            }
    }
}
