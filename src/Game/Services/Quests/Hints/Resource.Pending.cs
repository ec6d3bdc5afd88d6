namespace VazuZududuv.Hints;

// A player who gathers for something is led from one obstacle to the next, and back when he has enough.
public partial class Resource
{
    /// <param name="Entity">What needs that much of the resource; may be the null entity.</param>
    readonly record struct Request(Guid Resource, int Count, Entity Entity);

    /// <summary>Only a hint that is shown sets it.</summary>
    static Request pending;

    /// <summary>A hint closes all windows and puts down what is carried. One that comes unasked must not.</summary>
    static bool IsPlayerBusy => Game.Gui is not { } gui || gui.WindowManager.HasAnyWindow() || Game.FieldView is not { IsPlacing: false };

    public static void Forget() => pending = default;

    /// <summary>The obstacle is gone, or has turned into another. The pending request goes on from there, or ends.</summary>
    public static void ShowHint(Entity entity)
    {
        var (resource, count, waiting) = pending;
        if (resource == Guid.Empty)
            return;
        if (VazuZududuv.Resource.GetValue(resource) >= count)
        {
            if (!IsPlayerBusy && waiting.IsValid() && waiting.WorldIndex == Game.CurrentWorld.Singleton.WorldIndex)
                Game.Gui!.Hints.AddUnasked(() => HintsHelper.ClearStage().Add(new FieldObjectHint(waiting)));
        }
        else if (IsHintEntity(entity))
        {
            Game.CallNextFrame(LeadOn);
            return;
        }
        // The player is clearing the way to a source.
        else if (IsHintEntity(SelectSystem.PathEntity))
            return;
        Forget();
    }

    static void LeadOn()
    {
        if (pending.Resource == Guid.Empty || IsPlayerBusy)
            return;
        // The arrow over the last source would outstay it.
        Game.Gui!.Hints.Clear();
        Game.Gui.Hints.AddUnasked(static () => HintsHelper.FindResource(pending.Resource, pending.Entity, pending.Count));
    }

    /// <summary>An obstacle or a gift that gives what the pending request asks for.</summary>
    public static bool IsHintEntity(Entity entity) =>
        entity.Match(out ObstacleBalance obstacle) && obstacle.RevenueResources?.Values.Any(static revenue => revenue.Guid == pending.Resource) == true
        || entity.Match(out GiftResource gift) && gift.Resource.Guid == pending.Resource;
}
