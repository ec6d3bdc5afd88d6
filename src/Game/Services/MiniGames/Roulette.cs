namespace VazuZududuv;

/// <summary>The rules of the wheel. A spin is paid, drawn and saved in one step; the turning wheel only shows what came of it.</summary>
public static class Roulette
{
    /// <summary>The wheel's angle at which its first sector stands under the pointer.</summary>
    public const float FirstSectorAngle = -120;

    public static int PointsOf(Entity obstacle) => obstacle.Match(out Index points) ? points.Value : 0;

    public static float RestAngle(int sector, int sectors) => FirstSectorAngle + sector * 360f / sectors;

    /// <summary>False, with nothing paid, when the player holds too little.</summary>
    public static bool TrySpin(Entity obstacle, RouletteDescription wheel, out int sector)
    {
        sector = 0;
        if (!Resource.RemoveWithoutAnalytics(wheel.SpinResource, wheel.SpinCost))
            return false;
        Analytics.LogResourceExchange("obstacle", "obstacle", 1, ResourcesSettings.GetResourceName(wheel.SpinResource), wheel.SpinCost);
        sector = Dice.Int(0, wheel.PointInSectors.Count);
        obstacle.Set(new Index(Math.Clamp(PointsOf(obstacle) + wheel.PointInSectors[sector], 0, wheel.RemoveCost)));
        Game.Save();
        return true;
    }

    /// <summary>The points stay on the obstacle: the wish to remove it isn't saved, and can be called off on the hero's way.</summary>
    public static void RemoveObstacle(Entity obstacle)
    {
        if (obstacle.IsValid() && !obstacle.Has<ToRemove>() && !obstacle.Has<Removing>())
            obstacle.Add(new ToRemove());
    }
}
