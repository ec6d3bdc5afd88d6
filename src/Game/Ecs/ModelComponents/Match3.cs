namespace VazuZududuv;

/// <summary>The friends and the popularity of the building where the player plays match-3.</summary>
public struct Match3 : IComponent, ISerializable
{
    /// <summary>The popularity level, counted from 0.</summary>
    public int Level;

    /// <summary>In the order in which the player met them.</summary>
    public List<Friend>? Friends;

    public sealed class Friend
    {
        public string? ID;
        public int Level;
        public int Points;

        /// <summary>The requirements of the current level that are paid, by their place.</summary>
        [Newtonsoft.Json.JsonProperty(NullValueHandling = Newtonsoft.Json.NullValueHandling.Include)]
        public List<int>? ComplateIndices;
    }

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Level, "Level");
        serializer.Serialize(ref Friends, "Friends");
    }
}
