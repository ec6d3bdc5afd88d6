namespace VazuZududuv;

/// <summary>A running period of the gold pass. Steps unlock by points; the last threshold also unlocks the final rewards.</summary>
public partial struct GoldPass : IComponent, ISerializable
{
    public bool IsGoldPass;
    public DateTime DailyEndTime;
    public DateTime EndTime;
    public DateTime EnergyTime;
    public List<int> Points;
    public Reward[] FreeReward;
    public Reward[] GoldPassReward;
    public Reward FreeFinalReward;
    public Reward GoldPassFinalReward;

    /// <summary>What is taken from the player when the period ends.</summary>
    public ItemsSet? RemoveItems;
    public bool HasNewRewards;
    public bool ShowTutorial;

    public partial struct Reward
    {
        /// <summary>The player has taken it.</summary>
        public bool IsReceived;
        public ItemsSet Items;
    }

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref IsGoldPass, "IsGoldPass");
        serializer.Serialize(ref DailyEndTime, "DailyEndTime");
        serializer.Serialize(ref EndTime, "EndTime");
        serializer.Serialize(ref EnergyTime, "EnergyTime");
        serializer.Serialize(ref Points, "Points");
        serializer.Serialize(ref FreeReward, "FreeReward");
        serializer.Serialize(ref FreeFinalReward, "FreeFinalReward");
        serializer.Serialize(ref GoldPassReward, "GoldPassReward");
        serializer.Serialize(ref GoldPassFinalReward, "FinalReward");
        serializer.Serialize(ref RemoveItems, "RemoveItems");
        serializer.Serialize(ref HasNewRewards, "HasNewRewards");
        serializer.Serialize(ref ShowTutorial, "ShowTutorial");
    }
}
