using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Names an obstacle and says what clearing it costs. Its button, or a second tap on the obstacle, asks for the removal
/// or tells the player what is missing.
/// </summary>
public partial class ObstacleBubble : Behaviour, IGuiBehaviour, IViewComponent
{
    public enum BubbleState { Active, Gift, Ad, NotEnoughResource, Disabled }

    const float FadeInSeconds = 0.15f;
    const float FadeOutSeconds = 0.16f;

    /// <summary>The paper on both sides of the name.</summary>
    const float NameMargin = 56;

    const float TailLength = 21;
    const float TagScale = 0.72f;

    [Field] Label _name = null!;
    [Field] Button _actionButton = null!;
    [Field] Button _actionPresentButton = null!;

    /// <summary>All that is seen. It pops up from the tip of its tail, and a tap that misses the button counts too.</summary>
    [Field] Button _scale = null!;

    [Field] SceneObject _tail = null!;
    [Field] Image _freeImage = null!;
    [Field] EntityImage _resource = null!;
    [Field] Label _count = null!;
    [Field] SceneObject _oldCountTransform = null!;
    [Field] Label _oldCountText = null!;
    [Field] SceneObject _adSection = null!;
    [Field] EntityImage _adRewardImage = null!;
    [Field] Label _adRewardCount = null!;
    [Field] EntityImage _presentResource = null!;
    [Field] Label _presentCount = null!;
    [Field] SceneObject _presentLock = null!;

    [Field] Sprite? _defaultSprite;
    [Field] Sprite? _activeSprite;
    [Field] Sprite? _redSprite;
    [Field] Sprite? _graySprite;
    [Field] Sprite? _gift;
    [Field] Color _red = new(1, 0.73f, 0.73f);

    /// <summary>The least and the most; the name decides in between.</summary>
    [Field] Vector2 _width;
    [Field] float _height;

    /// <summary>The paper's size when it shows no name.</summary>
    [Field] Vector2 _tagSize;

    CanvasGroup _canvas = null!;
    CanvasTarget _target = null!;
    Entity _entity;
    ResourceMeta? _resourceMeta;
    int _requiredLevel;
    bool _isHiding;
    double _shownAt;

    /// <summary>In which its name is written.</summary>
    string _language = "";

    public BubbleState State { get; private set; }

    /// <summary>It has only just come up.</summary>
    public bool IsTooNew => GUI.IsDoubleClick(_shownAt);

    /// <summary>The paper with the name and the price.</summary>
    public GuiRect Paper => _scale.Object.Gui!;

    protected override void OnCreated()
    {
        (_canvas, _target) = (Object.GetOrAdd<CanvasGroup>(), Object.GetOrAdd<CanvasTarget>());
        _actionButton.Init(OnActionClick, addDefaultSound: false);
        _actionPresentButton.Init(OnActionClick, addDefaultSound: false);
        _scale.Init(OnActionClick, addDefaultSound: false);
    }

    public void Show(Entity entity)
    {
        (_entity, _isHiding, State, _shownAt) = (entity, false, BubbleState.Gift, Time.Now);
        Tween.StopAll(_canvas);
        (_canvas.Alpha, _canvas.BlocksRaycasts) = (0, true);
        _canvas.FadeTo(1, FadeInSeconds);
        ShowName();
        if (!entity.Match(out PrefabView view, out Size size))
            return;
        InitializePosition(view.Object, size);
        InitializeState(init: true);
        InitializeIcon();
    }

    void ShowName()
    {
        _language = Texts.Language;
        _name.Text = _entity.Match(out GiftResource gift) ? $"{Strings.Number(gift.Resource.Count)} × {Strings.Name(gift.Resource.Guid)}" : Strings.Name(_entity);
        PopUp(isAsked: _entity.Has<Select>());
    }

