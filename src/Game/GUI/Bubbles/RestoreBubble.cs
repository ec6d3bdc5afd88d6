namespace VazuZududuv;

/// <summary>
/// The button over an object whose next stage may begin. A hidden one can be shown again for as long as its object holds it;
/// after that it goes back to the pool.
/// </summary>
public class RestoreBubble : Behaviour, IGuiBehaviour, IViewComponent, IFieldGuiScaler
{
    [Field] SceneObject canBuildRectTransform = null!;
    [Field] SceneObject hasResourcesRectTransform = null!;
    [Field] SceneObject miniGameRectTransform = null!;

    CanvasGroup _canvas = null!;
    CanvasTarget _target = null!;
    Entity _ownerEntity;

    protected override void OnCreated()
    {
        _canvas = Object.GetOrAdd<CanvasGroup>();
        _target = Object.GetOrAdd<CanvasTarget>();
        foreach (var button in Object.GetAllInChildren<Button>(includeInactive: true))
            button.Init(OnClick, addDefaultSound: true);
    }

    public void Init(Entity ownerEntity)
    {
        _ownerEntity = ownerEntity;

        // It comes unasked, and must not cover what the player has opened.
        Object.MoveToBack();
        Show();
        if (Game.FieldView!.IsPlacing)
            Hide();
        UpdatePosition();
        ShowMark(canBuildRectTransform);
        Refresh();
    }

    public void Show() => (_canvas.BlocksRaycasts, _canvas.Alpha) = (true, 0);

    public void Hide() => _canvas.BlocksRaycasts = false;

    public void UpdatePosition() => _target.SetTarget(new TargetPlace(_ownerEntity, AnchoredBubble.IconPosition));

    /// <summary>It is a button, and keeps its size at every zoom.</summary>
    public void UpdateScale(float scale) { }

    public void OnClick() => SelectSystem.SelectEntity(_ownerEntity);

    protected override void OnFrame()
    {
        var isHeld = _ownerEntity.Match(out RestoreBubble held) && held == this;
        if (!isHeld)
            Hide();
        else if (!_ownerEntity.Has<PrefabView>())
            _ownerEntity.Remove<RestoreBubble>();

        if (!_canvas.StepFade(isShown: _canvas.BlocksRaycasts))
            Refresh();
        else if (!isHeld)
            Pool.RecycleInstance(this);
    }

    void Refresh()
    {
        if (_ownerEntity.Match(out RestorableObjectBalance restorable) && restorable.FreeToRestore)
            ShowMark(hasResourcesRectTransform);
        else if (_ownerEntity.Match(out UpgradeCompletedGoal paid))
            ShowMark(!UpgradeWindow.TryGetStep(_ownerEntity, out var step) || !CanUpgradeSystem.IsResourcesCollected(step.NeedResources, paid) ? canBuildRectTransform
                : step.MiniGame == FieldObjectLevel.MiniGameType.None ? hasResourcesRectTransform
                : miniGameRectTransform);
    }

    void ShowMark(SceneObject mark)
    {
        canBuildRectTransform.Active = mark == canBuildRectTransform;
        hasResourcesRectTransform.Active = mark == hasResourcesRectTransform;
        miniGameRectTransform.Active = mark == miniGameRectTransform;
    }
}
