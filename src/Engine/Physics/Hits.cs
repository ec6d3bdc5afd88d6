using System.Numerics;

namespace Engine;

/// <summary>Finds what a point of the world touches. Objects on <see cref="ObjectLayer.IgnoreRaycast"/> are never found.</summary>
public static class Hits
{
    /// <summary>Fills <paramref name="found"/> with every shape at the point, in no special order.</summary>
    public static void At(Vector2 point, List<Collider> found)
    {
        found.Clear();
        foreach (var collider in Collider.Running)
            if (collider.Object.Layer != ObjectLayer.IgnoreRaycast && collider.Contains(point))
                found.Add(collider);
    }

    /// <summary>
    /// The shape whose object is drawn in front of all others at the point. What draws nothing itself lies behind
    /// everything that does.
    /// </summary>
    public static Collider? Topmost(Vector2 point)
    {
        Stage.NumberTree();
        Collider? best = null;
        var bestKey = (Rank: int.MinValue, Order: int.MinValue, Tree: int.MinValue);
        foreach (var collider in Collider.Running)
        {
            if (collider.Object.Layer == ObjectLayer.IgnoreRaycast || !collider.Contains(point))
                continue;
            var renderer = collider.Object.Get<Renderer>();
            var key = renderer == null
                ? (int.MinValue, int.MinValue, collider.Object.TreeIndex)
                : (SortingLayer.Rank(renderer.SortingLayerId), renderer.Order, collider.Object.TreeIndex);
            if (best == null || key.CompareTo(bestKey) > 0)
                (best, bestKey) = (collider, key);
        }
        return best;
    }
}
