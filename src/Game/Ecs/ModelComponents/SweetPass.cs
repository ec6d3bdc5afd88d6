namespace VazuZududuv;

/// <summary>The reward track of a live event's island. Thresholds and both tracks are of one length.</summary>
public struct SweetPass : IComponent, ISerializable
{
    /// <summary>The paid track is open.</summary>
    public bool IsActive;
    public List<int> Points;
    public Reward[] FreeReward;
    public Reward[] SweetPassReward;

    /// <summary>The amount of the pass's currency that has been counted already.</summary>
    public int CurrentPoints;
    public bool HasNewRewards;
    public bool ShowTutorial;

    public struct Reward
    {
        /// <summary>The player has taken it.</summary>
        public bool IsReceived;
        public ItemsSet Items;
    }

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref IsActive, "IsSweetPass");
        serializer.Serialize(ref Points, "Points");
        serializer.Serialize(ref FreeReward, "FreeReward");
        serializer.Serialize(ref SweetPassReward, "SweetPassReward");
        serializer.Serialize(ref HasNewRewards, "HasNewRewards");
        serializer.Serialize(ref CurrentPoints, "CurrentPoints");
        serializer.Serialize(ref ShowTutorial, "ShowTutorial");
    }
}

/// <summary>Whether the player has bought the sweet pass.</summary>
public struct SweetPassGlobal : IComponent, ISerializable
{
    public bool IsActive;
    public bool ShowTutorial;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref IsActive, "IsActive");
        serializer.Serialize(ref ShowTutorial, "ShowTutorial");
    }
}
