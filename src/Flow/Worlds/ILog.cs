namespace Flow;

/// <summary>
/// Hears of the changes of a world's saved state when they are asked for, whether they are made at once or wait for a
/// walk. An index names one element of a list.
/// </summary>
public interface ILog
{
    void Add(in Log.Source source, int world, ComponentType type, int index = -1);
    void Remove(in Log.Source source, int world, ComponentType type, int index = -1);
    void Set(in Log.Source source, int world, ComponentType type, int index = -1);

    /// <summary>An entity is marked to go at the end of the step.</summary>
    void DestroyPrepare(in Log.Source source, int world);
    void Destroy(in Log.Source source, int world);
    void Clear(in Log.Source source, int world);
}
