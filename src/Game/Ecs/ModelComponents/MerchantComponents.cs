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

    /// <summary>Every reward is either reached or out of reach.</summary>
    public readonly bool IsComplete
    {
        get
        {
            if (Description is not { } rules)
                return true;
            var (done, reach) = (Count(DealSlotState.Done), rules.SlotsCount - Count(DealSlotState.Skipped));
            foreach (var reward in rules.RewardsSlots)
                if (done < reward.SlotPosition && reward.SlotPosition <= reach)
                    return false;
            return true;
        }
    }

    /// <summary>The player has what one of the cards asks for.</summary>
    public readonly bool CanDeliver => Deck.Exists(static deal => deal.State == DealSlotState.Open && Resource.Has(deal.Resource));

    public readonly int Count(DealSlotState state)
    {
        var count = 0;
        foreach (var deal in Deck)
            if (deal.State == state)
                count++;
        return count;
    }

    /// <summary>A card asks for it.</summary>
    public readonly bool Shows(Guid resource) => Deck.Exists(deal => deal.State == DealSlotState.Open && deal.Resource.Guid == resource);

    /// <summary>Done deals fill a track from its start, and skipped ones shorten it from its end.</summary>
    public readonly DealSlotState GetStepState(int index, int length) =>
        index < Count(DealSlotState.Done) ? DealSlotState.Done : index < length - Count(DealSlotState.Skipped) ? DealSlotState.Open : DealSlotState.Skipped;

    /// <summary>The reward that exactly so many deals reach, if there is one.</summary>
    public readonly MerchantRewardGui? GetRewardAt(int position)
    {
        var rewards = Description!.RewardsSlots;
        var index = rewards.FindIndex(reward => reward.SlotPosition == position);
        return index >= 0 && index < GeneratedReward.Count ? new MerchantRewardGui(position, GeneratedReward[index], rewards[index].Type) : null;
    }

    /// <summary>A deck is dealt whole and never goes stale, so there is nothing to put right.</summary>
    public readonly void ValidateDeck() { }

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