    /// <summary>
    /// One that stands there unasked is a small price tag behind the others, so that it leaves the island to be seen. The one
    /// that was asked for hangs in front: behind that of work under way, a click on its price would pay crystals for the work.
    /// </summary>
    void PopUp(bool isAsked)
    {
        var (hud, paper, scale) = (Game.FieldView!.Gui!, _scale.Object.Gui!, isAsked ? 1 : TagScale);
        Object.Parent = isAsked ? hud.ContainerTop : hud.Container;
        _name.Object.Active = isAsked;
        paper.SizeDelta = isAsked ? new Vector2(Math.Clamp(_name.NaturalSize.X + NameMargin, _width.X, _width.Y), _height) : _tagSize;
        paper.Pivot = paper.Pivot with { Y = -TailLength / paper.SizeDelta.Y };
        (paper.AnchoredPosition, _tail.Active) = (Vector2.Zero, true);
        if (!isAsked)
            Object.MoveToBack();
        Tween.StopAll(paper.Object);
        paper.Object.LocalScale = new Vector3(0.6f * scale, 0.6f * scale, 1);
        paper.Object.ScaleTo(scale, FadeInSeconds).Ease(EaseKind.BackOut);
    }

    public void Hide()
    {
        if (_isHiding || !Object.Active)
            return;
        (_isHiding, _canvas.BlocksRaycasts) = (true, false);
        Tween.StopAll(_canvas);
        _canvas.FadeTo(0, FadeOutSeconds).Ease(EaseKind.ExpoOut).WhenDone(() => Pool.RecycleInstance(this));
    }

    protected override void OnFrame()
    {
        if (_isHiding)
            return;

        // A bomb may have taken the obstacle, or have been paid for with its bubble open.
        if (!_entity.IsValid() || _entity.Has<Removing>())
        {
            Hide();
            _entity.Remove<ObstacleBubble>();
            return;
        }
        if (_name.Object.Active && _entity.Has<ShowBubble>() && !_entity.Has<Select>())
            PopUp(isAsked: false);
        if (_language != Texts.Language)
            ShowName();
        InitializeState(init: false);
        InitializeIcon();
    }

    protected override void OnFrameEnd()
    {
        if (!_isHiding && _name.Object.Active && _target.IsValid())
            KeepInSight();
    }

    /// <summary>
    /// Between the counters, the quests, the events and the buttons the paper comes in as far as it has to, over its obstacle
    /// if need be. So the price can be read at the window's edge, too, and the view stays for the next click.
    /// </summary>
    void KeepInSight()
    {
        _target.GetPositionAndScale(out var tip, out var scale);
        var (hud, room, size) = (Game.FieldView!.Gui!, Object.Parent!.Gui!.Rect, Paper.SizeDelta * scale);
        var corner = tip.XY() + new Vector2(-size.X / 2, TailLength * scale);
        var (bottom, top) = (PlaceOf(hud.BuildButton.Object).Top, PlaceOf(hud.Resources.Object).Y);

        // Below the last quest and the last event there is room up to the window's edge. The paper slides there and doesn't jump.
        var (edge, icons) = (Math.Min(Math.Max(corner.Y, bottom) + size.Y, top), PlaceOf(hud.IconColumn.Object));
        var left = hud.QuestPanel.Container is { ChildCount: > 0 } quests && PlaceOf(quests) is var column
            ? float.Lerp(column.Right, room.X, Math.Clamp(4 * (column.Y - edge) / size.Y, 0, 1))
            : room.X;
        var right = float.Lerp(room.Right, icons.X, hud.IconColumn.ColumnsAt(icons.Top - edge));
        var (least, most) = (new Vector2(left, bottom), new Vector2(right, top) - size);

        // Once the obstacle is well out of sight, the paper goes, too.
        var farthest = new Vector2(3 * size.Y);
        var way = Vector2.Clamp(Vector2.Clamp(corner, least, most) - corner, -farthest, farthest);
        (Paper.AnchoredPosition, _tail.Active) = (way / scale, way.Length() < TailLength);

        Rect PlaceOf(SceneObject element) => element.Gui!.WorldRect.Transform(Object.Parent.WorldToLocalMatrix);
    }

