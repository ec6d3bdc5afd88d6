/*
 * Parent and Settings each save as one nameless value; a local carries it by ref, and storing it
 * back makes reading work.
 */
namespace Flow;

public partial record struct Parent : ISerializable
{
    public void Serialize(World.Serializer serializer)
    {
        var value = Value;
        serializer.Serialize(ref value);
        Value = value;
    }
}

public partial record struct Settings : ISerializable
{
    public void Serialize(World.Serializer serializer)
    {
        var value = Value;
        serializer.Serialize(ref value);
        Value = value;
    }
}
