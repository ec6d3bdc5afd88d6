/*
 * Shows one pack with its price and sells it for hard currency. A dialog calls the static Fill,
 * which gives each card its pack through Init. A click asks Resource.Remove for the payment, and
 * the goods are handed out only in its callback, OnPaid. OnFrame keeps the look of the price in
 * step with what the player can afford.
 */
namespace VazuZududuv;

/// <summary>A pack of energy or bombs on its card. It can be bought again and again.</summary>
public class BuyResourceDialogItem : Behaviour, IGuiBehaviour
{
    public const string Energy = "energy_";
    public const string Bombs = "bombs_";

    [Field] Label _countText = null!;
    [Field] EntityImage _profitIcon = null!;
    [Field] ResourceGui _price = null!;
    [Field] Button _buyButton = null!;

    ResourceMeta _resource = null!;
    ResourceMeta _needResource = null!;
    Action? _onBuyAction;
    string _category = "";
    bool _canPay;
    /// <summary>
    /// Infinitely long ago, so that the first click can't count as the second of a pair.
    /// </summary>
    double _clickedAt = double.NegativeInfinity;

    protected override void OnCreated() => _buyButton.Init(OnBuyClick, addDefaultSound: true);

    /// <summary>Puts a pack on each slot. Packs without a slot are left out, slots without a pack are hidden.</summary>
    public static void Fill(IReadOnlyList<BuyResourceDialogItem> slots, string category, Guid resource, IEnumerable<(int Count, int Price)> packs, Action? onBuyAction)
    {
        var filled = 0;
        // Zip stops at the shorter list: three slots and two packs leave filled at 2, and the
        // third slot is hidden below.
        foreach (var (slot, pack) in slots.Zip(packs))
        {
            slot.Init(category, ResourcesSettings.CreateResourceMeta(resource, pack.Count), ResourcesSettings.CreateResourceMeta(Game.Settings.Resources.Hard, pack.Price), onBuyAction);
            filled++;
        }
        foreach (var slot in slots.Skip(filled))
            slot.Object.Active = false;
    }

    public void Init(string category, ResourceMeta resource, ResourceMeta needResource, Action? onBuyAction)
    {
        (_category, _resource, _needResource, _onBuyAction) = (category, resource, needResource, onBuyAction);
        _countText.Text = "+" + Strings.Number(resource.Count);
        _profitIcon.Init(resource.Guid);
        ShowPrice();
    }

    void ShowPrice()
    {
        _canPay = Resource.Has(_needResource);
        _price.Init(_needResource, ResourceGui.Style.Need);
    }

    protected override void OnFrame()
    {
        // Redraws only when the answer flips, as the balance can change through other cards or the
        // game behind.
        if (_canPay != Resource.Has(_needResource))
            ShowPrice();
    }

    /// <summary>Bought energy earns its puzzle points when it is spent, so its price earns none.</summary>
    public void OnBuyClick()
    {
        if (GUI.IsDoubleClick(_clickedAt))
            return;
        _clickedAt = Time.Now;
        Resource.Remove(Game.GetCurrentWorldName(), _needResource, OnPaid, ignorePuzzleEvent: _category == Energy);
    }

    void OnPaid()
    {
        Resource.Add(_resource, "hard", IncomeSource.Purchase, UpdateMode.Model);
        Events.Push(new BuyEvent(_resource.Guid, _resource.Count));
        Game.Settings.Sounds.Game.ActionWithHard.Play(fadeIn: true);
        Game.Gui!.DropProfit.Fly(_profitIcon.Object.Position, _resource);
        _onBuyAction?.Invoke();
        // Comes after the pack is added and the caller's action has run, so that the save includes
        // both.
        Game.Save();
        // An open production window is refreshed by hand, since the stock has just changed.
        if (Game.Gui.WindowManager.TryGet<ProductionWindow>(out var production))
            production.UpdateRecipe();
    }
}
