/*
 * A card in the shop's list. Init fills it from a ShopEntry and may be called again for another
 * one, so it sets every part that an earlier entry or selection could have changed. ShopDialog
 * calls OnSelected when the selection moves, which fades the build button in or out. A press on
 * that button passes the entity to ShopDialog.Pick, and nothing is paid here.
 */
namespace VazuZududuv;

/// <summary>The card of a kind that the shop sells: its picture, how many there are, and its price or what locks it.</summary>
public class ShopBuildingSlot : Behaviour, IGuiBehaviour, IShopSlot, IOptimizedScrollItem<ShopDialog, ShopEntry>
{
    [Field] StateLook _card = null!;
    [Field] EntityImage _image = null!;
    [Field] Label _nameText = null!;
    [Field] SceneObject _amount = null!;
    [Field] Label _amountText = null!;
    [Field] Label _levelText = null!;
    [Field] Button _selfButton = null!;
    [Field] Button _buildButton = null!;
    [Field] Label _buildButtonText = null!;
    [Field] ResourceGui[] _costs = [];

    /// <summary>Shown for a building of which the player may now have his first.</summary>
    [Field] SceneObject[] _whenNew = [];
    [Field] float duration = 0.5f;

    /// <summary>
    /// Lets the whole build button, price included, fade as one.
    /// </summary>
    CanvasGroup _buttonGroup = null!;
    ShopDialog _dialog = null!;
    ShopEntry _entry = null!;

    bool IsAvailable => _entry.Lock == null;

    protected override void OnCreated()
    {
        _selfButton.Init(OnClick, addDefaultSound: true);
        _buildButton.Init(OnBuildClick, addDefaultSound: true);
        _buttonGroup = _buildButton.Object.GetOrAdd<CanvasGroup>();
    }

    public void Init(ShopDialog dialog, ShopEntry entry, int index)
    {
        (_dialog, _entry) = (dialog, entry);
        // Only buildings can be new: a decoration of which the player has none stays an ordinary
        // open card.
        var isNew = IsAvailable && entry.Count == 0 && entry.Entity.Has<BuildingBalance>();
        // The order matters: a new card is available as well, so it is tested first. A card with a
        // lock is Done if the player has all there are, otherwise Locked.
        _card.State = isNew ? LookState.Chosen : IsAvailable ? LookState.Open : entry.IsComplete ? LookState.Done : LookState.Locked;
        foreach (var part in _whenNew)
            part.Active = isNew;
        _image.Init(entry.Entity, int.MaxValue);
        _nameText.Text = Strings.Name(entry.Entity);
        // A complete card still shows its count, such as 3/3; only a locked one hides it.
        _amount.Active = _card.State != LookState.Locked;
        _amountText.Text = $"{entry.Count}/{entry.Limit}";
        _levelText.Text = entry.Lock?.ReasonText ?? "";

        // The tutorial finds the button by this name.
        _buildButton.Object.Name = "BuildButton" + entry.Entity.GetId();
        _buildButton.Object.Active = IsAvailable;
        // An earlier deselection may have left the group at 0, which would make the button of the
        // next entry invisible.
        _buttonGroup.Alpha = 1;
        ShowCost();
    }

    void ShowCost()
    {
        // Counts the price fields in use. With three fields and two needed resources, two are
        // filled, the third is hidden and the button's own text gives way to the price. Resources
        // beyond the number of fields are not shown.
        var shown = 0;
        if (_entry.Entity.Match(out DecorBalance decor))
            foreach (var (_, amount) in decor.NeedResources)
                if (shown < _costs.Length)
                {
                    _costs[shown].Object.Active = true;
                    _costs[shown++].Init(amount, ResourceGui.Style.Need);
                }
        // With no price to show, as for anything but a decoration, the button carries its text
        // instead.
        _buildButtonText.Object.Active = shown == 0;
        for (; shown < _costs.Length; shown++)
            _costs[shown].Object.Active = false;
    }

    public Entity GetEntity() => _entry.Entity;

    public Guid GetSettings() => _entry.Settings;

    public SceneObject GetImageTransform() => _image.Object;

    /// <summary>A card without a button shakes its head; the reason is written on it.</summary>
    public void OnClick()
    {
        if (!IsAvailable)
            Motion.Refuse(_card.Object);
    }

    public void OnBuildClick() => _dialog.Pick(_entry.Entity);

    public void OnSelected(bool isSelected)
    {
        // Ends a fade still running, so that quick taps don't leave two of them pulling at the
        // same alpha.
        Tween.StopAll(_buttonGroup);
        // The button has to be active before the fade or nothing would be seen of it; a locked
        // card keeps it off.
        if (isSelected)
            (_buttonGroup.Alpha, _buildButton.Object.Active) = (0, IsAvailable);
        // After fading out the button is switched off, so that it can't be pressed unseen. After
        // fading in the &= changes nothing, and so never turns on the button of a locked card.
        _buttonGroup.FadeTo(isSelected ? 1 : 0, duration).Ease(EaseKind.ExpoOut).WhenDone(() => _buildButton.Object.Active &= isSelected);
    }
}
