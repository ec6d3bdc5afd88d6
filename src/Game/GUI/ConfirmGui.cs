using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// The buttons over an object that is being placed. They count as a window: the HUD makes way for them, and dialogs wait.
/// The manager's close cancels the placing; the panel's own only puts the buttons away.
/// </summary>
public class ConfirmGui : PopupBehaviour, IWindowBehaviour, IViewComponent, ITarget
{
    const float SeeThroughAlpha = 0.5f;
    const float RefusedAlpha = 0.5f;

    [Field] Button _okButton = null!;
    [Field] Button _invisibilityButton = null!;
    [Field] Button _flipButton = null!;
    [Field] Button _cancelButton = null!;
    [Field] Button _storeButton = null!;

    /// <summary>Pale where the object can't stand.</summary>
    [Field] CanvasGroup _okGroup = null!;

    CanvasTarget _target = null!;
    WindowBehaviour.Manager? _manager;
    Entity entity;
    bool _isOpen;
    bool _isBuildingOrDecor;
    bool _invisibilityMode;

    /// <summary>A building, a decoration or a bomb is being placed.</summary>
    public static bool IsMovingEntityWindow { get; private set; }

    public Button OkButton => _okButton;
    public Button CancelButton => _cancelButton;

    public WindowPriority Priority { get; private set; }
    public override bool IsOpen => _isOpen && base.IsOpen;
    public bool NeedBlur => false;

    /// <summary>A lesson can't go on without the object that it has the player place.</summary>
    public bool CloseOnEscape => Game.Tutorial?.IsTutorialActive() != true;

    static Field Field => Game.FieldView!;

    protected override void OnCreated()
    {
        _target = Object.GetOrAdd<CanvasTarget>();
        _okButton.Init(OnOkClick, addDefaultSound: true);
        _cancelButton.Init(OnCancelClick, addDefaultSound: true);
        _flipButton.Init(OnFlipClick, addDefaultSound: true);
        _invisibilityButton.Init(OnInvisibilityClick, addDefaultSound: true);
        _storeButton.Init(OnStorageClick, addDefaultSound: true);
    }

    public void Show(Entity entity)
    {
        this.entity = entity;
        Refresh(entity);
        _isBuildingOrDecor = entity.Has<BuildingBalance>() || entity.Has<DecorBalance>();
        IsMovingEntityWindow = _isBuildingOrDecor || entity.Has<BombWithCost>();
        _okButton.Interactable = _cancelButton.Interactable = true;
        _storeButton.Object.Active = entity.Has<DecorBalance>() && !Field.IsSellMode;

        // A beginner places his first buildings with yes and no alone. A road's picture follows from its neighbours.
        var hasAllButtons = _isBuildingOrDecor && Game.Tutorial?.IsBeginner() == false;
        _invisibilityButton.Object.Active = hasAllButtons;
        _flipButton.Object.Active = (hasAllButtons || entity.Has<DecorBalance>()) && !entity.Has<Road>();
        _invisibilityMode = hasAllButtons && entity.Match(out PrefabView view) && view.Alpha < 1;

        // It is unseen while it waits for its turn.
        Initialize().Object.Get<CanvasGroup>()!.Alpha = 0;
        Game.Gui!.WindowManager.OpenQueued(this, WindowPriority.Low);
    }

    public void OpenFromQueue(WindowBehaviour.Manager? manager, WindowPriority priority)
    {
        (_manager, _isOpen, Priority) = (manager, true, priority);
        manager?.OnOpenWindow(this);
        Field.Gui?.Resources.SetInteract(false);
        Open();
    }

    /// <summary>On the roof of the object's picture, or at the far corner of its footprint where that reaches higher.</summary>
    public void Refresh(Entity entity)
    {
        if (!entity.Match(out PrefabView view, out Size size))
            return;
        var place = CanvasTarget.AboveFootprint(Field.HeldSize(entity, size));
        if (view.Object.GetInChildren<Collider>() is { } shape)
            place.Y = MathF.Max(place.Y, shape.Bounds.Top - view.Object.Position.Y);
        _target.SetTarget(this, new Vector3(place, 0));
    }

