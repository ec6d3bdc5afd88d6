using System.Numerics;

namespace VazuZududuv;

/// <summary>A chest on the bar of an event's currency. The tap pays it; the counters follow when it has burst.</summary>
public class EventGiftSlot : Behaviour, IGuiBehaviour
{
    const float TooltipScale = 1.1f;

    [Field] Image _chestImage = null!;
    [Field] Button _chestButton = null!;
    [Field] SceneObject _activeTransform = null!;
    [Field] SceneObject _doneTransform = null!;
    [Field] SceneObject _rays = null!;
    [Field] Label _progressText = null!;
    [Field] GiftTooltip _tooltipPrototype = null!;
    [Field] SceneObject? _particlesTransform;
    [Field] SoundInstanceSettings _sound;

    /// <summary>The last one serves every later chest.</summary>
    [Field] Sprite[] _giftSprites = [];
    [Field] float _initialSize = 80;
    [Field] float _incrementalSize = 12;
    [Field] float _initialYPosition = 27;
    [Field] float _completeScale = 1.2f;
    [Field] float _completeAnimationDuration = 0.33f;
    [Field] float _pickScale = 1.5f;
    [Field] float _pickAnimationDuration = 0.3f;
    [Field] float _hideAnimationDuration = 0.3f;
    [Field] Vector3 _chestTooltipOffset = new(0, 80, 0);

    Entity _chestEntity;
    Gift _questChest;
    Gift _previousChest;
    ResourceMeta? _eventCurrency;

    /// <summary>The reward is paid, and the counters have yet to show it.</summary>
    bool dropProfit;

    int Points => _eventCurrency == null ? 0 : Resource.GetValue(_eventCurrency.Guid);

    protected override void OnCreated() => _chestButton.Init(OnButtonClick, addDefaultSound: true);

    public void Initialize(Entity chestEntity, EventQuestGift questChest, EventQuestGift previousChest, bool isLastGift)
    {
        (dropProfit, _chestEntity, _questChest, _previousChest) = (false, chestEntity, new Gift(questChest), new Gift(previousChest));
        if (isLastGift && Game.IslandsController.TryGetIslandEntity(EventWindow.ShownIsland, out var island) && EventPrize.FindKeepsake(island).Match(out ID keepsake))
            _questChest.Add(keepsake.Value, 1);
        Game.IslandsController.TryGetIslandCurrency(Game.CurrentWorld.Name, out _eventCurrency);
        InitializeState();
        UpdateState();
    }

    public void InitializeState()
    {
        GiftMotion.Rest(_chestImage);
        _particlesTransform?.Active = false;
        _doneTransform.Active = _chestEntity.Has<IsCollected>();
        _activeTransform.Active = !_doneTransform.Active;
        _rays.Active = _activeTransform.Active && _chestEntity.Has<IsCompleted>();
        if (_rays.Active)
            GiftMotion.Throb(_chestImage, _completeScale, _completeAnimationDuration);
        _progressText.Text = DailyQuestChestSlot.DescribeProgress(Points, _previousChest.PointsRequired, _questChest.PointsRequired);

        // Later chests are larger, and stand higher.
        var growth = _incrementalSize * _questChest.Index;
        _chestImage.Sprite = _giftSprites[Math.Min(_questChest.Index, _giftSprites.Length - 1)];
        _chestImage.Object.Gui!.SetSize(new Vector2(_initialSize + growth));
        _chestImage.Object.Gui.AnchoredPosition = new Vector2(0, _initialYPosition + growth / 2);
    }

    public void UpdateState()
    {
        if (!_chestEntity.IsValid() || _chestEntity.Has<IsCompleted>())
            return;
        if (Points >= _questChest.PointsRequired)
            _chestEntity.Set(new IsCompleted(finalized: false));
        InitializeState();
    }

    public void OnButtonClick()
    {
        if (!_chestEntity.IsValid())
            return;
        if (!_chestEntity.Has<IsCompleted>())
            ShowTooltip();
        else if (SideQuests.CollectGift(_chestEntity, _questChest))
            PickAnimation();
    }

    public void ShowTooltip()
    {
        if (_questChest.Reward.Count > 0)
            Pool.GetInstance(_tooltipPrototype, Object)
                .Show(_questChest.Reward, Strings.Get($"gui/event_window_gift{_questChest.Index + 1}"), Object, _chestTooltipOffset, null, TooltipScale, checkBounds: true);
    }

    public void PickAnimation()
    {
        dropProfit = true;
        _particlesTransform?.Active = true;
        _sound.Play(fadeIn: false);
        GiftMotion.Burst(_chestImage, _pickScale, _pickAnimationDuration, _hideAnimationDuration, () => DropProfit(withAnimation: true));
    }

    public void DropProfit(bool withAnimation)
    {
        if (!dropProfit)
            return;
        dropProfit = false;
        if (withAnimation)
            EventPrize.Fly(_questChest.Reward, _chestImage.Object.Position, hops: false);
        else
            Resource.SettleViews();
        InitializeState();
    }

    public void DebugDoneClick()
    {
        _chestEntity.Remove<IsCollected>();
        InitializeState();
    }

    /// <summary>The player may have been on the other tab.</summary>
    protected override void OnEnabled()
    {
        if (!_chestEntity.IsValid())
            return;
        InitializeState();
        UpdateState();
    }

    protected override void OnDisabled()
    {
        DropProfit(withAnimation: false);
        GiftMotion.Rest(_chestImage);
    }
}
