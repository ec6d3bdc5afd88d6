namespace Flow;

/// <summary>A filter as a value. By default it lets every entity pass.</summary>
public readonly struct Filter
{
    readonly Type? type;

    Filter(Type type) => this.type = type;

    public static Filter Create<T>() where T : IFilter => new(typeof(T));

    public Type Type => type ?? typeof(Empty);
}
