namespace VazuZududuv;

/// <summary>Some obstacles show their bubble unasked: a present always, the others while the player can pay.</summary>
public static class CanRemoveObstacleBubble
{
    public static void Update()
    {
        if (Game.FieldView?.Gui == null)
            return;
        Game.CurrentWorld.Group<ShowBubble, Without<ObstacleBubble, ToRemove, Removing>>().ForeachDeprecated<ObstacleBalance>(static (entity, obstacle) =>
        {
            if (MakesWay(entity) || !entity.Has<ShowBubbleReturnPresent>() && (IsLocked(entity) || !IsAffordable(obstacle) || !Game.FieldView!.IsReachable(entity)))
                return;
            var bubble = Pool.GetInstance(Game.Gui!.ObstacleBubbleTemplate, Game.FieldView!.Gui!.Container);
            bubble.Show(entity);
            entity.Set(bubble);
        });

        Game.CurrentWorld.Group<ShowBubble, Without<Select>>().ForeachDeprecated<ObstacleBalance, ObstacleBubble>(static (entity, obstacle, bubble) =>
        {
            if (!entity.Has<ToRemove>() && !MakesWay(entity)
                && (entity.Has<ShowBubbleReturnPresent>() || entity.Has<BombWithCost>() || entity.Has<BombWithRadius>() || IsAffordable(obstacle)))
                return;
            if (entity.Match(out PrefabView view))
                view.ResetRGB();
            bubble.Hide();
            entity.Remove<ObstacleBubble>();
        });
    }

    /// <summary>It waits for a quest, or for the player's level.</summary>
    public static bool IsLocked(Entity entity) => Game.Quests.IsLocked(entity) || Game.PlayerProfile.GetPlayerLevel() < ObstacleBalance.GetRequiredLevel(entity);

    /// <summary>Its bubble could cover what a lesson points at, or take a click that was meant for the placing buttons.</summary>
    public static bool MakesWay(Entity entity) =>
        Game.FieldView is { IsPlacing: true } && !entity.Has<Move>() || Game.Tutorial is { FieldEntity: { IsNull: false } shown } && shown != entity;

    static bool IsAffordable(ObstacleBalance obstacle) => obstacle.NeedResources is not { } price || Resource.Has(price);
}
