namespace VazuZududuv;

public enum MerchantType { Ship, Tia }

/// <summary>What a merchant wants and gives on this visit.</summary>
public struct Merchant(int startedLevel, List<MerchantDealSlot> deck, List<ItemsSet> generatedReward, MerchantType type)
    : IComponent, ISerializable
{
    public List<ItemsSet> GeneratedReward = generatedReward;
    public List<MerchantDealSlot> Deck = deck;

    /// <summary>The player's level when the visit was prepared.</summary>
    public int StartedLevel = startedLevel;
    public MerchantType Type = type;

    /// <summary>The rules of this visit; null when merchants don't come to players of that level.</summary>
    public readonly MerchantDealDescription? Description => MerchantSystem.GetDescriptionByLevel(Type, StartedLevel);

    public void Serialize(World.Serializer serializer)
    {
        serializer.SerializeOrNew(ref Deck, "Deck");
        serializer.SerializeOrNew(ref GeneratedReward, "GeneratedReward");
        serializer.Serialize(ref StartedLevel, "StartedLevel");
        serializer.Serialize(ref Type, "Type");
    }
}

public struct MerchantShipTag : IComponent;
public record struct MerchantTiaTag : IComponent;

/// <summary>A new visit is prepared and waits for the player.</summary>
public struct IsReady : IComponent;

public struct NeedSave : IComponent;
