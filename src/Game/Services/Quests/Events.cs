namespace VazuZududuv;

/// <summary>Tells goals what the player did. An event lasts until the end of the frame.</summary>
public static class Events
{
    public static void Push<T>(T value) where T : struct, IComponent
    {
        if (Game.CurrentWorld is not { } world)
            return;
        var entity = world.CreateEntity();
        entity.Add(new Event());
        entity.Add(value);
    }

    public static void Clear()
    {
        if (Game.CurrentWorld is { } world)
            world.Group<Event>().ForeachDeprecated(static entity => entity.Destroy(imidiatly: true));
    }
}
