using System.Collections;
using System.Runtime.CompilerServices;

namespace Flow;

/// <summary>
/// The list of <typeparamref name="T"/> on an entity. It always shows what the entity holds now: an entity without the
/// list has no elements, and gets the list with the first one. A walk goes over the elements that were there when it
/// began.
/// </summary>
public readonly struct Multi<T> : IComponent, IList<T>, IReadOnlyList<T> where T : IMultiComponent
{
    readonly Entity entity;

    public Multi(Entity entity) => this.entity = entity;

    /// <summary>The form in which a chunk stores the list.</summary>
    internal Multi(Entity entity, SnapshotList<T> elements) : this(entity) => Elements = elements;

    internal SnapshotList<T>? Elements { get; }

    public int Count => Find()?.Count ?? 0;

    /// <exception cref="ArgumentOutOfRangeException">There is no element at the index.</exception>
    /// <exception cref="InvalidOperationException">Reading from an entity without the list.</exception>
    public T this[int index,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0]
    {
        get => Manager is { } manager
            ? manager.GetMultiComponent<T>(entity, index)
            : throw new InvalidOperationException("The entity's world is gone");
        set => entity.Record(member, file, line)?.SetMultiComponent(entity, index, value);
    }

    public bool IsReadOnly => false;

    public void CopyTo(T[] array, int arrayIndex) => Find()?.Span.CopyTo(array.AsSpan(arrayIndex));

    public int IndexOf(T item) => Find()?.IndexOf(item) ?? -1;
    public bool Contains(T item) => IndexOf(item) >= 0;

    public void Add(T item,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0) =>
        entity.Add(item, member, file, line);

    public void Insert(int index, T item,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0) =>
        entity.Record(member, file, line)?.InsertMultiComponent(entity, index, item);

    public void RemoveAt(int index,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0) =>
        entity.Record(member, file, line)?.RemoveAtMultiComponent<T>(entity, index);

    /// <summary>Removes the first element that is equal.</summary>
    public bool Remove(T item,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0) =>
        entity.Remove(item, member, file, line);

    /// <summary>Removes the list as a whole.</summary>
    public void Clear(
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0) =>
        entity.Remove<Multi<T>>(member, file, line);

    // Through the standard interfaces the caller is unknown: the change log names this file.
    T IReadOnlyList<T>.this[int index] => this[index];
    T IList<T>.this[int index] { get => this[index]; set => this[index] = value; }
    void ICollection<T>.Add(T item) => Add(item);
    void IList<T>.Insert(int index, T item) => Insert(index, item);
    void IList<T>.RemoveAt(int index) => RemoveAt(index);
    bool ICollection<T>.Remove(T item) => Remove(item);
    void ICollection<T>.Clear() => Clear();

    public SnapshotList<T>.Enumerator GetEnumerator() => (Find() ?? SnapshotList<T>.Empty).GetEnumerator();
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    World.EntityManager? Manager => World.EntityManager.Find(entity.WorldIndex);

    SnapshotList<T>? Find() => Manager?.FindElements<T>(entity);
}
