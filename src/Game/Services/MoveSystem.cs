using Flow;

namespace VazuZududuv;

/// <summary>Shows where an object that is being moved would stand.</summary>
public static class MoveSystem
{
    public static void Update() { }

    /// <summary>Puts down whatever is being moved.</summary>
    public static void OnWorldLeave()
    {
        if (Game.CurrentWorld is { } world)
            world.Group<Move>().ForeachDeprecated(static entity => entity.Remove<Move>());
    }
}
