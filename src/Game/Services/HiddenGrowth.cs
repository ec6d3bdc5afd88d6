using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// A building that is put up or mended may come to hide what grows behind it, and no click would ever find that again. At the
/// next visit it stands on the nearest place where it is seen.
/// </summary>
public static class HiddenGrowth
{
    /// <summary>What is hidden shows only once the pictures are there, and the first frame makes them.</summary>
    public static void OnWorldLoaded() => Game.CallNextFrame(static () => Game.CurrentWorld.CallNextFrame(BringOut));

    static void BringOut()
    {
        if (Game.FieldView is not { } field || Game.CurrentWorldType == WorldType.Guest)
            return;
        foreach (var (growth, place, size) in Game.CurrentWorld.Group<Obstacle, Without<ToRemove, Removing, Destroy>>().Enumerate<Position, Size>().ToList())
        {
            if (!IsWild(growth) || field.IsUnderFog(growth) || !IsHidden(growth) || !field.TryGetNearestFreePosition(growth, place, size, IsFree, out var open))
                continue;
            field.RemoveFromField(growth);
            growth.Set(new Position(open));
            field.AddEntity(growth);
            field.UpdateReachable(fullUpdate: true);

            bool IsFree(Cell cell) => field.GetZone(cell) == field.GetZone(place) && field.IsReachable(cell) && GenerateObjectsSystem.IsGoodPlace(cell, size);
        }
    }

    /// <summary>The story finds things by their tags, and a source by what hangs over it. A star has its tag wherever it lies.</summary>
    static bool IsWild(Entity growth) =>
        growth.Has<GiftResource>()
        || !(growth.Match(out ObjectTag tag) && tag.Tag is { Length: > 0 }) && !growth.Has<GenerateResourceBalance>() && !ObstacleReplace.GrowsBack(growth);

    /// <summary>Buildings and landmarks leave less than an eighth of its picture to be clicked.</summary>
    public static bool IsHidden(Entity growth)
    {
        const int Samples = 8;
        if (!growth.Match(out PrefabView view) || view.Object.GetInChildren<Collider>() is not { } shape || !IsBuildingAt(shape.Bounds.Center))
            return false;
        var (spots, open) = (0, 0);
        for (var x = 0.5f; x < Samples; x++)
            for (var y = 0.5f; y < Samples; y++)
                if (shape.Bounds.Min + shape.Bounds.Size * new Vector2(x, y) / Samples is var spot && shape.Contains(spot))
                {
                    spots++;
                    open += IsBuildingAt(spot) ? 0 : 1;
                }
        return open * 8 < spots;
    }

    public static bool IsBuildingAt(Vector2 point) =>
        Utils.Raycast2DWithOrder(point)?.Object.GetInParents<IColliderEntity>()?.GetEntity() is { } front && (front.Has<BuildingBalance>() || front.Has<RestorableObjectBalance>());
}