    bool ITarget.IsValid() => entity.Has<Move>();

    /// <summary>The object's cell, not its view: the view sways, and buttons have to stand still.</summary>
    Vector3 ITarget.GetPosition() => entity.Match(out Move move) ? new Vector3(Field.FieldToWorldPosition(move.Position), 0) : default;

    /// <summary>The hill is kept for decorations, and looks free to anything.</summary>
    bool IsOnHill => entity.Match(out Move move) && Field.GetZone(move.Position) == ZoneType.ZoneOlimp && !Field.GetAddEntityInfo(entity).CanAddToOlimp;

    protected override void OnFrame() => _okGroup.Alpha = Field.CanAddMovingEntity() ? 1 : RefusedAlpha;

    public void OnOkClick()
    {
        if (!Field.CanAddMovingEntity())
        {
            Game.Settings.Sounds.Game.WrongAction.Play(fadeIn: true);
            Motion.Refuse(_okGroup.Object);
            Game.Gui!.ShowPopupFlyMessage(Object, Texts.Get(IsOnHill ? "gui/only_decorations" : "gui/place_is_taken"));
            return;
        }
        if (Field.IsSellMode)
            Field.StartBuild();
        else
            Field.EndMove();
        Close();
    }

    public void OnCancelClick()
    {
        if (entity.Match(out Move move) && move.SizeFlipped != entity.Has<SizeFlipped>())
            OnFlipClick();
        if (Field.IsSellMode)
            Field.CancelBuild();
        else
            Field.CancelMove();
        Close();
    }

    public void OnFlipClick()
    {
        if (!entity.Match(out Move move))
            return;
        entity.Set(new Move(move.Position, !move.SizeFlipped));
        if (entity.Match(out PrefabView view, out MoveView cells))
        {
            view.ShowTurn();
            cells.Reshow();
        }
        Refresh(entity);
    }

    public void OnInvisibilityClick() => ChangePrefabViewsAlpha(_invisibilityMode = !_invisibilityMode);

    /// <summary>Lets the player see and reach through buildings and decorations, until he switches it off again.</summary>
    public void ChangePrefabViewsAlpha(bool invisibility)
    {
        foreach (var (_, view) in Game.CurrentWorld.Group<WithAny<BuildingLevelView, DecorView>>().Enumerate<PrefabView>())
        {
            view.Alpha = invisibility ? SeeThroughAlpha : 1;
            view.Object.GetInChildren<Collider>()?.Enabled = !invisibility;
        }
    }

    public void OnStorageClick()
    {
        if (entity.Match(out PrefabView view, out GuiImageLazyLoad picture))
            Game.Gui!.DropProfit.DropBuilding(view.Object.Position, picture.Sprite);
        Game.Settings.Sounds.Game.VanishObject.Play(fadeIn: true);
        Field.PutInStorage();

        // Had it come from the storage, that mode would send the next object there whose move is cancelled.
        Field.PlaceOnMap();
        Close();
        Field.Gui?.Show();
        Game.Save();
    }

    void IWindowBehaviour.Close() => OnCancelClick();

    /// <summary>Puts the buttons away and leaves the object as it is. A second call does nothing.</summary>
    public void Close()
    {
        if (entity.IsNull)
            return;
        var manager = _manager;
        (entity, _manager) = (Entity.Null, null);
        _isBuildingOrDecor = _invisibilityMode = _isOpen = IsMovingEntityWindow = false;
        Game.FieldView?.Gui?.Resources.SetInteract(true);
        Game.Gui?.WindowManager.Dequeue(this);
        manager?.OnCloseWindow(this);
        Hide();
        Pool.RecycleInstance(this);
    }

    /// <summary>Takes the buttons off an object, if it has them.</summary>
    public static void TakeOff(Entity entity)
    {
        if (entity.Match(out ConfirmGui buttons) && buttons.entity == entity)
            buttons.Close();
        entity.Remove<ConfirmGui>();
    }

    /// <summary>A reload takes the buttons away without closing them.</summary>
    protected override void OnDestroyed()
    {
        if (!entity.IsNull)
            Forget();
    }

    public static void Forget() => IsMovingEntityWindow = false;
}
