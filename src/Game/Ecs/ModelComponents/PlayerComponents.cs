/*
 * Holds what the game remembers about the player, from name, level and avatar to clock, counters
 * and collections, as components that are saved with the world. Each Serialize serves both loading
 * and saving: the serializer gets the fields by ref and fills or writes them. The components are
 * structs, so a copy that was changed has to be set on its entity again, while a list or set
 * inside is shared between copies. The keys belong to the save format and differ from the field
 * names in places.
 */
namespace VazuZududuv;

public struct PlayerName(string value) : IComponent, ISerializable
{
    public string Value = value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);

    /// <summary>
    /// Converts outward only, so a new name goes through the constructor. A default PlayerName
    /// gives null here, although the type says string.
    /// </summary>
    public static implicit operator string(PlayerName name) => name.Value;
}

public struct PlayerLevel(int value) : IComponent, ISerializable
{
    public int Value = value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);

    public static implicit operator int(PlayerLevel level) => level.Value;
}

/// <summary>The player has reached these levels and not yet had their rewards.</summary>
public struct OwedLevels(List<int> levels) : IComponent, ISerializable
{
    /// <summary>
    /// This is the caller's own list, not a copy, so later changes to that list show here too.
    /// </summary>
    public List<int> Levels = levels;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Levels);
}

/// <summary>
/// The two Guids stand side by side in the constructor, and so do the two counts; swapped arguments
/// still compile.
/// </summary>
public struct Avatar(Guid avatarGuid, Guid frameGuid, int itemsViewed, int itemsAvailable) : IComponent, ISerializable
{
    public Guid AvatarGuid = avatarGuid;
    public Guid FrameGuid = frameGuid;
    public int ItemsViewed = itemsViewed;
    public int ItemsAvailable = itemsAvailable;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref AvatarGuid, "Avatar");
        serializer.Serialize(ref FrameGuid, "Frame");
        serializer.Serialize(ref ItemsViewed, "ItemsViewed");
        serializer.Serialize(ref ItemsAvailable, "ItemsAvailable");
    }
}

/// <summary>On the island that the player was on last.</summary>
public struct LastLocation(string value) : IComponent, ISerializable
{
    public string Value = value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);
}

/// <summary>The halves of the players that get different design data.</summary>
public enum AbGroupType { A, B }

/// <summary>
/// The group is held twice, and GroupIndex is the one that is saved. Change both together: a change
/// to Group alone is overwritten at the next Serialize, even when that one saves.
/// </summary>
public struct AbGroup(AbGroupType group) : IComponent, ISerializable
{
    public int GroupIndex = (int)group;
    public AbGroupType Group = group;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref GroupIndex);
        // Has to come after the call above, so that a loaded index reaches Group: 1 becomes B. As
        // saves hold the number, reordering AbGroupType would move players to another group.
        Group = (AbGroupType)GroupIndex;
    }
}

/// <summary>What the clans service remembers of the player.</summary>
public struct ServerData : IComponent, ISerializable
{
    public int ClanID;
    public long UserSearchID;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref ClanID, "ClanID");
        serializer.Serialize(ref UserSearchID, "UserSearchID");
    }
}

/// <summary>The deals of which the player's game doesn't know yet whether the server has done them.</summary>
public struct OpenDeals(List<Deal> deals) : IComponent, ISerializable
{
    public List<Deal> Deals = deals;

    public void Serialize(World.Serializer serializer) => serializer.SerializeOrNew(ref Deals);
}

/// <summary>From where the game's clock goes on after a start.</summary>
public struct GameTime(DateTime serverSideTime, DateTime serverSyncTime, DateTime currentTime, long currentTicks)
    : IComponent, ISerializable
{
    public DateTime ServerSideTime = serverSideTime;
    public DateTime ServerSyncTime = serverSyncTime;
    public DateTime CurrentTime = currentTime;
    public long CurrentTicks = currentTicks;

    /// <summary>Milliseconds by which <see cref="ServerSideTime"/> was ahead of the device's clock. Saved only when there are any.</summary>
    public long ClockLead;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref ServerSideTime, "ServerSideTime");
        serializer.Serialize(ref ServerSyncTime, "ServerSyncTime");
        serializer.Serialize(ref CurrentTime, "CurrentTime");
        serializer.Serialize(ref CurrentTicks, "CurrentTicks");
        // Reading has to ask in any case: ClockLead is 0 in a fresh struct, so a test of the value
        // alone would leave a saved lead unread. When saving, a lead of 1500 is written and 0 is
        // left out.
        if (serializer.IsReading || ClockLead != 0)
            serializer.Serialize(ref ClockLead, "ClockLead");
    }
}

/// <summary>Counters for the analytics partner.</summary>
public struct ZuviAnalyticsData : IComponent, ISerializable
{
    public int InterstitialViews;
    public int RewardedViews;
    public int TotalSessions;
    public int TotalPlaytime;
    public float Ltv;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref InterstitialViews, "zuvi-interstitials-views");
        serializer.Serialize(ref RewardedViews, "zuvi-rewarded-videos");
        serializer.Serialize(ref TotalSessions, "zuvi-total-sessions");
        serializer.Serialize(ref TotalPlaytime, "zuvi-total-playtime");
        // This key has an underscore after its prefix where the four above have a hyphen. Keep the
        // spelling, or counters already saved under it are no longer found.
        serializer.Serialize(ref Ltv, "zuvi_ltv");
    }
}

/// <summary>All the hard currency that the player ever received.</summary>
public struct TotalIncome(int hard) : IComponent, ISerializable
{
    public int Hard = hard;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Hard, "hard");
}

public struct CalendarProgress(int giftIndex, DateTime collectTime) : IComponent, ISerializable
{
    public int GiftIndex = giftIndex;
    public DateTime CollectTime = collectTime;

    public void Serialize(World.Serializer serializer)
    {
        // The key differs from the field's name, so renaming GiftIndex must leave it alone.
        serializer.Serialize(ref GiftIndex, "collectedIndex");
        serializer.Serialize(ref CollectTime, "time");
    }
}

public struct Library(HashSet<Guid> openItems, bool hasNewItems) : IComponent, ISerializable
{
    public HashSet<Guid> OpenItems = openItems;
    /// <summary>
    /// Kept by itself and not worked out from OpenItems, so code that adds an item has to set it as
    /// well.
    /// </summary>
    public bool HasNewItems = hasNewItems;

    public void Serialize(World.Serializer serializer)
    {
        serializer.SerializeOrNew(ref OpenItems, "OpenItems");
        serializer.Serialize(ref HasNewItems, "HasNewItems");
    }
}

public enum TimeEventType { AdRevenue, Draft }

/// <summary>Old saves carry it; nothing reads it any more.</summary>
public struct TimeEvent(TimeEventType type, DateTime time) : IMultiComponent, ISerializable
{
    public TimeEventType Type = type;
    public DateTime Time = time;

    public void Serialize(World.Serializer serializer)
    {
        // The enum goes to the serializer as it is, whereas AbGroup turns its enum into a number
        // first.
        serializer.Serialize(ref Type, "type");
        serializer.Serialize(ref Time, "time");
    }
}
