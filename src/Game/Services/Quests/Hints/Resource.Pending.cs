namespace VazuZududuv.Hints;

// A player who gathers for something is led from one obstacle to the next, and back when he has enough.
public partial class Resource
{
    /// <param name="Entity">What needs that much of the resource; may be the null entity.</param>
    readonly record struct Request(Guid Resource, int Count, Entity Entity);

    /// <summary>Only a hint that is shown sets it.</summary>
    static Request pending;

    /// <summary>What a hint selected last.</summary>
    static Entity offered;

    /// <summary>A hint closes all windows and puts down what is carried. One that comes unasked must not.</summary>
    static bool IsPlayerBusy => Game.Gui is not { } gui || gui.WindowManager.HasAnyWindow() || Game.FieldView is not { IsPlacing: false };

    public static void Forget() => (pending, offered) = (default, default);

    /// <summary>An obstacle's bubble is open, and not by a hint. That of a gift opens by itself when the one beside it is taken.</summary>
    public static bool HasPlayerChosen => Game.CurrentWorld.Group<Select, ObstacleBubble, Without<ToRemove, Destroy, GiftResource>>().HasEntities() && !offered.Has<Select>();

    /// <summary>The player has something in hand that gives what the pending request asks for.</summary>
    static bool IsOneComing()
    {
        foreach (var (entity, _) in Game.CurrentWorld.Group<WithAny<With<Select, ObstacleBubble>, ToRemove, Removing>, Without<Destroy>>().Enumerate<Position>())
            if (IsHintEntity(entity))
                return true;
        return false;
    }

    /// <summary>The obstacle is gone, or has turned into another. The pending request goes on from there, or ends.</summary>
    public static void ShowHint(Entity entity)
    {
        var request = pending;
        var (resource, count, waiting) = request;
        if (resource == Guid.Empty)
            return;
        HideArrowsAt(entity);
        if (VazuZududuv.Resource.GetValue(resource) >= count)
        {
            if (waiting.IsValid() && waiting.WorldIndex == Game.CurrentWorld.Singleton.WorldIndex)
                GoOn(() => new WayBack(waiting), isPatient: true);
        }
        else if (IsHintEntity(entity))
        {
            Game.CallNextFrame(() => GoOn(() => new Next(request)));
            return;
        }
        // The player is clearing the way to a source, or has ordered another.
        else if (IsHintEntity(SelectSystem.PathEntity) || IsOneComing())
            return;
        pending = default;
    }

    static void GoOn(Func<Hint> hint, bool isPatient = false)
    {
        if (IsPlayerBusy)
            return;
        var hints = Game.Gui!.Hints;
        hints.DropUnasked();
        hints.AddUnasked(() => hints.Add(hint()), isPatient: isPatient);
    }

    /// <summary>Leads to one more source. One that the player has chosen himself by then leads on when it is cleared.</summary>
    sealed class Next(Request request) : Resource(request.Resource, request.Entity, request.Count, allowObstacles: true, allowAllResources: false)
    {
        public override void Show()
        {
            pending = request;
            if (!IsOneComing())
                base.Show();
        }
    }

    /// <summary>Leads back to what needs it. The arrow comes at once; the view stays a while with what has just been gathered.</summary>
    sealed class WayBack(Entity entity) : FieldObjectHint(entity)
    {
        public override void AddHintNavigation(HintNavigation hintNavigation, bool showHint)
        {
            if (Game.Gui!.Hints.PutsOff(hintNavigation.CameraPos.XY()))
                PointAt(hintNavigation);
            else
                base.AddHintNavigation(hintNavigation, showHint);
        }
    }

    /// <summary>An obstacle or a gift that gives what the pending request asks for.</summary>
    public static bool IsHintEntity(Entity entity) =>
        entity.Match(out ObstacleBalance obstacle) && obstacle.RevenueResources?.Values.Any(static revenue => revenue.Guid == pending.Resource) == true
        || entity.Match(out GiftResource gift) && gift.Resource.Guid == pending.Resource;
}
