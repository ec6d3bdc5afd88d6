using System.Numerics;

namespace VazuZududuv;

/// <summary>Shows the player where to go next. It is kept while it waits for its moment, and while one of its arrows can be seen.</summary>
public class Hint
{
    enum Mode { Waiting, Shown, Hidden }

    /// <summary>The share of the screen in which an object and its bubble keep clear of the HUD.</summary>
    static readonly Rect WellInView = new(0.22f, 0.2f, 0.6f, 0.52f);

    readonly List<HintGui> hints = [];
    Mode mode;

    public Hint() { }

    /// <summary>With one arrow at an element of the interface, turned by so many degrees.</summary>
    public Hint(SceneObject obj, float rotation) => Add(obj, rotation);

    /// <summary>With one arrow that follows an object of the world.</summary>
    public Hint(SceneObject obj, Vector2 offset, float rotation) => Add(obj, offset, rotation);

    public bool IsActive => mode == Mode.Waiting || hints.Count > 0;

    /// <summary>It has come by itself, and leaves the view alone where that shows its target already.</summary>
    public bool IsUnasked { get; set; }

    /// <summary>An arrow or a trail that the player is still following.</summary>
    public static bool IsAnyStanding => Game.Gui!.Hints.HasArrows || Game.CurrentWorld.Group<WaypointSettings>().HasEntities();

    public bool HasArrows => hints.Count > 0;

    /// <summary>An arrow is enough, and the camera can stay.</summary>
    public static bool IsWellInView(Vector2 point) => Game.Camera!.Shows(point, WellInView);

    public static bool IsWellInView(Entity entity) => entity.Match(out Position position, out Size size) && IsWellInView(Game.FieldView!.MiddleOf(position.Value, size));

    public static void BringIntoView(Entity entity, float seconds)
    {
        if (!IsWellInView(entity))
            Game.Camera!.MoveTo(entity, seconds, null);
    }

    public virtual bool CanShow() => Game.Tutorial?.IsTutorialActiveStarted() != true && !Game.Gui!.WindowManager.TryGet(out RevenueDialog? _);

    public virtual void Show() { }

    public void Update()
    {
        if (mode == Mode.Waiting && CanShow())
        {
            Show();
            mode = Mode.Shown;
        }
        else if (mode == Mode.Shown && !CanShow())
        {
            Hide();
            mode = Mode.Hidden;
        }
        hints.RemoveAll(static arrow => !arrow.IsRunning);
    }

    public void Hide()
    {
        hints.ForEach(static arrow => arrow.Hide());
        hints.Clear();
    }

    public void Add(SceneObject obj, float rotation) => TakeArrow().Init(obj.Gui!, rotation);

    public void Add(SceneObject obj, Vector2 offset, float rotation) => TakeArrow().Init(obj, new Vector3(offset, 0), rotation);

    public void Add(Position pos, Size size, Vector2 offset) => TakeArrow().Init(pos, size, offset);

    public void Add(Vector2 pos) => TakeArrow().Init(pos);

    public void Add(Collider collider) => TakeArrow().Init(collider);

    /// <summary>Brings the camera to what a search has found, and shows the way there when it is out of reach.</summary>
    /// <param name="showHint">With an arrow over it.</param>
    public virtual void AddHintNavigation(HintNavigation hintNavigation, bool showHint)
    {
        var (field, entity) = (Game.FieldView!, hintNavigation.Entity);
        if (Game.Gui!.Hints.PutsOff(hintNavigation.CameraPos.XY()))
            return;
        if (!IsUnasked || !IsWellInView(hintNavigation.CameraPos.XY()))
        {
            Game.Camera!.MoveTo(entity, Animation.DefaultDuration, null);
            Game.Camera.SetDefaultSizeOut();
        }
        if (entity.Has<GenerateResourceBalance>() && entity.Has<Timer>() && entity.Has<PrefabView>() && !entity.Has<WaitBubble>())
            WaitBubble.ShowOver(entity);
        if (showHint)
            PointAt(hintNavigation);
        // An animal stands on no cell, so no way leads to it.
        if (entity.Has<Position>() && !field.IsReachable(entity))
            HintsHelper.CreateWaypoints(entity);
    }

    protected void PointAt(HintNavigation target)
    {
        HideArrowsAt(target.Entity);
        if (!target.Entity.Match(out PrefabView view) || view.Object.GetInChildren<Collider>() is not { } collider)
            Add(target.ObstaclePosition, target.ObstacleSize, target.HintOffset.XY());
        // An animal would walk out from under an arrow that stands still.
        else if (target.Entity.Has<AnimalBalance>())
            Add(view.Object, collider.Bounds.Center with { Y = collider.Bounds.Top } - view.Object.Position.XY(), 0);
        else
            Add(collider);
        hints[^1].KeepAbove(target.Entity);
    }

    /// <summary>A quest and a site that has all it needs may point at the same object; one arrow is enough.</summary>
    protected static void HideArrowsAt(Entity entity)
    {
        foreach (var child in Game.Gui!.Hints.Object.Children)
            if (child.Get<HintGui>() is { } arrow && arrow.Owner == entity)
                arrow.Hide();
    }

    protected void MoveCamera(Vector3 point)
    {
        if (IsUnasked && IsWellInView(point.XY()) || Game.Gui!.Hints.PutsOff(point.XY()))
            return;
        Game.Camera!.MoveTo(point, Animation.DefaultDuration, null);
        Game.Camera.SetDefaultSizeOut();
    }

    HintGui TakeArrow()
    {
        var layer = Game.Gui!.Hints;
        hints.Add(Pool.GetInstance(layer.HintTemplate, layer.Object));
        return hints[^1];
    }
}
