/*
 * Keeps a round of the chest game: its number, its flags and what was drawn for each chest.
 * RecalculateRewards draws from the design data and the player's level, and Serialize saves the
 * result. The list holds indexes into each chest's Rewards, not the rewards themselves, so it has
 * meaning only beside the design data it was drawn from.
 */
namespace VazuZududuv;

public struct PandoraBoxGame(
    int gameNumber, List<int> currentRewards, bool isAvailableFreeGame, bool isAvailableGame, bool isFirstGame, bool isSecondGame)
    : IComponent, ISerializable
{
    public int GameNumber = gameNumber;

    /// <summary>The reward chosen for each chest, by its place.</summary>
    public List<int> CurrentRewards = currentRewards;
    public bool IsAvailableFreeGame = isAvailableFreeGame;
    public bool IsAvailableGame = isAvailableGame;
    public bool IsFirstGame = isFirstGame;
    public bool IsSecondGame = isSecondGame;

    /// <summary>Draws what is in the chests this time. Nothing that the player's level gives nothing of, if there is anything else.</summary>
    public void RecalculateRewards()
    {
        CurrentRewards = [];
        var level = Game.PlayerProfile.GetPlayerLevel();
        foreach (var (_, box) in Game.BalanceManager.PandoraBoxBalance)
        {
            foreach (var chest in box.Chests)
            {
                var drawn = Dice.Int(0, chest.Rewards.Count);
                // No second draw: the first reward in the list that gives something replaces a
                // drawn one that gives nothing. If none does, the drawn index stays.
                if (GetCount(chest.Rewards[drawn]) < 1 && chest.Rewards.FindIndex(reward => GetCount(reward) > 0) is >= 0 and var other)
                    drawn = other;
                CurrentRewards.Add(drawn);
            }
            // Ends the loop after the first box, so further boxes add no chests to the list.
            return;
        }

        // The list starts at level 1, and its ends hold beyond it: with 3 entries, level 5 reads
        // index 2 and level 0 reads index 0. An empty list counts as 0.
        int GetCount(PandoraBoxRewardDescription reward) =>
            reward.CountOnPlayerLevel.Count == 0 ? 0 : reward.CountOnPlayerLevel[Math.Clamp(level - 1, 0, reward.CountOnPlayerLevel.Count - 1)];
    }

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref GameNumber, "game_number");
        serializer.Serialize(ref CurrentRewards, "rewards");
        serializer.Serialize(ref IsAvailableFreeGame, "avail_free_game");
        serializer.Serialize(ref IsAvailableGame, "avail_game");
        serializer.Serialize(ref IsFirstGame, "is_first_game");
        serializer.Serialize(ref IsSecondGame, "is_second_game");
    }
}
