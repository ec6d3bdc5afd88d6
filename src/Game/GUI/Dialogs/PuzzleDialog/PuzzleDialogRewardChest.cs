using System.Numerics;

namespace VazuZududuv;

/// <summary>One of a picture's five chests. It pays when it is tapped; the reward flies to the counters a moment later.</summary>
public class PuzzleDialogRewardChest : Behaviour, IGuiBehaviour
{
    const float TooltipScale = 1.1f;

    [Field] Button _button = null!;
    [Field] SceneObject _doneImage = null!;
    [Field] Image chestImage = null!;
    [Field] SparkBurst? _sparks;
    [Field] GiftTooltip tooltipPrototype = null!;
    [Field] Label chestText = null!;
    [Field] SceneObject _textPlate = null!;
    [Field] Vector3 _chestTooltipOffset = new(0, 80, 0);
    [Field] float _readyToPickScale = 1.2f;
    [Field] float _readyToPickDuration = 0.33f;
    [Field] float _hideAnimationDuration = 0.3f;

    ItemsSet? _rewardChest;
    int _chestIndex;
    int _chestTarget;
    bool _collected;
    bool _isInitialized;

    /// <summary>It has paid, and the counters don't show it yet.</summary>
    bool _dropProfitInProgress;

    public static event Action<int>? OnChestCollected;

    public bool ReadyToPick { get; private set; }

    protected override void OnCreated() => _button.Init(OnChestButtonClick, addDefaultSound: true);

    public void Initialize(int chestIndex, int chestTarget, bool collected, ItemsSet? chest)
    {
        (_chestIndex, _chestTarget, _collected, _rewardChest, _isInitialized) = (chestIndex, chestTarget, collected, chest, true);
        if (collected)
            SetAsPicked();
    }

    void SetAsPicked() => (chestImage.Object.Active, _doneImage.Active, _textPlate.Active) = (false, true, false);

    /// <summary>Only the next chest to be earned shows how far it is.</summary>
    public void UpdateChest(int currentPuzzlePiecesCount)
    {
        if (_collected || !_isInitialized)
            return;
        _textPlate.Active = currentPuzzlePiecesCount < _chestTarget && currentPuzzlePiecesCount >= PuzzleEvent.GetPuzzlePiecesAmountRequiredForChest(_chestIndex - 1);
        chestText.Text = $"<#8BC94D>{currentPuzzlePiecesCount}</color>/{_chestTarget}";
        if (currentPuzzlePiecesCount >= _chestTarget)
            ReadyToPickAnimation();
    }

    void ReadyToPickAnimation()
    {
        ReadyToPick = true;
        GiftMotion.Throb(chestImage, _readyToPickScale, _readyToPickDuration);
    }

    void OnChestButtonClick()
    {
        if (ReadyToPick)
            PickChest();
        else
            ShowRewardToolTip();
    }

    void ShowRewardToolTip()
    {
        if (_rewardChest != null && !_collected)
            Pool.GetInstance(tooltipPrototype, Object).Show(
                _rewardChest, Strings.Get($"gui/event_window_gift{_chestIndex + 1}"), Object, _chestTooltipOffset, null, TooltipScale, checkBounds: true);
    }

    void PickChest()
    {
        if (!PuzzleEvent.TryOpenChest(Game.PuzzleEvent.CurrentPuzzleEntity, _chestIndex, _rewardChest))
            return;
        (_collected, _dropProfitInProgress, ReadyToPick) = (true, true, false);
        GiftMotion.Rest(chestImage);
        SetAsPicked();
        _sparks?.Play();
        Game.Settings.Sounds.Gui.OpenRewardWindow.Play();
        Delay.After(_hideAnimationDuration, () => DropProfit(withAnimation: true), this);
        OnChestCollected?.Invoke(_chestIndex);
    }

    void DropProfit(bool withAnimation)
    {
        if (!_dropProfitInProgress || _rewardChest == null)
            return;
        _dropProfitInProgress = false;
        if (withAnimation)
            Game.Gui!.DropProfit.Fly(chestImage.Object.Position, _rewardChest);
    }

    /// <summary>Counters that nothing flies to catch up by themselves.</summary>
    protected override void OnDisabled()
    {
        GiftMotion.Rest(chestImage);
        _sparks?.Object.Active = false;
        DropProfit(withAnimation: false);
    }

    public static void Forget() => OnChestCollected = null;
}
