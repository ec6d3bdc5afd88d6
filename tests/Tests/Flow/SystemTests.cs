/*
 * Drives a small system through a world's update, as a game would. Yard.OnUpdate runs PackSystem,
 * which stores away what has both a position and a size, changing the entities while it walks over
 * them.
 */
namespace Tests;

using World = Flow.World;

/// <summary>The framework as the game's systems use it.</summary>
public class SystemTests : FlowTest
{
    sealed class Yard : World
    {
        protected override void OnUpdate() => PackSystem.Update(this);
    }

    static class PackSystem
    {
        public static void Update(World world) =>
            world.Group<Position, Without<InStorage>>().ForeachDeprecated<Position, Size>((entity, position, size) =>
            {
                // Both calls take the entity out of the group being walked, which must not disturb
                // the walk.
                entity.Add(new InStorage());
                entity.Remove<Position>();
            });
    }

    [Fact]
    public void AddsAndRemovesWhileItWalks()
    {
        var yard = new Yard();
        var shed = yard.CreateEntity();
        shed.Add(new Position(3, 4));
        shed.Add(new Size(2, 2));
        var path = yard.CreateEntity();
        // It has no Size, so the walk passes it over although it fits the filter.
        path.Add(new Position(5, 5));

        yard.Update();

        Assert.True(shed.Has<InStorage>());
        Assert.False(shed.Has<Position>());
        // The event outlives the component, and lasts until PostUpdate.
        Assert.True(shed.Has<Position.Removed>());
        Assert.False(path.Has<InStorage>());
        yard.PostUpdate();
        Assert.False(shed.Has<Position.Removed>());
    }
}
