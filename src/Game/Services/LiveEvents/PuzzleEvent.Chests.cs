namespace VazuZududuv;

// A chest counts as opened only in the step that pays it. Chests are numbered from 1.
public partial class PuzzleEvent
{
    public static int GetPuzzlePiecesAmountRequiredForChest(int chestNumber) => chestNumber switch { 1 => 4, 2 => 9, 3 => 15, 4 => 21, 5 => TotalPuzzlePieces, _ => 0 };

    public bool IsChestRewardAvailable() => CurrentPuzzleEntity.Match(out PuzzleInfo info) && IsReached(info, info.ChestCollectedIndexes.Count + 1);

    static bool IsReached(PuzzleInfo info, int chestNumber) => GetPuzzlePiecesAmountRequiredForChest(chestNumber) is > 0 and var needed && info.PuzzlePieces.Count >= needed;

    /// <summary>Pays a chest that was reached and is still shut. The counters get it from whoever shows it.</summary>
    public static bool TryOpenChest(Entity picture, int chestNumber, ItemsSet? reward)
    {
        if (!picture.Match(out PuzzleInfo info) || !IsReached(info, chestNumber) || info.ChestCollectedIndexes.Contains(chestNumber))
            return false;
        info.ChestCollectedIndexes.Add(chestNumber);
        picture.Set(info);
        if (reward != null)
            Resource.Add(reward, $"puzzle_gift_{chestNumber}", IncomeSource.Reward, UpdateMode.Model);
        SendPuzzleRewardChestObtainedAnalyticsEvent(picture, chestNumber);
        Game.Save();
        return true;
    }

    /// <summary>Once a picture's time is up, nobody can get at its chests.</summary>
    static void HandOverChestsLeft(Entity picture, PuzzleDescription description)
    {
        var left = new Dictionary<Guid, int>();
        foreach (var (index, chest) in description.ChestList.Index())
            if (TryOpenChest(picture, index + 1, chest.Chest))
                foreach (var item in chest.Chest.Values)
                    left[item.Guid] = left.GetValueOrDefault(item.Guid) + item.Count;
        if (left.Count > 0)
            SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(
                left, null, Strings.Get("gui/puzzle_dialog/chests_left"), "puzzle_gift", IncomeSource.Reward, addReward: false, WindowPriority.Low);
    }
}
