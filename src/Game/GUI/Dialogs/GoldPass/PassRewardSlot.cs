using System.Numerics;

namespace VazuZududuv;

/// <summary>A reward on the track of a pass, as it looks and answers. The pass that derives from it knows what it holds, and pays.</summary>
public abstract class PassRewardSlot : Behaviour, IGuiBehaviour
{
    /// <summary>What is taken or done loses its shine.</summary>
    public static readonly Color grayColor = Color.FromBytes(0xe0, 0xe0, 0xe0, 255);

    /// <summary>From the middle of a slot to the middle of the tooltip beside it.</summary>
    public static readonly Vector3 TooltipOffset = new(270, 0, 0);

    [Field] StateLook? _look;
    [Field] Image? backImage;
    [Field] EntityImage? image;
    [Field] Label? countText;
    [Field] SceneObject? lockTransform;
    [Field] SceneObject? doneTransform;
    [Field] SceneObject? inactiveTransform;
    [Field] Button getButton = null!;
    [Field] Button? x2Button;
    [Field] GlareGui? glare;

    Button button = null!;
    ItemsSet _items = [];

    protected override void OnCreated()
    {
        getButton.Init(() => OnGet(getButton.Object, 1), addDefaultSound: true);
        x2Button?.Init(OnGetX2, addDefaultSound: true);
        button = Object.Get<Button>()!;
        button.Init(OnTooltip, addDefaultSound: true);
    }

    /// <summary>The first item stands for the whole reward.</summary>
    protected void ShowItems(ItemsSet items, int index)
    {
        _items = items;
        image?.Init(items.Keys.FirstOrDefault() ?? "");
        countText?.Text = items.FirstAmount is { } first ? Strings.Number(first.Count) : "";
        glare?.Init(-index / 8f);
    }

    /// <param name="isLocked">It lies in the paid row, which isn't bought.</param>
    protected void ShowState(bool isLocked, bool isReached, bool isReceived)
    {
        var isDone = isReceived && !isLocked;
        var isReady = isReached && !isLocked && !isReceived;
        _look?.State = isDone ? LookState.Done : isReady ? LookState.Chosen : LookState.Open;
        backImage?.Color = isDone ? grayColor : Color.White;
        image?.image.Color = isDone ? grayColor.WithAlpha(0.65f) : Color.White;
        lockTransform?.Active = isLocked;
        doneTransform?.Active = isDone;
        inactiveTransform?.Active = !isDone && !isReady;
        getButton.Object.Active = isReady;
        button.Interactable = !isDone;
        OfferFilm();
    }

    /// <summary>The film that one step uses up is gone for all the others.</summary>
    protected override void OnFrame() => OfferFilm();

    void OfferFilm() =>
        x2Button?.Object.Active = getButton.Object.Active && Game.AdvertisingManager.GetPlacementState(AdvertisingPlacementType.X2, checkReady: true).IsAvailable();

    /// <summary>Must ask for itself whether the reward is still to be had: a film takes its time.</summary>
    /// <param name="x">2 after a film.</param>
    public abstract void OnGet(SceneObject flyStart, int x);

    void OnGetX2() => Game.AdvertisingManager.ShowAdvertising(AdvertisingPlacementType.X2, () =>
    {
        if (this.Exists())
            OnGet(x2Button!.Object, 2);
    });

    void OnTooltip()
    {
        var gui = Game.Gui!;
        if (_items.Count != 1)
            Pool.GetInstance(gui.RewardTooltip, Object)
                .Show(_items, Strings.Get("gui/event_window_gift1"), Object, new Vector3(0, 0.4f * Object.Gui!.Size.Y, 0), null, 1.1f, checkBounds: true);
        else if (Game.BalanceManager.ResourcesBalance.GetDescription(_items.Keys.First()) != null)
            Pool.GetInstance(gui.TooltipPrototype, Object).Show(Resource.GetEntity(_items.FirstAmount!.Guid), Object, TooltipOffset, isSide: true, showMagnifier: true);
    }
}
