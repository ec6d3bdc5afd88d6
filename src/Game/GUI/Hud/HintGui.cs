using System.Numerics;

namespace VazuZududuv;

/// <summary>An arrow that points at an element of the interface or at a place in the world for a while, and goes back to the pool.</summary>
public class HintGui : Behaviour, IGuiBehaviour
{
    const float BobHeight = 18;
    const float BobSeconds = 0.8f;

    [Field] Image image = null!;
    [Field] float _hintDuration = 2;

    /// <summary>The pictures of the bubble that the arrow keeps above.</summary>
    readonly List<Image> _bubble = [];

    GuiRect? targetRectTransform;
    SceneObject? targetTransform;
    Vector2 pos;
    Vector3 _offset;
    float timeBegin;
    bool isEnabled;

    /// <summary>The object of the field that it points at, if it was told.</summary>
    public Entity Owner { get; private set; }

    /// <param name="rotation">Degrees by which the arrow is carried round the element, against the clock.</param>
    public void Init(GuiRect obj, float rotation = 0)
    {
        Show();
        (targetRectTransform, Object.LocalAngle) = (obj, rotation);
        UpdatePosition();
    }

    public void Init(SceneObject obj, Vector3 offset, float rotation = 0)
    {
        Show();
        (targetTransform, _offset, Object.LocalAngle) = (obj, offset, rotation);
        UpdatePosition();
    }

    /// <summary>Points at the middle of a footprint.</summary>
    public void Init(Position pos, Size size, Vector2 offset) =>
        Init(Game.FieldView!.FieldToWorldPosition(new Vector2(pos.x + (size.x + 1) / 2, pos.y + (size.y + 1) / 2)) + offset);

    public void Init(Collider collider) => Init(collider.Bounds.Center with { Y = collider.Bounds.Top });

    public void Init(Vector2 pos)
    {
        Show();
        this.pos = pos;
        UpdatePosition();
    }

    /// <summary>The arrow is drawn above the bubble of the object that it points at, which it would hide otherwise.</summary>
    public void KeepAbove(Entity owner) => Owner = owner;

    /// <summary>Such an arrow stands over the object.</summary>
    public static bool IsOver(Entity entity)
    {
        foreach (var child in Game.Gui!.Hints.Object.Children)
            if (child.Get<HintGui>() is { isEnabled: true } arrow && arrow.Owner == entity)
                return true;
        return false;
    }

    /// <summary>The bubble is looked for in every frame: it may come after the arrow, or only once the camera has arrived.</summary>
    float GetLift()
    {
        _bubble.Clear();
        FindBubble(Owner)?.Object.GetAllInChildren(_bubble);
        var lift = 0f;
        foreach (var picture in _bubble)
            lift = Math.Max(lift, RectIn(Object, picture.Gui).Top);
        return lift;
    }

    /// <summary>
    /// How far the arrow keeps from its place on the field. Where the object's bubble leaves it no room below the counters, it turns
    /// over and points from below, or it would hide the price. That is decided when the camera has arrived.
    /// </summary>
    float GetDistance()
    {
        if (targetRectTransform != null)
            return 0;
        Object.LocalScale = Vector3.One;
        var (lift, room) = (GetLift(), GetRoom());
        if (_bubble.Count > 0 && lift > room && !Game.Camera!.IsTravelling && Owner.Match(out PrefabView view) && view.Object.GetInChildren<Collider>() is { } shape)
        {
            Object.LocalScale = new Vector3(1, -1, 1);
            return shape.Bounds.Transform(Object.WorldToLocalMatrix).Top;
        }
        return Math.Min(lift, room);
    }

    /// <summary>How high the arrow over a place of the field may be drawn before it covers the counters.</summary>
    float GetRoom() =>
        Game.FieldView?.Gui is { } hud ? RectIn(Object, hud.Resources.Object.Gui!).Y - image.Gui.Size.Y - BobHeight : float.MaxValue;

    /// <summary>What hangs over an object of the field, the highest first; null if nothing does.</summary>
    public static Behaviour? FindBubble(Entity entity) =>
        entity.Match(out RestoreBubble hammer) ? hammer
        : entity.Match(out ObstacleBubble price) ? price
        : entity.Match(out WaitBubble wait) ? wait
        : entity.Match(out Multi<FlyResourceView> flyers) ? flyers[0]
        : entity.Match(out MerchantBubble tia) ? tia
        : entity.Match(out HasteBubble haste) ? haste
        : entity.Match(out PandoraBoxBubble box) ? box
        : entity.Match(out Match3Bubble friend) ? friend
        : entity.Match(out LibraryBubble page) ? page
        : entity.Match(out BaseFieldGui panel) ? panel.Gui as AnimalGui
        : null;

    public void Show()
    {
        Owner = Entity.Null;
        Tween.StopAll(image);
        Utils.SetAlpha(image, 0);
        image.FadeTo(1);
        (isEnabled, timeBegin) = (true, Time.Now);
        (targetRectTransform, targetTransform, _offset) = (null, null, default);
    }

    public void Hide()
    {
        if (isEnabled && Object.IsActive)
            Go(Tween.DefaultDuration);
    }

    protected override void OnDisabled()
    {
        if (isEnabled)
            Go(0);
    }

    void Go(float seconds)
    {
        isEnabled = false;
        Tween.StopAll(image);
        image.FadeTo(0, seconds).WhenDone(() => Pool.RecycleInstance(this));
    }

    protected override void OnFrameEnd()
    {
        if (targetRectTransform is { Object: not { IsDestroyed: false, IsActive: true } })
        {
            Hide();
            return;
        }
        UpdatePosition();
        var age = Time.Now - timeBegin;
        image.Gui.AnchoredPosition = new Vector2(0, GetDistance() + BobHeight * (1 + MathF.Cos(age / BobSeconds * MathF.Tau)) / 2);
        if (age >= _hintDuration)
            Hide();
    }

    public void UpdatePosition()
    {
        // When the object is gone, the arrow stays where that was last.
        if (targetTransform.Exists())
            pos = (targetTransform.Position + _offset).XY();
        var layer = Game.Gui!.Hints.Object;
        var point = targetRectTransform == null ? GUI.WorldToGuiPoint(new Vector3(pos, 0)).XY() : layer.LocalToWorldPoint(StandAt(RectIn(layer, targetRectTransform)));
        Object.Gui!.AnchoredPosition = Object.Parent!.WorldToLocal(point);
    }

    /// <summary>Where there is no room above the element, the arrow turns over and stands below it.</summary>
    Vector2 StandAt(Rect element)
    {
        var isBelow = element.Top + Object.Gui!.Size.Y > Game.Gui!.rectTransform.Size.Y / 2;
        Object.LocalScale = new Vector3(1, isBelow ? -1 : 1, 1);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Object.LocalAngle));
        return isBelow ? element.Center with { Y = element.Y } : element.Center + new Vector2(-sin, cos) * element.Height / 2;
    }

    /// <summary>The middle of an element's upper edge, in the space of another object.</summary>
    public static Vector2 GetPosition(SceneObject space, GuiRect element)
    {
        var rect = RectIn(space, element);
        return rect.Center with { Y = rect.Top };
    }

    static Rect RectIn(SceneObject space, GuiRect element) => element.WorldRect.Transform(space.WorldToLocalMatrix);
}
