using System.Numerics;

namespace VazuZududuv;

/// <summary>A dish on a workbench's cloth. It rises under the pointer and can be dragged, or says from which level on.</summary>
public abstract class WorkbenchItem : Behaviour, IGuiBehaviour, IPointerDownHandler, IPointerUpHandler
{
    /// <summary>Dark, so that a faint picture still shows on the pale dish.</summary>
    static readonly Color _shadow = new(0.36f, 0.28f, 0.56f);

    [Field] protected StateLook _dish = null!;
    [Field] protected EntityImage _image = null!;
    [Field] protected Label _countText = null!;
    [Field] Label _textBlocked = null!;
    [Field] float _upScale = 1.2f;
    [Field] Vector2 _tooltipOffset = new(-190, 212);

    /// <summary>What the player's level is too low for, if anything.</summary>
    ResourceDescription? _tooHigh;

    protected DragGUI DragGui => Object.Get<DragGUI>()!;

    /// <summary>The player's level allows it.</summary>
    protected bool IsReached => _tooHigh == null;

    /// <param name="dimmed">The picture's alpha while the level isn't reached.</param>
    protected void ShowGood(ResourceDescription good, bool isReached, float dimmed)
    {
        _tooHigh = isReached ? null : good;
        _image.Init(good.AssetGuid);
        _image.image.Color = isReached ? Color.White : _shadow.WithAlpha(dimmed);
        if (isReached == (_dish.State == LookState.Locked))
            _dish.State = isReached ? LookState.Open : LookState.Locked;
        // The locked dish's own dusk would leave nothing of a picture that is faint already.
        if (!isReached)
            _image.image.Material = null;
        _textBlocked.Object.Parent!.Active = !isReached;
        _textBlocked.Text = Strings.Get("gui/production/level", ("level", Strings.Number(good.UnlockLevel)));
        DragGui.IsDragable = isReached;
    }

    /// <summary>The plate shows only when there is some.</summary>
    protected void ShowCount(int count, string prefix)
    {
        _countText.Object.Parent!.Active = count > 0 && IsReached;
        _countText.Text = prefix + Strings.Number(count);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        Game.Settings.Sounds.Gui.TapCard.Play();
        OnPressed();
        if (IsReached)
            ScaleTo(_upScale, 0.2f);
    }

    protected abstract void OnPressed();

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        ScaleTo(1, 0.3f);
        if (_tooHigh is not { } good)
            return;
        var text = Strings.Windows.Production.LevelRequirement(Strings.Name(good.AssetGuid), good.UnlockLevel);
        Pool.GetInstance(Game.Gui!.TooltipPrototype, Object).ShowText(text, Object, new Vector3(_tooltipOffset, 0), isSide: false);
    }

    void ScaleTo(float scale, float seconds)
    {
        Tween.CompleteAll(Object);
        Object.ScaleTo(scale, seconds).Ease(EaseKind.ExpoOut);
    }

    /// <summary>Ends a drag that is under way.</summary>
    public void ResetPosition()
    {
        DragGui.ResetPosition();
        Object.LocalScale = Vector3.One;
    }
}
