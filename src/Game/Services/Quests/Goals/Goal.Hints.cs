using System.Numerics;

namespace VazuZududuv.Goals;

// The ways of pointing that the families of goals share.
public abstract partial class Goal
{
    const int MaxAdditionalWaypoints = 4;
    const float WaypointLifetime = 3;

    /// <summary>The same without being asked. The player may have got there by himself meanwhile.</summary>
    public void ShowHintsUnasked() => Game.Gui!.Hints.AddUnasked(() =>
    {
        if (!IsCompleted)
            ShowHints();
    }, isPatient: true);

    /// <summary>Marks a few more objects that would do as well as the main target: first those in reach, then the nearest, and none under the clouds.</summary>
    public void CreateAdditionalWaypoints(Entity mainTarget, Func<Entity, bool>? objectsFilter)
    {
        Game.Gui!.PrepareForHint();
        if (objectsFilter == null)
            return;
        var (world, field, others) = (Game.CurrentWorld, Game.FieldView!, new List<Entity>());
        foreach (var (entity, _, _) in world.Group().Enumerate<Position, Size>())
            if (entity != mainTarget && objectsFilter(entity) && !field.IsUnderFog(entity))
                others.Add(entity);
        foreach (var entity in others.OrderByDescending(field.IsReachable).ThenBy(HintNavigation.DistanceTo).Take(MaxAdditionalWaypoints))
            world.CreateEntity().Add(new WaypointSettings(entity, WaypointLifetime, isFullPath: false));
    }

    /// <summary>Points at the button of the chart, which will open at that island.</summary>
    protected static void ShowMapButtonHint(string island) => HintsHelper.PointAtChart(island, null);

    protected static bool IsAtHome => Game.CurrentWorldType == WorldType.Home;

    protected static void ShowWayHome() => ShowMapButtonHint(Game.HomeIslandName);

    protected static void ShowButtonHint(Button button) => HintsHelper.ClearStage().Add(new Hint(button.Object, 0));

    /// <summary>What would do as well is marked together with the main target, or not yet.</summary>
    static bool PutsOff(HintNavigation found) => found.IsExists && Game.Gui!.Hints.PutsOff(found.CameraPos.XY());

    /// <summary>Points at the nearest object that passes the filter, or shows the way to it when it is out of reach.</summary>
    protected void ShowClosestObjectHint(Func<Entity, bool> filter)
    {
        var found = HintsHelper.GetClosestFieldObject(filter, reachable: false, Guid.Empty);
        if (PutsOff(found))
            return;
        if (!found.IsExists || Game.FieldView!.IsReachable(found.Entity))
            ShowFieldObjectHint(filter);
        else
            HintsHelper.CreateWaypoints(found.Entity);
        CreateAdditionalWaypoints(found.Entity, filter);
    }

    /// <summary>Points at the best source of the resource, or shows the way to it when it is out of reach.</summary>
    /// <param name="needed">How much of it the player should hold in the end; 0 for any amount.</param>
    protected void ShowResourceHint(Guid resource, int needed = 0)
    {
        var found = Hints.Resource.GetResourceHintNavigation(resource, allowObstacle: true);
        if (PutsOff(found))
            return;
        var hint = needed > 0 ? new Hints.Resource(resource, Entity.Null, needed, true, false) : new Hints.Resource(resource, true, false);

        // This closes all windows, so it comes before the hint, which may open one.
        CreateAdditionalWaypoints(found.Entity, hint.ObjectFilter);
        Game.Gui!.Hints.Add(hint);
    }

    /// <summary>Brings the camera to a view on the field and points at it. Without a view the player is told so.</summary>
    protected static void ShowCameraHint(SceneObject? view, Vector2 cameraOffset, Vector2 hintOffset)
    {
        if (view == null)
        {
            HintsHelper.SayNotFound();
            return;
        }
        var hints = HintsHelper.ClearStage();
        var place = view.Position + new Vector3(cameraOffset, 0);
        if (hints.PutsOff(place.XY()))
            return;
        if (!hints.IsShowingUnasked || !Hint.IsWellInView(place.XY()))
        {
            Game.Camera!.MoveTo(place, Animation.DefaultDuration, null);
            Game.Camera.SetDefaultSizeOut();
        }
        hints.Add(new Hint(view, hintOffset, 0));
    }

    /// <summary>Brings the camera to the building with the component and points at it. While there is none, the arrow leads to where it is sold.</summary>
    protected static void ShowBuildingHint<T>(Vector2 cameraOffset, Vector2 hintOffset) where T : struct, IComponent
    {
        if (FindView<T>() is { } building)
            ShowCameraHint(building, cameraOffset, hintOffset);
        else
            HintsHelper.PointAtShop(Game.Settings.Group<T>().Enumerate<Settings>().First().Component1.Value);
    }

    protected static void ShowFieldObjectHint(Func<Entity, bool> filter)
    {
        if (HintsHelper.GetClosestFieldObject(filter, reachable: false, Guid.Empty).IsExists)
            Game.Gui!.Hints.Add(new FieldObjectHint(filter));
        else
            HintsHelper.SayNotFound();
    }

    /// <summary>The view of the first object on this island that has the component.</summary>
    protected static SceneObject? FindView<T>() where T : struct, IComponent
    {
        foreach (var (entity, _) in Game.CurrentWorld.Group().Enumerate<T>())
            if (entity.Match(out PrefabView view))
                return view.Object;
        return null;
    }
}
