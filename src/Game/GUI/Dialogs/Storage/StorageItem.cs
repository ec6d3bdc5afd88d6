/*
 * Shows one good of the storage dialog as locked, plain or with an exchange button in place of its
 * name. Init derives that state from the entity and the player's level. Taps go to the dialog,
 * which keeps the single selection and calls back OnSelected; each exchange goes through Larder
 * and refreshes the cell once the good runs out. Cells are pooled, so Init must reset whatever an
 * earlier good left behind.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>A good on its shelf. A tap describes it and offers to give it away for experience.</summary>
public class StorageItem : Behaviour, IGuiBehaviour, IPoolRecycleHandler
{
    const float LockedAlpha = 0.7f;

    [Field] EntityImage _image = null!;
    [Field] SceneObject _amount = null!;
    [Field] ResourceValueGui _amountText = null!;
    [Field] Label _nameText = null!;
    [Field] Button _selfButton = null!;
    [Field] SceneObject _disabled = null!;
    [Field] Label _levelText = null!;
    [Field] SceneObject _rays = null!;
    [Field] StorageExchangeButton _exchangeButton = null!;
    [Field] EntityImage _buttonImage = null!;

    /// <summary>The experience flies from here.</summary>
    [Field] SceneObject _starTransform = null!;

    /// <summary>Without it only the selected good has its button.</summary>
    [Field] bool _alwaysShowExchangeButton = true;
    [Field] Vector2 _tooltipOffset = new(130, 125);

    StorageDialog _dialog = null!;
    Entity _entity;
    bool _isAvailable = true;
    bool _occupyStorage;
    bool _isSelected;

    /// <summary>
    /// An entity without a Resource component counts as not held, just like an amount of zero.
    /// </summary>
    bool IsHeld => _entity.Match(out Resource resource) && resource.Value > 0;

    /// <summary>
    /// Computed afresh on each read, so the button and the name must be refreshed after the
    /// selection or the amount changes.
    /// </summary>
    bool CanExchange => (_alwaysShowExchangeButton || _isSelected) && _occupyStorage && IsHeld;

    public Entity Entity => _entity;

    protected override void OnCreated() => _selfButton.Init(OnClick, addDefaultSound: true);

    public void Init(StorageDialog dialog, Entity entity)
    {
        (_dialog, _entity, _isSelected) = (dialog, entity, false);
        var required = entity.Match(out PlayerLevelRequirement requirement) ? requirement.Level : 0;
        // A held good is never locked. With a required level of 5 and a player at level 3, an
        // amount of 0 locks it, but an amount of 1 doesn't. Without a requirement the level needed
        // is 0.
        _isAvailable = IsHeld || Game.PlayerProfile.GetPlayerLevel() >= required;
        _occupyStorage = Larder.GetDescription(entity) is { OccupyStorage: true };

        _image.Init(entity);
        _image.image.Material = _isAvailable ? null : Material.Find("Custom/Dusk");
        _image.image.Color = _isAvailable ? Color.White : Color.White.WithAlpha(LockedAlpha);
        _amount.Active = _isAvailable;
        _disabled.Active = !_isAvailable;
        _rays.Active = false;
        if (_isAvailable)
        {
            _nameText.Text = Strings.Name(entity);
            _amountText.Initialize(entity, "{0}");
        }
        else
            _levelText.Text = Strings.Get("common/required_level", ("level", Strings.Number(required)));
        // Sets the button at once, without the fade that UpdateButtonState plays, and needs
        // _occupyStorage from above.
        _exchangeButton.Initialize(CanExchange, OnExchangeClick);
        ShowOffer();
    }

    /// <summary>The button takes the place of the name.</summary>
    void ShowOffer()
    {
        _nameText.Object.Active = _isAvailable && !CanExchange;
        if (CanExchange)
            _buttonImage.Init(_entity);
    }

    public void OnClick()
    {
        // A good that isn't held can't be selected, so tapping it clears the selection of another.
        _dialog.OnItemSelect(IsHeld ? this : null);
        if (!_isAvailable)
        {
            Motion.Refuse(_disabled);
            return;
        }
        var tooltip = Pool.GetInstance(Game.Gui!.TooltipPrototype, Object);
        tooltip.Show(_entity, Object, new Vector3(_tooltipOffset, 0), isSide: true, showMagnifier: true);
        tooltip.HideWhenMove = true;
    }

    public void OnSelected(bool isSelected)
    {
        _rays.Active = _isSelected = isSelected;
        _exchangeButton.UpdateButtonState(CanExchange);
        ShowOffer();
    }

    public void OnExchangeClick()
    {
        // The finger may still be down while the dialog fades out.
        if (_dialog.IsOpen && Larder.Exchange(_entity))
        {
            Game.Settings.Sounds.Gui.Button.Play();
            Game.Gui!.DropProfit.Fly(_starTransform.Position, ResourcesSettings.CreateResourceMeta(Game.Settings.Resources.Experience, 1));
        }
        // When the last unit is gone, this keeps the selection as it is but disables the button,
        // which also ends a long press that is still repeating, and brings back the name.
        if (!IsHeld)
            OnSelected(_isSelected);
    }

    /// <summary>Scrolled out of view, it will soon show another good.</summary>
    public void OnPoolRecycled()
    {
        // The dialog must let go of this cell now, or its selection would pass to whichever good
        // the cell shows next.
        if (_isSelected)
            _dialog.OnItemSelect(null);
    }
}
