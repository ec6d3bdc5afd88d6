namespace Flow;

/// <summary>How one saved component type is written and read.</summary>
public class SerializableComponentTypeInfo(string name)
{
    /// <summary>The member name in a saved entity.</summary>
    public string Name { get; } = name;
}
