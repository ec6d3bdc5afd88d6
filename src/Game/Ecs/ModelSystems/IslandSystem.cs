/*
 * Gathers available islands that have no timer left, then closes them one by one, so closing never
 * disturbs the enumeration.
 */
namespace VazuZududuv;

public partial class World
{
    /// <summary>Closes the islands whose time has run out.</summary>
    void IslandSystem()
    {
        _stepped.Clear();
        foreach (var (entity, _) in Group<IsAvailable, Without<Timer>>().Enumerate<Island>())
            _stepped.Add(entity);
        StepEach(static entity =>
        {
            // Matched again because an earlier step may have changed this entity.
            if (entity.Match(out Island island))
                Game.IslandsController.CloseIsland(island, straightFinish: true);
        });
    }
}
