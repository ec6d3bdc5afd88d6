namespace VazuZududuv;

/// <summary>Shows what is missing for a payment, and sells it for hard currency. Exactly one of the caller's two actions runs.</summary>
public class NoResourcesDialog : WindowBehaviour
{
    // The sale: so many times what is missing, at this share of its price.
    const float SaleProfitMultiplier = 10;
    const float DiscountMultiplier = 0.9f;

    [Field] ResourceRow _resourcesContainer = null!;
    [Field] Button _buy = null!;
    [Field] Button _saleBuy = null!;
    [Field] ResourceGui _hardText = null!;
    [Field] ResourceGui _saleText = null!;

    /// <summary>All that is required, also what the player has.</summary>
    Dictionary<Guid, int> _resources = [];

    /// <summary>What is on show. This is what is sold, at the price on show.</summary>
    Shortfall _shortfall = null!;
    string _category = "";
    Action? _onSuccess;
    Action? _onFailed;
    bool _removeOnBuy;
    Entity _hintEntity;

    protected override void OnCreated()
    {
        _buy.Init(OnBuyClick, addDefaultSound: true);
        _saleBuy.Init(OnSaleBuyClick, addDefaultSound: true);
    }

    /// <param name="removeOnBuy">The dialog makes the payment too. Without it that is left to <paramref name="onSuccess"/>.</param>
    public void Open(string category, IReadOnlyDictionary<string, ResourceMeta> resources, Action? onSuccess, Action? onFailed, bool removeOnBuy) =>
        Open(category, Resource.ToCounts(resources), onSuccess, onFailed, removeOnBuy);

    public void Open(string category, Guid resource, int count, Action? onSuccess, Action? onFailed) =>
        Open(category, new Dictionary<Guid, int> { [resource] = count }, onSuccess, onFailed);

    public void Open(string category, IReadOnlyDictionary<Guid, int> resources, Action? onSuccess, Action? onFailed, bool removeOnBuy = true)
    {
        (_category, _resources, _onSuccess, _onFailed, _removeOnBuy) = (category, new(resources), onSuccess, onFailed, removeOnBuy);
        if (Shortfall.FindUnbuyable(_resources) is { } unbuyable)
        {
            Refuse(unbuyable);
            return;
        }
        Refresh();
        Enqueue(WindowPriority.OnTop);
    }

    /// <summary>With nothing to sell it never opens. The player is told what is missing, and led there if the island has it.</summary>
    void Refuse(Guid resource)
    {
        Object.Destroy();
        Game.Gui!.ShowPopupMessage(Strings.Get("gui/no_resource", ("resource", Strings.Name(resource))));
        Game.Settings.Sounds.Game.WrongAction.Play(fadeIn: true);
        _onFailed?.Invoke();
        if (Hints.Resource.HasResourceOnMap(resource))
            HintsHelper.FindResource(resource);
    }

    /// <summary>What the resources are needed for.</summary>
    public void SetHintEntity(Entity entity)
    {
        _hintEntity = entity;
        foreach (var item in _resourcesContainer.Slots)
            item.SetHintEntity(entity);
    }

    /// <summary>The island goes on behind the dialog: a hero may bring some of what was missing.</summary>
    protected override void OnFrame()
    {
        if (IsOpen && _shortfall.IsOutdated)
            Refresh();
    }

    void Refresh()
    {
        _shortfall = new Shortfall(_resources);
        _resourcesContainer.ShowHeld(_resources.Where(static pair => !Resource.Has(pair.Key, pair.Value)));
        SetHintEntity(_hintEntity);
        var hard = Game.Settings.Resources.Hard;
        _hardText.Init(hard, GetHard(), ResourceGui.Style.Need);
        _saleText.Init(hard, GetPrice(DiscountMultiplier, SaleProfitMultiplier), ResourceGui.Style.Need);
    }

    public int GetHard() => _shortfall.Hard;

    int GetPrice(float discountMultiplier, float profitMultiplier) => (int)MathF.Round(profitMultiplier * GetHard() * discountMultiplier);

    public void OnBuyClick() => Buy(1, 1);

    public void OnSaleBuyClick() => Buy(DiscountMultiplier, SaleProfitMultiplier);

    void Buy(float discountMultiplier, float profitMultiplier)
    {
        var sold = _shortfall;
        Resource.Remove(_category, Game.Settings.Resources.Hard, GetPrice(discountMultiplier, profitMultiplier), () =>
        {
            Game.Settings.Sounds.Game.ActionWithHard.Play(fadeIn: true);
            sold.Give(profitMultiplier);
            Finish();
        });
    }

    void Finish()
    {
        var onFailed = _onFailed;
        _onFailed = null;
        Close();
        if (_removeOnBuy)
            Resource.Remove(_category, _resources, _onSuccess, onFailed);
        else
            _onSuccess?.Invoke();
    }

    protected override void OnClosed() => _onFailed?.Invoke();
}
