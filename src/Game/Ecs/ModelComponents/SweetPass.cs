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

        /// <param name="slot">The step's number, from 1.</param>
        public readonly void Event(string id, string pass_type, int slot) => GoldPass.ReportReward(Items, id, pass_type, slot);
    }

    public readonly bool UpdateRewards(int count) => UpdateRewards(count, count);

    public readonly bool UpdateRewards(int oldCount, int newCount) =>
        Game.SweetPass.IsActive ? UpdateRewards(oldCount, newCount, oldCount, newCount) : UpdateRewards(oldCount, newCount, -1, -1);

    /// <summary>Reports the steps that have been reached between the counts, and says whether any reward waits.</summary>
    public readonly bool UpdateRewards(int freeOldCount, int freeNewCount, int paidOldCount, int paidNewCount) =>
        UpdateRow(FreeReward, "free", freeOldCount, freeNewCount) | (IsActive && UpdateRow(SweetPassReward, "paid", paidOldCount, paidNewCount));

    readonly bool UpdateRow(Reward[] row, string type, int oldCount, int newCount)
    {
        var isWaiting = false;
        for (var i = 0; i < SweetPassReward.Length; i++)
        {
            if (row[i].IsReceived || Points[i] > newCount)
                continue;
            isWaiting = true;
            if (Points[i] > oldCount)
                row[i].Event("sweet_pass_step_awarded", type, i + 1);
        }
        return isWaiting;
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

/// <summary>A sweet pass is paid for, and waits for a contest.</summary>
public struct OwedSweetPass : IComponent;
