namespace VazuZududuv;

/// <summary>Takes the grey off a bomb's area when the player lets the bomb be, and keeps a waiting bomb's price true.</summary>
public static class BombSystem
{
    public static void Update()
    {
        var deselected = Game.CurrentWorld.Group<Without<Move>, Select.Removed, ObstacleBalance>();
        deselected.ForeachDeprecated<BombWithRadius>(static bomb => bomb.ResetHighlight());
        deselected.ForeachDeprecated<BombWithCost>(static bomb => bomb.ResetHighlight());

        // What the heroes have cleared meanwhile is not paid for again.
        if (Game.CurrentWorld.Group<ObstacleRemoveEvent>().HasEntities())
            Game.CurrentWorld.Group<ObstacleBubble, Without<ToRemove, Removing>>()
                .ForeachDeprecated<BombWithRadius, Position>(static (entity, bomb, position) => bomb.UpdateExplosionArea(entity, position));
    }
}
