namespace VazuZududuv;

// Not built yet.
/// <summary>Reacts to the object that the player touched.</summary>
public static class SelectSystem
{
    public static void Update() { }

    public static void SelectEntity(Entity entity)
    {
        if (Game.CurrentWorld is { } world)
            world.Group<Select>().ForeachDeprecated(static other => other.Remove<Select>());
        entity.Add(new Select());
    }

    /// <summary>Looks again whether the object that the player wants to reach can be reached.</summary>
    public static void CheckPathEntity() { }

    public static bool IsBomb(Entity entity) => entity.Has<BombWithCost>() || entity.Has<BombWithRadius>();

    public static void FocusBlockedEntity(Entity entity, Entity blocked) { }
}
