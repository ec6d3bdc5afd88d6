using System.Numerics;

namespace VazuZududuv;

// Not built yet.
/// <summary>Leads the player to things. So far the camera goes there, or a trail; nothing points.</summary>
public static class HintsHelper
{
    public static void FindResource(Guid resource) => FindResource(resource, Entity.Null, 0);

    /// <param name="entity">What needs that much of it.</param>
    public static void FindResource(Guid resource, Entity entity, int count)
    {
        if (Game.Gui is not { } gui || Game.FieldView is not { } field)
            return;
        var hint = new Hints.Resource(resource, allowObstacles: true, allowAllResources: false);
        var sources = new List<(Entity Entity, bool IsFar, float Distance)>();
        foreach (var (source, position, _) in Game.CurrentWorld.Group<Position>().Enumerate<Position, Size>())
            if (hint.ObjectFilter(source))
                sources.Add((source, !field.IsReachable(source), Vector2.Distance(field.FieldToWorldPosition(position.Value), Game.Camera!.Object.Position.XY())));

        if (sources.Count == 0)
        {
            gui.ShowPopupMessageWithKey("resources/resource_not_found");
            return;
        }
        gui.PrepareForHint();
        var nearest = sources.MinBy(static source => (source.IsFar, source.Distance)).Entity;
        if (field.IsReachable(nearest))
            Game.Camera!.MoveTo(nearest, Animation.DefaultDuration, null);
        else
            CreateWaypoints(nearest);
        gui.ShowPopupMessage(Strings.Get("gui/find/source", ("resource", Strings.Name(resource)), ("source", Strings.Name(nearest))));
    }

    public static HintNavigation GetClosestFieldObject(Func<Entity, bool> filterFunc, bool reachable, Guid resource) => new();

    /// <summary>Shows the way to something that is out of reach.</summary>
    public static void CreateWaypoints(Entity entity)
    {
        Game.Gui!.PrepareForHint();
        Game.CurrentWorld.CreateEntity().Add(new WaypointSettings(entity, lifetimeInSeconds: 3, isFullPath: true));
    }
}
