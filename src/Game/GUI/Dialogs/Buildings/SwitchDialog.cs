using System.Globalization;

namespace VazuZududuv;

/// <summary>A window of one building, with arrows that lead round a list of others.</summary>
public class SwitchDialog : WindowBehaviour
{
    /// <summary>Null when there is no other, or the owner isn't listed.</summary>
    public static Entity GetLeftObject(Func<List<Entity>> switchFunc, Entity ownerEntity) => GetNeighbour(switchFunc(), ownerEntity, -1);

    /// <inheritdoc cref="GetLeftObject"/>
    public static Entity GetRightObject(Func<List<Entity>> switchFunc, Entity ownerEntity) => GetNeighbour(switchFunc(), ownerEntity, 1);

    static Entity GetNeighbour(List<Entity> objects, Entity owner, int step) =>
        objects.Count > 1 && objects.IndexOf(owner) is >= 0 and var place ? objects[(place + step + objects.Count) % objects.Count] : Entity.Null;

    /// <summary>The production buildings and altars that are in sight and not being built on, in the arrows' order.</summary>
    public static List<Entity> GetWorkplaces(bool reachableOnly)
    {
        var field = Game.FieldView!;
        var workplaces = new List<Entity>();
        Game.CurrentWorld.Group<WithAny<QueueSettings, AltarSettings>, Without<BuildStage, Upgrading, InStorage>>().ForeachDeprecated(entity =>
        {
            if (!field.IsUnderFog(entity) && (!reachableOnly || field.IsReachable(entity)))
                workplaces.Add(entity);
        });
        return SortById(workplaces);
    }

    /// <summary>Copies of one building keep their order, so that the arrows reach every one of them.</summary>
    public static List<Entity> SortById(IEnumerable<Entity> objects) =>
        [.. objects.OrderBy(static entity => entity.GetId(), StringComparer.Create(CultureInfo.CurrentCulture, ignoreCase: false))];

    /// <summary>Makes way for the window that fits the neighbour. Without a neighbour it stays.</summary>
    protected void SwitchTo(Entity neighbour, bool hard)
    {
        if (neighbour.IsNull)
            return;
        Close(hard);
        SelectSystem.SelectEntity(neighbour);
    }
}
