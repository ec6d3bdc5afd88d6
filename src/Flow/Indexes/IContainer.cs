namespace Flow;

public partial class World
{
    /// <summary>Told by its world of the entities that pass the filter and carry the key component.</summary>
    public interface IContainer
    {
        Filter Filter { get; }
        void Clear();
    }

    public interface IContainer<T> : IContainer
    {
        void Add(T key, Entity value);
        void Remove(T key, Entity value);
    }
}
