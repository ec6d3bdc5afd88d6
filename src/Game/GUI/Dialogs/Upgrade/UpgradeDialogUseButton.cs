/*
 * Switches between three buttons for one resource, so that exactly one shows: use when the player
 * has enough, buy when he lacks some and it is for sale, find otherwise. Use and buy both call the
 * action given to Initialize, which does the paying; find goes to HintsHelper by itself.
 */
namespace VazuZududuv;

/// <summary>Hands over what the player holds, buys what he lacks, or shows where to find what can't be bought.</summary>
public class UpgradeDialogUseButton : Behaviour, IGuiBehaviour
{
    [Field] Button _useTransform = null!;
    [Field] Button _hardTransform = null!;
    [Field] Button _findTransform = null!;
    [Field] ResourceGui _hardAmount = null!;

    Action? _onClick;
    ResourceMeta _resource = null!;

    /// <summary>It offers to buy.</summary>
    public bool IsNoResource => _hardTransform.Object.Active;

    public static bool CanBuy(ResourceMeta resource) => Game.IsMegaCheat || Game.BalanceManager.ResourcesBalance.GetDescription(resource.Name) is { CanBuy: true };

    protected override void OnCreated()
    {
        _useTransform.Init(OnPayClick, addDefaultSound: true);
        _hardTransform.Init(OnPayClick, addDefaultSound: true);
        // Reads the field at the time of the press, so this single set-up also serves resources
        // given by later calls of Initialize.
        _findTransform.Init(() => HintsHelper.FindResource(_resource.Guid), addDefaultSound: true);
    }

    public void Initialize(ResourceMeta resource, Action? onClick, bool isActive)
    {
        (_resource, _onClick) = (resource, onClick);
        var has = Resource.Has(resource);
        var isForSale = !has && CanBuy(resource);
        (_useTransform.Object.Active, _hardTransform.Object.Active, _findTransform.Object.Active) = (has, isForSale, !has && !isForSale);
        // The find button is left out: an inactive slot can still show where the resource comes
        // from.
        _useTransform.Interactable = _hardTransform.Interactable = isActive;
        if (!isForSale)
            return;
        _hardAmount.Init(Game.Settings.Resources.Hard, Resource.GetHardOfLacksResource(resource), ResourceGui.Style.None);
        // Set in both cases, so that a button used again loses its grey look.
        _hardAmount.image.image.Material = isActive ? null : Game.Settings.Materials.ImageGrayscale;
    }

    void OnPayClick() => _onClick?.Invoke();
}
