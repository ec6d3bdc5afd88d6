namespace Flow;

/// <summary>
/// A saved component or list element with values. Saved types without it are tags: being there is all they say.
/// </summary>
public interface ISerializable
{
    /// <summary>
    /// Names each value once, for both directions: a save writes it, a load reads it into a fresh component. Named values
    /// make an object, one unnamed value stands for the whole component, none at all is null.
    /// </summary>
    void Serialize(World.Serializer serializer);
}
