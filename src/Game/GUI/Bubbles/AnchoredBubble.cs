using System.Numerics;

namespace VazuZududuv;

/// <summary>Hangs over an object of the field. It fades in, follows the object's view, and fades out into the pool.</summary>
public abstract class AnchoredBubble : Behaviour, IGuiBehaviour, IViewComponent
{
    protected const float AutoCloseSeconds = 3;

    /// <summary>A foundation's height as a share of the finished building's, for which the icon offset is made.</summary>
    const float FoundationHeight = 0.5f;

    protected readonly CompositeDisposable _disposable = new();
    protected CanvasGroup _canvas = null!;
    protected CanvasTarget _target = null!;
    IDisposable? _return;

    public Entity Entity { get; set; }

    /// <summary>It fades out: it takes no more taps, and its entity may have a newer bubble already.</summary>
    public bool IsHiding { get; private set; }

    protected override void OnCreated()
    {
        _canvas = Object.GetOrAdd<CanvasGroup>();
        _target = Object.GetOrAdd<CanvasTarget>();
    }

    /// <summary>Also calls a bubble back that is fading out.</summary>
    protected void FadeIn(Entity entity)
    {
        (Entity, IsHiding) = (entity, false);
        _disposable.Clear();
        Animation.StopAnimations(Object);
        _canvas.BlocksRaycasts = true;
        _canvas.Alpha = 0;
        _canvas.DOAlpha(1);
    }

    protected void HideAfter(float seconds) => _disposable.Add(Game.CallAfterSecondsOld(seconds, Hide));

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

    /// <summary>
    /// It makes way while something is being placed, and comes back. Until the second half of a double click on the tick has
    /// passed, it takes no touch, or that would pay its price.
    /// </summary>
    public void StandAside(bool isAside)
    {
        _return?.Dispose();
        if (IsHiding)
            return;
        _canvas.BlocksRaycasts = false;
        _canvas.DOAlpha(isAside ? 0 : 1);
        if (!isAside)
            _disposable.Add(_return = Game.CallAfterSecondsOld((float)GUI.DoubleClickTime, () => _canvas.BlocksRaycasts = true));
    }

    /// <summary>Over the middle of the footprint, raised by the object's icon offset.</summary>
    protected void SetPosition(Vector3 offset) => _target.SetTarget(new TargetPlace(Entity, IconPosition), offset);

    /// <summary>Where a bubble belongs, from the origin of the entity's view.</summary>
    public static Vector2 IconPosition(Entity entity, Size size)
    {
        var center = Game.FieldView!.MiddleOf(size);
        if (!entity.Match(out FieldIconOffset icon))
            return center;
        if (!entity.Match(out Level level))
            return center + new Vector2(icon.X, icon.Y);
        return center + (level == 1 && entity.Has<BuildStage>() ? new Vector2(icon.X, icon.Y * FoundationHeight) : icon.At(level));
    }

    protected void SetTargetPosition(Vector2 offset, Vector2 guiOffset)
    {
        if (Entity.Match(out PrefabView view))
            _target.SetTarget(new TargetTransform(view.Object), new Vector3(offset, 0), guiOffset);
    }

    /// <summary>A bubble that the pool takes back with its parent must not close its next owner's.</summary>
    protected override void OnDisabled() => _disposable.Clear();

    protected virtual void OnHide() { }
}
