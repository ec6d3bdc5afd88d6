using System.Numerics;

namespace VazuZududuv;

/// <summary>Shows the player where to go next. It is kept while it waits for its moment, and while one of its arrows can be seen.</summary>
public class Hint
{
    enum Mode { Waiting, Shown, Hidden }

    readonly List<HintGui> hints = [];
    Mode mode;

    public Hint() { }

    /// <summary>With one arrow at an element of the interface, turned by so many degrees.</summary>
    public Hint(SceneObject obj, float rotation) => Add(obj, rotation);

    // Not built yet. The arrow is to follow the object.
    public Hint(SceneObject obj, Vector2 offset, float rotation) { }

    public virtual bool IsActive => mode == Mode.Waiting || hints.Count > 0;

    public virtual bool CanShow() => Game.Tutorial?.IsTutorialActiveStarted() != true && !Game.Gui!.WindowManager.TryGet(out RevenueDialog? _);

    public virtual void Show() { }

    public virtual void Update()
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

    public virtual void Hide()
    {
        hints.ForEach(static arrow => arrow.Hide());
        hints.Clear();
    }

    public void Add(SceneObject obj, float rotation) => TakeArrow().Init(obj.Gui!, rotation);

    public void Add(Position pos, Size size, Vector2 offset) => TakeArrow().Init(pos, size, offset);

    public void Add(Collider collider) => TakeArrow().Init(collider);

    // Not built yet. It is also to bring the camera there, and to lay a trail to what can't be reached.
    protected void PointAt(Entity entity)
    {
        if (entity.Match(out PrefabView view) && view.Object.GetInChildren<Collider>() is { } collider)
            Add(collider);
        else if (entity.Match(out Position position, out Size size))
            Add(position, size, default);
    }

    HintGui TakeArrow()
    {
        var layer = Game.Gui!.Hints;
        hints.Add(Pool.GetInstance(layer.HintTemplate, layer.Object));
        return hints[^1];
    }
}
