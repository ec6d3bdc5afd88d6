using System.Numerics;

namespace VazuZududuv;

/// <summary>What an object has made, or is making, in a bubble over it. A touch takes what is finished.</summary>
public class FlyResourceView : Behaviour, IGuiBehaviour, IMultiViewComponent, IPointerDownHandler, IPointerUpHandler, IFieldGuiScaler
{
    const float ScaleSeconds = 0.03f;
    const float FruitScale = 0.72f;

    [Field] Image _image = null!;
    [Field] SceneObject _scaleTransform = null!;
    [Field] ScalingGUI _zoom = null!;
    [Field] SceneObject _doneMark = null!;
    [Field] SceneObject _timerPlate = null!;
    [Field] Label _timer = null!;
    [Field] SceneObject collectWithResourcesBubble = null!;
    [Field] EntityImage resourceEntityImage = null!;
    [Field] Label resourceCountText = null!;
    [Field] SceneObject discount = null!;
    [Field] Label discountText = null!;

    CanvasGroup _canvas = null!;
    CanvasTarget _target = null!;
    Entity _ownerEntity;
    ResourceMeta? _collectWithResourcesMeta;
    TimeText _remain;
    bool _waitsForPanel;
    bool _isDisposed;

    /// <summary>A copy: when the session moves on, the flyer is made anew.</summary>
    public ISession Session { get; private set; } = null!;

    public static FlyResourceView ShowOver(Entity entity, ISession session)
    {
        var flyer = Pool.GetInstance(Game.Gui!.FlyResourceTemplate, GameBehaviour.GuiContainer);
        flyer.Init(entity, session);
        flyer.StandBack();
        EntityMultiExtention.Add(entity, flyer);
        return flyer;
    }

    bool IsFruit => _ownerEntity.Has<GenerateResourceBalance>() && _ownerEntity.Has<ObstacleBalance>();

    float RestScale => IsFruit ? FruitScale : 1;

    /// <summary>Behind all that the player has asked for. Bushes are many, so their fruit lies behind what he has made, too.</summary>
    void StandBack()
    {
        Object.MoveToBack();
        if (!IsFruit)
            Object.SiblingIndex = Object.Parent!.Children.ToArray().LastOrDefault(static other => other.Get<FlyResourceView>() is { IsFruit: true })?.SiblingIndex ?? 0;
    }

    /// <summary>Where the flyers of an object belong, from the origin of its view. Its level has no say in that.</summary>
    static Vector2 GetPlace(Entity entity, Size size) =>
        Game.FieldView!.MiddleOf(size) + (entity.Match(out FieldIconOffset icon) ? new Vector2(icon.X, icon.Y) : default);

    protected override void OnCreated()
    {
        _canvas = Object.GetOrAdd<CanvasGroup>();
        _target = Object.GetOrAdd<CanvasTarget>();
    }

    public void Init(Entity entity, ISession session)
    {
        (_ownerEntity, Session, _remain, _isDisposed) = (entity, session, default, false);
        if (Game.BalanceManager.ResourcesBalance.GetDescription(session.Revenue.Name) is { } resource
            && Game.Settings.TryGet(resource.AssetGuid, out GuiImageLazyLoad picture))
            _image.Sprite = picture.Sprite;
        collectWithResourcesBubble.Active = HasCollectWithResources();
        _doneMark.Active = session.IsDone && !collectWithResourcesBubble.Active;
        Tween.StopAll(_scaleTransform);
        _scaleTransform.LocalScale = new Vector3(RestScale);
        _zoom.SetTarget(new TargetTransform(Object));
        ShowTime();

        _canvas.Alpha = 0;
        if (entity.Has<BaseFieldGui>())
        {
            Hide();
            _waitsForPanel = true;
        }
        else if (Game.FieldView!.IsPlacing)
            Hide(); // it comes back with the others when the object is put down
        else
            Show();
    }

    /// <summary>Shows what picking an obstacle costs. False where it is free.</summary>
    public bool HasCollectWithResources()
    {
        _collectWithResourcesMeta = _ownerEntity.Match(out ObstacleBalance obstacle) ? obstacle.NeedResources?.Values.FirstOrDefault() : null;
        if (_collectWithResourcesMeta is not { } cost)
            return false;
        resourceEntityImage.Init(cost.Guid);
        resourceCountText.Text = Strings.Number(cost.Count);
        ShowDiscount();
        return true;
    }

    public void ShowDiscount()
    {
        if (_collectWithResourcesMeta is not { } cost)
            return;
        discount.Active = cost.Count != cost.RawCount;
        discountText.Text = Strings.Number(cost.RawCount);
    }

    /// <summary>To the right of the object's middle, when several stand in a row.</summary>
    public float Shift => _target.Offset.X;

    public void SetPosition(float shift = 0) => _target.SetTarget(new TargetPlace(_ownerEntity, GetPlace), new Vector3(shift, 0, 0));

    public void SetPosition(SceneObject target, Vector3 offset, Vector2 guiOffset) => _target.SetTarget(new TargetTransform(target), offset, guiOffset);

    public void UpdateScale(float scale)
    {
        Tween.StopAll(_scaleTransform);
        _scaleTransform.ScaleTo(new Vector3(scale * RestScale), ScaleSeconds).Ease(EaseKind.Linear);
    }

    public void Show()
    {
        if (_isDisposed)
            return;
        _waitsForPanel = false;
        _canvas.BlocksRaycasts = true;
        _canvas.Alpha = 0;
    }

    /// <summary>It stays with its object.</summary>
    public void Hide() => (_canvas.BlocksRaycasts, _waitsForPanel) = (false, false);

    /// <summary>It fades out into the pool.</summary>
    public void Dispose()
    {
        Hide();
        _isDisposed = true;
    }

    public void OnPointerDown(PointerEvent pointer) => CollectResources();

    public void OnPointerUp(PointerEvent pointer) { }

    public void CollectResources()
    {
        if (!_ownerEntity.IsValid())
            return;
        if (Session.IsDone)
        {
            StepForward();
            _ownerEntity.Set(new Collect());
        }
        else if (Session.IsProgress)
            SelectSystem.SelectEntity(_ownerEntity);
    }

    /// <summary>Of a building's orders the first is collected, and the player has touched this one.</summary>
    void StepForward()
    {
        var (flyers, orders) = (new Multi<FlyResourceView>(_ownerEntity), new Multi<ProductionSession>(_ownerEntity));
        if (flyers.IndexOf(this) is not (> 0 and var place) || place >= orders.Count)
            return;
        var order = orders[place];
        orders.RemoveAt(place);
        orders.Insert(0, order);
        flyers.RemoveAt(place);
        flyers.Insert(0, this);
    }

    protected override void OnFrame()
    {
        if (!_isDisposed && !IsHeld())
            Dispose();
        if (_waitsForPanel && !_ownerEntity.Has<BaseFieldGui>())
            Show();
        ShowTime();
        _target.Lift = HasteBubble.HeightOver(_ownerEntity);
        if (_canvas.StepFade(isShown: _canvas.BlocksRaycasts) && _isDisposed)
            Pool.RecycleInstance(this);
    }

    bool IsHeld() => _ownerEntity.Match(out Multi<FlyResourceView> flyers) && flyers.Contains(this);

    /// <summary>During an upgrade the object's countdown is that of the upgrade.</summary>
    void ShowTime()
    {
        _timerPlate.Active = Session.IsProgress && !_ownerEntity.Has<Upgrading>();
        if (_timerPlate.Active && _ownerEntity.Match(out Timer timer))
            _remain.Show(_timer, timer.Remain);
    }
}
