/*
 * Frames a building with its name, its upgrade button and arrows to its neighbours, as the base of
 * windows such as the production one. Show stores the owner and queues the window; OnOpen then
 * reads that owner to fill the labels, choose the buttons and move the view to the building. An
 * arrow asks GetSwitchObjects for the current list, closes this window and selects the neighbour.
 * Subclasses that override the lifecycle methods must call the base, or buttons stay dead and the
 * camera isn't released.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>A window round a building on the sharp field: its name, the way to its upgrade and the arrows to its neighbours.</summary>
public abstract class WorkbenchDialog : SwitchDialog, IFieldGui
{
    [Field] CanvasTarget _target = null!;
    [Field] Cloth _cloth = null!;
    [Field] Label _buildingName = null!;
    [Field] Label _description = null!;
    [Field] Label _textLevelRequired = null!;
    [Field] Button _buttonUpgradeEnable = null!;
    [Field] Button _buttonUpgradeDisable = null!;
    [Field] Button _buttonLeft = null!;
    [Field] Button _buttonRight = null!;
    [Field] Sprite? _buttonGreenSprite;
    [Field] Sprite? _buttonOrangeSprite;
    [Field] Vector2 _cameraOffset = new(0, 0.75f);

    /// <summary>
    /// Tells FieldPanel.Hide whether the window got as far as OnOpen or was merely queued.
    /// </summary>
    bool _wasOpened;

    public Entity OwnerEntity { get; private set; }

    public override bool NeedBlur => false;

    protected virtual bool MaySwitch => true;

    /// <summary>It makes way for its neighbour without fading out.</summary>
    protected virtual bool SwitchesHard => false;

    public abstract List<Entity> GetSwitchObjects();

    protected override void OnCreated()
    {
        _buttonUpgradeEnable.Init(OnUpgradeClick, addDefaultSound: true);
        _buttonUpgradeDisable.Init(() => Refuse(_buttonUpgradeDisable.Object), addDefaultSound: false);
        _buttonLeft.Init(OnLeftClick, addDefaultSound: true);
        _buttonRight.Init(OnRightClick, addDefaultSound: true);
    }

    public void Show(Entity entity)
    {
        // Must be set before queuing, because OnOpen takes everything it shows from the owner.
        OwnerEntity = entity;
        Enqueue(WindowPriority.Low);
    }

    public void Hide() => FieldPanel.Hide(this, _wasOpened);

    protected override void OnOpen()
    {
        _wasOpened = true;
        FieldPanel.OnOpen(this);
        _buildingName.Text = Strings.Name(OwnerEntity);
        _description.Text = Strings.Description(OwnerEntity);
        ShowUpgradeButton();
        // The list is built only if switching is allowed at all. More than one entry is also what
        // GetNeighbour demands, so a lone building gets no arrows.
        _buttonLeft.Object.Active = _buttonRight.Object.Active = MaySwitch && GetSwitchObjects().Count > 1;
        DialogUtils.MoveToTarget(OwnerEntity, _target, _cameraOffset);
    }

    public void RebuildLayout() => _cloth.RebuildLayout();

    void ShowUpgradeButton()
    {
        // Both are switched off first, so that neither remains when there is no further step.
        _buttonUpgradeEnable.Object.Active = _buttonUpgradeDisable.Object.Active = false;
        if (!UpgradeWindow.TryGetStep(OwnerEntity, out var step))
            return;
        // With a required level of 8, a player of level 7 gets the button that only shakes, unless
        // the cheat is on.
        var isReached = Game.PlayerProfile.GetPlayerLevel() >= step.NeedLevelForUpgrade || Game.IsMegaCheat;
        (isReached ? _buttonUpgradeEnable : _buttonUpgradeDisable).Object.Active = true;
        _textLevelRequired.Text = Strings.Get("common/required_level", ("level", Strings.Number(step.NeedLevelForUpgrade)));
        _buttonUpgradeEnable.Interactable = OwnerEntity.Match(out UpgradeCompletedGoal paid);
        // The paid goal holds a value only when the match succeeded, which is what Interactable
        // records here. Needs whose index is already paid are skipped: with three needs and index
        // 0 paid, the other two decide between green and orange.
        if (_buttonUpgradeEnable.Interactable)
            _buttonUpgradeEnable.Object.Get<Image>()!.Sprite = IsInStock(step, paid) ? _buttonGreenSprite : _buttonOrangeSprite;
    }

    /// <summary>All that is still to be paid is at hand, and none of it is hard currency.</summary>
    static bool IsInStock(FieldObjectLevel step, UpgradeCompletedGoal paid) =>
        step.NeedResources.Values.Where((_, index) => !paid.Indexes.Contains(index))
            .All(static need => Resource.Has(need) && (need.Guid != Game.Settings.Resources.Hard || need.Count < 1));

    /// <summary>Says no with a shake and a sound.</summary>
    public static void Refuse(SceneObject item)
    {
        Motion.Refuse(item);
        Game.Settings.Sounds.Game.WrongAction.Play(fadeIn: true);
    }

    public void OnUpgradeClick()
    {
        Close();
        UpgradeWindow.Open(OwnerEntity);
    }

    /// <summary>
    /// The way round is closed: with three buildings and the owner at index 0, left leads to (0 - 1
    /// + 3) % 3 = 2.
    /// </summary>
    public void OnLeftClick() => SwitchTo(GetLeftObject(GetSwitchObjects, OwnerEntity), SwitchesHard);

    public void OnRightClick() => SwitchTo(GetRightObject(GetSwitchObjects, OwnerEntity), SwitchesHard);

    protected override void OnClosing()
    {
        Game.Camera!.RevertToRememberScale(Animation.DefaultDuration, null);
        Game.Camera.Unblok();
        FieldPanel.OnClosing(OwnerEntity);
    }
}
