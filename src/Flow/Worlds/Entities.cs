using System.Collections;

namespace Flow;

/// <summary>Several entities. A walk goes over those that were there when it began.</summary>
public readonly struct Entities(SnapshotList<Entity>? list) : IReadOnlyCollection<Entity>
{
    public int Count => list?.Count ?? 0;

    public SnapshotList<Entity>.Enumerator GetEnumerator() => (list ?? SnapshotList<Entity>.Empty).GetEnumerator();
    IEnumerator<Entity> IEnumerable<Entity>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