    void InitializePosition(SceneObject view, Size size)
    {
        var place = CanvasTarget.AboveFootprint(size);
        if (_entity.Has<FieldIconOffset>())
            place = BaseBubble.IconPosition(_entity, size);
        else if (view.GetInChildren<Collider>() is { } shape)
            place.Y = shape.Bounds.Max.Y - view.Position.Y;
        _target.SetTarget(new TargetTransform(view), new Vector3(place, 0));
    }

    void InitializeState(bool init)
    {
        if (_entity.Has<AdReward>())
        {
            State = BubbleState.Ad;
            return;
        }
        if (init && _entity.Match(out Position position))
        {
            if (_entity.Match(out BombWithRadius withRadius))
                withRadius.UpdateExplosionArea(_entity, position);
            else if (_entity.Match(out BombWithCost withCost))
                withCost.UpdateExplosionArea(_entity, position);
        }
        if (_entity.Has<GiftResource>() || !_entity.Match(out ObstacleBalance balance) || balance.NeedResources is not { FirstAmount: { } price } cost)
        {
            State = BubbleState.Gift;
            return;
        }
        if (init)
            Resource.AddMissing(_entity, cost, findPath: true);
        _resourceMeta = price;
        _requiredLevel = ObstacleBalance.GetRequiredLevel(_entity);
        State = Game.PlayerProfile.GetPlayerLevel() < _requiredLevel ? BubbleState.Disabled
            : Resource.Has(price) ? BubbleState.Active
            : BubbleState.NotEnoughResource;
    }

    void InitializeIcon()
    {
        var isPresent = _entity.Has<ShowBubbleReturnPresent>();
        _actionButton.Object.Active = !isPresent;
        _actionPresentButton.Object.Active = isPresent;
        if (isPresent)
            InitializePresentIcon();
        else
            InitializeBubbleIcon();
    }

    void InitializePresentIcon()
    {
        _presentLock.Active = CanRemoveObstacleBubble.IsLocked(_entity) || Game.FieldView?.IsReachable(_entity) == false;
        ShowReward(_presentResource, _presentCount);
    }

    void InitializeBubbleIcon()
    {
        var price = State is BubbleState.Active or BubbleState.NotEnoughResource ? _resourceMeta : null;
        var isFree = State == BubbleState.Gift || price is { Count: < 1 };
        _adSection.Active = State == BubbleState.Ad;
        _freeImage.Object.Active = isFree;
        _freeImage.Sprite = _gift;
        _resource.Object.Active = _count.Object.Active = !isFree && State != BubbleState.Ad;
        _oldCountTransform.Active = price != null && price.RawCount != price.Count;

        if (price != null)
        {
            ShowAmount(_resource, _count, price.Guid, price.Count);
            SetNumber(_oldCountText, price.RawCount);
        }
        else if (State == BubbleState.Disabled)
            ShowAmount(_resource, _count, Game.Settings.Resources.Experience, _requiredLevel);
        else if (State == BubbleState.Ad)
            ShowReward(_adRewardImage, _adRewardCount);

        var face = _actionButton.Object.Get<Image>()!;
        (face.Sprite, face.Color) = State switch
        {
            BubbleState.Ad => (_defaultSprite, Color.White),
            BubbleState.NotEnoughResource => (_redSprite, _red),
            BubbleState.Disabled => (_graySprite, Color.White),
            _ => (_activeSprite, Color.White),
        };
    }

    void ShowReward(EntityImage icon, Label count)
    {
        if (_entity.Match(out ObstacleBalance balance) && balance.RevenueResources?.FirstAmount is { } reward)
            ShowAmount(icon, count, reward.Guid, reward.Count);
    }

    static void ShowAmount(EntityImage icon, Label label, Guid resource, int count)
    {
        icon.Init(resource);
        SetNumber(label, count);
    }

    static void SetNumber(Label label, int number)
    {
        Span<char> digits = stackalloc char[11];
        number.TryFormat(digits, out var length);
        label.SetText(digits[..length]);
    }
}
