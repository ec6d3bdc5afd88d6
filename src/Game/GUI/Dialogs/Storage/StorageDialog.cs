using System.Numerics;

namespace VazuZududuv;

/// <summary>Shows the player's goods on shelves, and how much room is left beside them.</summary>
public class StorageDialog : WindowBehaviour
{
    const int ItemsInLine = 5;

    /// <summary>As many shelves as fit into the cupboard stand there, also when they are empty.</summary>
    const int LeastLines = 3;
    const double NearlyFull = 0.9;

    /// <summary>A larger dialog would push its close button out of the window.</summary>
    const float LargestScale = 1.16f;

    [Field] Tabs tabs = null!;
    [Field] OptimizedScroll _baseResourceSection = null!;
    [Field] OptimizedScroll _storehouseResourceSection = null!;
    [Field] OptimizedScroll _foodResourceSection = null!;
    [Field] OptimizedScroll _rareResourceSection = null!;
    [Field] OptimizedScroll _eventResourceSection = null!;
    [Field] StorageDialogLine _lineTemplate = null!;
    [Field] SceneObject _eventTab = null!;
    [Field] SceneObject _scaleTransform = null!;
    [Field] StorageValueGui _capacity = null!;
    [Field] ProgressBar _capacityBar = null!;
    [Field] Button _upgradeButton = null!;

    /// <summary>Urges the upgrade when the storage is nearly full.</summary>
    [Field] SceneObject _greenUpgradeButton = null!;

    /// <summary>Names the other way to more room, where there is nothing to upgrade.</summary>
    [Field] HighlightGui _exchangeNote = null!;

    [Field] float _smallScale = 0.8f;
    [Field] float _shrinkDuration = 0.2f;
    [Field] float _initialDelay = 0.2f;
    [Field] float _expandDuration = 1;

    StorageItem? _selectedItem;
    bool _hintForUpgrade;
    Hint? _hint;
    float _aspect;

    static float Aspect => (float)Screen.Width / Screen.Height;

    protected override void OnCreated()
    {
        _upgradeButton.Init(OpenUpgradeStorage, addDefaultSound: true);
        tabs.OnTabChanged += _ => OnItemSelect(null);
    }

    /// <param name="hintForUpgrade">An arrow points at the upgrade or, without one, the other way to more room catches the eye.</param>
    public void Open(bool hintForUpgrade)
    {
        _hintForUpgrade = hintForUpgrade;
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        OptimizedScroll[] sections = [_baseResourceSection, _storehouseResourceSection, _foodResourceSection, _rareResourceSection, _eventResourceSection];
        for (var i = 0; i < sections.Length; i++)
            tabs[i].SetContent(sections[i].Object);
        SetContent<BasicResourceTag>(_baseResourceSection);
        SetContent<StorehouseResourceTag>(_storehouseResourceSection);
        SetContent<FoodResourceTag>(_foodResourceSection);
        SetContent<RareResourceTag>(_rareResourceSection);
        _eventTab.Active = SetContent<EventResourceTag>(_eventResourceSection) > 0;
        ScaleContent();

        _capacity.SubscribeOnChanged((size, capacity) => _capacityBar.SetValues(size, capacity, softText: false, softBar: false));
        _capacity.UpdateValues();
        ShowUpgrade();
    }

    /// <returns>How many kinds the section lists.</returns>
    public int SetContent<TResourceTag>(OptimizedScroll scroll) where TResourceTag : struct, IComponent
    {
        var goods = Larder.GetGoods<TResourceTag>();
        var lines = goods.Chunk(ItemsInLine).ToList();
        while (lines.Count < LeastLines)
            lines.Add([]);
        scroll.Init(this, lines, _lineTemplate);
        return goods.Count;
    }

    /// <summary>A narrow window has height to spare, so the dialog grows.</summary>
    public void ScaleContent()
    {
        _aspect = Aspect;
        _scaleTransform.LocalScale = new Vector3(AspectScale.GrownBy(0.18f, LargestScale));
    }

    protected override void OnFrame()
    {
        if (_aspect != Aspect)
            ScaleContent();
    }

    void ShowUpgrade()
    {
        var canUpgrade = HasAnyUpgradableStorage();
        _upgradeButton.Object.Active = canUpgrade;
        _exchangeNote.Object.Active = !canUpgrade;
        _greenUpgradeButton.Active = Game.HomeWorld.Singleton.Match(out GlobalStorage storage) && storage.Size > NearlyFull * storage.Capacity;
        if (_greenUpgradeButton.Active)
            StorageButtonAnimation();
        if (_hintForUpgrade && canUpgrade)
            Game.Gui!.Hints.Add(_hint = new Hint(_upgradeButton.Object, 0));
        else if (_hintForUpgrade)
            _exchangeNote.Highlight();
    }

    public bool HasAnyUpgradableStorage() => !Larder.FindUpgradable().IsNull;

    public void StorageButtonAnimation()
    {
        var button = _upgradeButton.Object;
        button.LocalScale = Vector3.One;
        TweenSequence.Start(button)
            .Pause(_initialDelay)
            .Append(button.ScaleTo(_smallScale, _shrinkDuration).Ease(EaseKind.SineOut))
            .Append(button.ScaleTo(1, _expandDuration).Ease(Engine.Ease.Elastic(1.5f, 0.5f)));
    }

    /// <summary>A second tap on the selected good, or null, leaves none selected.</summary>
    public void OnItemSelect(StorageItem? item)
    {
        _selectedItem?.OnSelected(false);
        _selectedItem = item == _selectedItem ? null : item;
        _selectedItem?.OnSelected(true);
    }

    public void OpenUpgradeStorage()
    {
        if (Larder.FindUpgradable() is not { IsNull: false } building)
            return;
        Close();
        UpgradeWindow.Open(building, isStorage: Game.CurrentWorldType == WorldType.Island);
    }

    protected override void OnClosing() => _hint?.Hide();
}
