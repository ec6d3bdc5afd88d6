using System.Numerics;

namespace VazuZududuv;

/// <summary>A bubble over an object of the field. It fades in, follows the object's view, and fades out into the pool.</summary>
public class BaseBubble : Behaviour, IGuiBehaviour, IViewComponent, IFieldGuiScaler
{
    const float AutoCloseSeconds = 3;

    [Field] protected SceneObject? _scaleTransform;
    [Field] protected Label? _timerText;
    [Field] protected Label? _nameText;

    protected readonly CompositeDisposable _disposable = new();
    protected CanvasGroup _canvas = null!;
    protected CanvasTarget _target = null!;
    TimeText _remain;

    public Entity Entity { get; set; }

    /// <summary>It fades out: it takes no more taps, and its entity may have a newer bubble already.</summary>
    public bool IsHiding { get; private set; }

    public float Scale => (_scaleTransform ?? Object).LocalScale.X;

    protected override void OnCreated()
    {
        _canvas = Object.GetOrAdd<CanvasGroup>();
        _target = Object.GetOrAdd<CanvasTarget>();
    }

    public void BaseShow(Entity entity, Vector3 offset = default)
    {
        (Entity, IsHiding, _remain) = (entity, false, default);
        _canvas.BlocksRaycasts = true;
        _canvas.Alpha = 0;
        _canvas.DOAlpha(1);
        if (_nameText != null)
            SetName(Strings.Name(entity));
        if (entity.Has<GardenFieldSession>())
            SetAutoCLosing();
        SetPosition(offset);
        ShowRemainingTime();
    }

    public void SetAutoCLosing() => _disposable.Add(Game.CallAfterSecondsOld(AutoCloseSeconds, Hide));

    public void SetName(string text) => _nameText?.Text = text;

    public void Hide()
    {
        if (IsHiding)
            return;
        IsHiding = true;
        _disposable.Clear();
        OnHide();
        _canvas.BlocksRaycasts = false;
        _canvas.DOAlpha(0).Recycle();
    }

    public virtual void UpdateScale(float scale) => Object.LocalScale = new Vector3(scale);

    /// <summary>Over the middle of the footprint, raised by the object's icon offset.</summary>
    protected void SetPosition(Vector3 offset)
    {
        if (Entity.Match(out PrefabView view, out Size size))
            _target.SetTarget(new TargetTransform(view.Object), offset + new Vector3(IconPosition(Entity, size), 0));
    }

    /// <summary>Where a bubble belongs, from the origin of the entity's view.</summary>
    public static Vector2 IconPosition(Entity entity, Size size)
    {
        var center = Game.FieldView!.FieldToWorldPosition(new Vector2(size.x, size.y) * 0.5f);
        if (!entity.Match(out FieldIconOffset icon))
            return center;
        if (entity.Match(out Level level))
            foreach (var entry in icon.OffsetOnLevel)
                if (entry.Level == level.Value)
                    return center + entry.Offset;
        return center + new Vector2(icon.X, icon.Y);
    }

    protected void SetTargetPosition(Vector2 offset, Vector2 guiOffset)
    {
        if (Entity.Match(out PrefabView view))
            _target.SetTarget(new TargetTransform(view.Object), new Vector3(offset, 0), guiOffset);
    }

    protected override void OnFrame()
    {
        if (Entity.Has<Timer>())
            ShowRemainingTime();
        else if (Entity.Has<HasteBubble>() || Entity.Has<TimerBubble>())
            Hide();
        OnUpdate();
    }

    void ShowRemainingTime()
    {
        if (_timerText != null && Entity.Match(out Timer timer))
            _remain.Show(_timerText, timer.Remain);
    }

    /// <summary>A bubble that the pool takes back with its parent must not close its next owner's.</summary>
    protected override void OnDisabled() => _disposable.Clear();

    protected virtual void OnHide() { }

    protected virtual void OnUpdate() { }
}
