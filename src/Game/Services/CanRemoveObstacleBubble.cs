namespace VazuZududuv;

/// <summary>Some obstacles show their bubble unasked: a present always, the others while the player can pay.</summary>
public static class CanRemoveObstacleBubble
{
    public static void Update() { } // Not built yet.

    /// <summary>It waits for a quest, or for the player's level.</summary>
    public static bool IsLocked(Entity entity) => Game.Quests.IsLocked(entity) || Game.PlayerProfile.GetPlayerLevel() < ObstacleBalance.GetRequiredLevel(entity);
}
