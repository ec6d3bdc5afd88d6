namespace VazuZududuv;

/// <summary>Takes the grey off a bomb's area when the player lets the bomb be.</summary>
public static class BombSystem
{
    public static void Update()
    {
        var deselected = Game.CurrentWorld.Group<Without<Move>, Select.Removed, ObstacleBalance>();
        deselected.ForeachDeprecated<BombWithRadius>(static bomb => bomb.ResetHighlight());
        deselected.ForeachDeprecated<BombWithCost>(static bomb => bomb.ResetHighlight());
    }
}
