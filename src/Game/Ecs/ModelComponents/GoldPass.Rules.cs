using System.Diagnostics.CodeAnalysis;

namespace VazuZududuv;

// What a season's points are worth. The points themselves are the amount of the pass's currency.
public partial struct GoldPass
{
    public enum RewardType { Paid, Free, PaidFinal, FreeFinal }

    public partial struct Reward
    {
        /// <summary>A copy of both sets, in their order. What stands in both is added up.</summary>
        public Reward(ItemsSet? first, ItemsSet? second = null)
        {
            Items = [];
            foreach (var (name, item) in (first ?? []).Concat(second ?? []))
                AddTo(Items, name, item.Guid, item.Count);
        }

        /// <summary>Reports each item.</summary>
        public readonly void Event(string id, string pass_type, int slot) => ReportReward(Items, id, pass_type, slot);
    }

    /// <summary>One event for each item of a step's reward. The event islands' pass reports in the same form.</summary>
    public static void ReportReward(ItemsSet items, string id, string passType, int step)
    {
        var known = Game.Settings.Resources;
        foreach (var (name, item) in items)
            Analytics.Event(id,
                ("pass_type", passType), ("step", step), ("reward_type", name), ("reward_amount", item.Count),
                ("hard_balance", Resource.GetValue(known.Hard)), ("energy_balance", Resource.GetValue(known.Energy)),
                ("current_story_island", Game.IslandsController.activeStoryIsland.Name));
    }

    public static void AddTo(ItemsSet items, string name, Guid guid, int count) =>
        items[name] = new ResourceMeta(name, guid, count + (items.GetValueOrDefault(name)?.Count ?? 0));

    public static bool IsPaid(RewardType type) => type is RewardType.Paid or RewardType.PaidFinal;

    /// <summary>A step lies in an array that every copy of the component shares. A final reward lies in this copy alone.</summary>
    [UnscopedRef]
    public ref Reward GetReward(RewardType type, int index)
    {
        switch (type)
        {
            case RewardType.Paid: return ref GoldPassReward[index];
            case RewardType.Free: return ref FreeReward[index];
            case RewardType.PaidFinal: return ref GoldPassFinalReward;
            case RewardType.FreeFinal: return ref FreeFinalReward;
            default: throw new ArgumentOutOfRangeException(nameof(type));
        }
    }

    public bool CanTake(RewardType type, int index, int points) =>
        (IsGoldPass || !IsPaid(type)) && !GetReward(type, index).IsReceived && points >= (type < RewardType.PaidFinal ? Points[index] : Points[^1]);

    public readonly bool IsEnergyDue(DateTime now) => IsGoldPass && now >= EnergyTime;

    /// <summary>Tells whether a reward waits, and reports nothing.</summary>
    public readonly bool UpdateRewards(int count) => UpdateRewards(count, count);

    public readonly bool UpdateRewards(int oldCount, int newCount) =>
        IsGoldPass ? UpdateRewards(oldCount, newCount, oldCount, newCount) : UpdateRewards(oldCount, newCount, -1, -1);

    /// <summary>Reports the rewards whose thresholds lie between the old and the new points. True when any that is reached waits to be taken.</summary>
    /// <param name="paidNewCount">Below 0 the paid row is left out.</param>
    public readonly bool UpdateRewards(int freeOldCount, int freeNewCount, int paidOldCount, int paidNewCount) =>
        UpdateRow(FreeReward, "free", FreeFinalReward, "free final", freeOldCount, freeNewCount)
        | (paidNewCount >= 0 && UpdateRow(GoldPassReward, "paid", GoldPassFinalReward, "final", paidOldCount, paidNewCount));

    readonly bool UpdateRow(Reward[] steps, string stepType, Reward final, string finalType, int oldCount, int newCount)
    {
        var isWaiting = false;
        for (var i = 0; i < steps.Length; i++)
            isWaiting |= Award(steps[i], Points[i], stepType, i + 1);
        return isWaiting | Award(final, Points[^1], finalType, 0);

        bool Award(Reward reward, int threshold, string type, int step)
        {
            if (reward.IsReceived || newCount < threshold)
                return false;
            if (oldCount < threshold)
                reward.Event("season_pass_step_awarded", type, step);
            return true;
        }
    }

    /// <summary>Points beyond the last threshold gather as energy, which a bought pass pays when the season ends.</summary>
    public readonly int GetBankEnergy(int points)
    {
        var design = Game.BalanceManager.GoldPass;
        return points < Points[^1] ? 0 : (int)Math.Min(MathF.Round(design.BankEnergyFactor * (points - Points[^1])), design.BankMaxEnergy);
    }
}
