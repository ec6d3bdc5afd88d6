using System.Numerics;

namespace VazuZududuv;

/// <summary>The shop for money. It opens with a few packs that suit the player, and shows all when he asks for more.</summary>
public class BankDialog : WindowBehaviour
{
    const int ShortPacks = 2, ShortSmallPlaces = 4, SmallPlacesOnShelf = 2;
    const float FirstSlotDelay = 0.05f, ButtonFade = 0.5f;

    [Field] ScrollView _scrollRect = null!;
    [Field] SceneObject _packContent = null!;
    [Field] SceneObject _hardContent = null!;
    [Field] BankDialogBigSlot _packTemplate = null!;
    [Field] BankDialogSmallSlot _hardTemplate = null!;
    [Field] BankDialogDailySlot _dailyTemplate = null!;
    [Field] Image _bareTemplate = null!;
    [Field] Button _expandButton = null!;
    [Field] float _showDelay = 0.08f;
    [Field] float _hideDelay = 0.03f;

    /// <summary>The room that the shelves leave for the button below them.</summary>
    [Field] float _footHeight;

    readonly List<IBankSlot> _slots = [];

    /// <summary>The slots that are still to appear or to fade.</summary>
    readonly CompositeDisposable _disposable = new();
    CanvasGroup _expandGroup = null!;

    protected override void OnCreated()
    {
        _expandButton.Init(Expand, addDefaultSound: true);
        _expandGroup = _expandButton.Object.GetOrAdd<CanvasGroup>();
    }

    public void OpenBank()
    {
        ScaleContent();
        Enqueue(WindowPriority.Low);
    }

    protected override void OnFrame() => ScaleContent();

    /// <summary>In a narrow window the whole interface shrinks; the bank makes up for it, as far as its frame has room.</summary>
    void ScaleContent() => Object.GetOrAdd<Window>().FullScale = AspectScale.GrownBy(0.08f, most: 1.14f);

    protected override void OnOpen()
    {
        InitializeShortSlots();
        _expandGroup.Alpha = 0;
        _expandGroup.FadeTo(1, ButtonFade).Delay(_showDelay * _slots.Count + FirstSlotDelay).Ease(EaseKind.SineOut);
    }

    void InitializeShortSlots()
    {
        var daily = Bank.GetShortPackList(BankPackType.Daily, 1);
        ShowSlots([.. Bank.GetShortPackList(BankPackType.Pack, ShortPacks), .. daily, .. Bank.GetShortPackList(BankPackType.Hard, ShortSmallPlaces - daily.Count)]);
    }

    void InitializeFullSlots()
    {
        _scrollRect.StopMotion();
        _scrollRect.Object.Gui!.OffsetMin -= new Vector2(0, _footHeight);
        ShowSlots([.. Bank.GetFullPackList(BankPackType.Pack), .. Bank.GetFullPackList(BankPackType.Daily), .. Bank.GetFullPackList(BankPackType.Hard)]);
        var hampers = _slots.Count(static slot => slot is BankDialogBigSlot);
        for (var place = _slots.Count - hampers; place < hampers * SmallPlacesOnShelf; place++)
            SceneObject.Copy(_bareTemplate, _hardContent);
    }

    void ShowSlots(List<BankItemDescription> packs)
    {
        _disposable.Clear();
        _slots.ForEach(static slot => slot.Recycle());
        _slots.Clear();
        foreach (var pack in packs)
            if (MakeSlot(pack.Type).Init(pack.Name) is { } slot)
            {
                _disposable.Add(Delay.After(_showDelay * _slots.Count + FirstSlotDelay, slot.Show, this));
                _slots.Add(slot);
            }
    }

    IBankSlot MakeSlot(BankPackType type) => type switch
    {
        BankPackType.Pack => SceneObject.Copy(_packTemplate, _packContent),
        BankPackType.Daily => SceneObject.Copy(_dailyTemplate, _hardContent),
        _ => SceneObject.Copy(_hardTemplate, _hardContent),
    };

    public void Expand()
    {
        Bank.ReportClick("more");
        _expandGroup.BlocksRaycasts = false;
        Tween.StopAll(_expandGroup);
        _expandGroup.FadeTo(0, ButtonFade).Ease(EaseKind.SineOut).WhenDone(() => _expandButton.Object.Active = false);
        HideSlots();
        Own(Delay.After(_hideDelay * (_slots.Count - 1) + BankDialogSlotBase.HideDuration, InitializeFullSlots));
    }

    void HideSlots()
    {
        _disposable.Clear();
        for (var i = 0; i < _slots.Count; i++)
            _disposable.Add(Delay.After(_hideDelay * i, _slots[i].Hide, this));
    }

    /// <summary>The cheaper pack first, by the store's prices.</summary>
    public static int SortBankItems(BankItemDescription a, BankItemDescription b) => Game.IAP.GetPrice(a.InAppId) < Game.IAP.GetPrice(b.InAppId) ? -1 : 1;

    /// <summary>A first purchase brings nothing extra, so a button for it does nothing.</summary>
    public void OnFirstPurchaseBuyClick() { }

    protected override void OnClosing() => Bank.ReportClick("close");
}
