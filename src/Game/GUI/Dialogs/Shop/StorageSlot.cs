/*
 * Shows one kind of stored object in the shop and lets the player place it again. Init binds the
 * card to its dialog and entity, and must run before a click, since the handlers use both. A click
 * on the card goes to the dialog, while the place button hands the entity to the dialog's Pick.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The card of the objects of one kind that the player has put away.</summary>
public class StorageSlot : Behaviour, IGuiBehaviour, IShopSlot, IOptimizedScrollItem<ShopDialog, (Entity Entity, int Count)>
{
    [Field] EntityImage _image = null!;
    [Field] Label _count = null!;
    [Field] Label _name = null!;
    [Field] Button _selfButton = null!;
    [Field] Button _placeButton = null!;
    [Field] Vector2 _tooltipOffset = new(200, 150);

    ShopDialog _dialog = null!;
    Entity _entity;

    protected override void OnCreated()
    {
        _selfButton.Init(OnClick, addDefaultSound: true);
        _placeButton.Init(OnPlaceClick, addDefaultSound: true);
    }

    public void Init(ShopDialog dialog, (Entity Entity, int Count) kind, int index)
    {
        (_dialog, _entity) = (dialog, kind.Entity);
        // An entity without a Level component is drawn as level 1.
        _image.Init(_entity, _entity.Match(out Level level) ? level.Value : 1);
        _name.Text = Strings.Name(_entity);
        _count.Text = Strings.Number(kind.Count);
    }

    public Guid GetSettings() => _entity.Match(out Settings settings) ? settings.Value : Guid.Empty;

    public SceneObject GetImageTransform() => _image.Object;

    public void OnClick() => _dialog.OnItemSelect(this);

    public void OnSelected(bool isSelected)
    {
        // Only selecting opens a tooltip; deselecting does nothing here.
        if (isSelected)
            Pool.GetInstance(Game.Gui!.TooltipPrototype, Object.Parent).Show(_entity, Object, new Vector3(_tooltipOffset, 0), isSide: true, showMagnifier: false);
    }

    public void OnPlaceClick() => _dialog.Pick(_entity);
}
