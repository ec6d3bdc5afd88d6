/*
 * Draws one side quest and pays out its present. Initialize binds the quest's entity and calls
 * InitializeContent, which stores the drawn progress in _shown and ends in InitializeState;
 * OnFrame compares _shown with the live progress and redraws on a difference. Collect pays through
 * SideQuests, starts the burst and calls back to the owner. From then on dropProfit stays set
 * until DropProfit has passed the reward to the counters, at the end of the burst or earlier if
 * the owner asks.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>One favour: under way, with its present ready to be taken, or done.</summary>
public class SideQuestSlot : Behaviour, IGuiBehaviour
{
    const float TooltipScale = 1.1f;

    [Field] StateLook _card = null!;
    [Field] Label _nameText = null!;
    [Field] Label _progressText = null!;
    [Field] Image _progressBar = null!;
    [Field] EntityImage _image = null!;
    [Field] SceneObject _activeStateTransform = null!;
    [Field] SceneObject _doneTransform = null!;
    [Field] Button _navigationButton = null!;
    [Field] Button _collectButton = null!;
    [Field] Button _giftButton = null!;
    [Field] Image _giftImage = null!;
    [Field] SceneObject? _particlesTransform;
    [Field] GiftTooltip _tooltipPrototype = null!;
    [Field] SoundInstanceSettings _sound;
    [Field] float _completeScale = 1.2f;
    [Field] float _completeAnimationDuration = 0.33f;
    [Field] float _pickScale = 1.5f;
    [Field] float _pickAnimationDuration = 0.3f;
    [Field] float _hideAnimationDuration = 0.3f;
    [Field] Vector3 _chestTooltipOffset = new(0, 60, 0);

    Entity _questEntity;
    SideQuestSettings? _quest;
    /// <summary>
    /// The quest's first goal is the one shown. When it is null, InitializeContent hides the slot
    /// and OnFrame leaves it alone, so Progress isn't read without a goal.
    /// </summary>
    Goals.Goal? _goal;
    Action _onCollectAction = static () => { };
    (int Value, bool IsCompleted) _shown;

    /// <summary>The reward is paid, and the counters have yet to show it.</summary>
    bool dropProfit;

    (int, bool) Progress => (_goal!.CurrentValue, _questEntity.Has<IsCompleted>());

    protected override void OnCreated()
    {
        _giftButton.Init(OnButtonClick, addDefaultSound: true);
        _collectButton.Init(OnButtonClick, addDefaultSound: true);
        _navigationButton.Init(OnNavigationClick, addDefaultSound: true);
    }

    public void Initialize(Entity entity, Action onCollect)
    {
        (_questEntity, _onCollectAction, dropProfit, _quest) = (entity, onCollect, false, SideQuests.SettingsOf(entity));
        _goal = _quest?.Goals.FirstOrDefault();
        // SideQuestsDialog looks for this mark before it fills the slots, to know whether it has
        // to save on closing.
        entity.Remove<New>();
        InitializeContent();
    }

    public void InitializeContent()
    {
        Object.Active = _goal != null;
        if (_goal == null)
            return;
        _shown = Progress;
        _goal.SetIcon(_image);
        _nameText.Text = _quest!.Description;
        // A completed quest shows its full need, whatever the counter says now: with 10 needed and
        // 13 counted, the text is 10/10.
        var value = _shown.IsCompleted ? _goal.NeedValue : _shown.Value;
        _progressText.Text = $"{value}/{_goal.NeedValue}";
        // 3 of 4 fills 0.75 of the bar; the lower limit of 1 prevents a division by zero.
        _progressBar.FillAmount = (float)value / Math.Max(_goal.NeedValue, 1);
        InitializeState();
    }

    /// <summary>
    /// Relies on _shown being up to date but reads the collected mark afresh, so the end of the
    /// burst can call it alone to show the quest as done.
    /// </summary>
    public void InitializeState()
    {
        var isCollected = _questEntity.Has<IsCollected>();
        var isReady = _shown.IsCompleted && !isCollected;
        (_activeStateTransform.Active, _doneTransform.Active) = (!isCollected, isCollected);
        (_navigationButton.Object.Active, _collectButton.Object.Active) = (!_shown.IsCompleted, isReady);
        _card.State = isCollected ? LookState.Done : isReady ? LookState.Chosen : LookState.Open;
        _particlesTransform?.Active = false;
        GiftMotion.Rest(_giftImage);
        if (isReady)
            CompleteAnimation();
    }

    /// <summary>The heroes work on behind the dialog.</summary>
    protected override void OnFrame()
    {
        // A collected quest is left alone: a redraw would put the gift at rest in the middle of
        // its burst.
        if (_goal != null && !_questEntity.Has<IsCollected>() && _questEntity.IsValid() && _shown != Progress)
            InitializeContent();
    }

    public void CompleteAnimation() => GiftMotion.Throb(_giftImage, _completeScale, _completeAnimationDuration);

    public void OnButtonClick()
    {
        if (_questEntity.Has<IsCompleted>())
            Collect();
        else
            ShowTooltip();
    }

    public void ShowTooltip()
    {
        if (_quest is { RewardItemsSet: { Count: > 0 } reward })
            Pool.GetInstance(_tooltipPrototype, Object).Show(reward, SideQuestsDialog.GiftHeader, _giftImage.Object, _chestTooltipOffset, null, TooltipScale, checkBounds: true);
    }

    public void Collect()
    {
        if (!SideQuests.Collect(_questEntity))
            return;
        PickAnimation();
        _onCollectAction();
    }

    /// <summary>
    /// Hides the collect button at once and marks the reward as unshown before the burst starts, so
    /// that closing the dialog during it still settles the counters.
    /// </summary>
    public void PickAnimation()
    {
        (dropProfit, _collectButton.Object.Active) = (true, false);
        _particlesTransform?.Active = true;
        _sound.Play(fadeIn: false);
        GiftMotion.Burst(_giftImage, _pickScale, _pickAnimationDuration, _hideAnimationDuration, () =>
        {
            DropProfit(withAnimation: true);
            InitializeState();
        });
    }

    /// <summary>
    /// Acts once per reward, since the flag is cleared first: if the dialog settles the counters
    /// during the burst, the burst's end finds nothing left to fly.
    /// </summary>
    public void DropProfit(bool withAnimation)
    {
        if (!dropProfit)
            return;
        dropProfit = false;
        if (withAnimation)
            Game.Gui!.DropProfit.Fly(_giftButton.Object.Position, _quest!.RewardItemsSet);
        else
            Resource.SettleViews();
    }

    public void OnNavigationClick() => _goal!.ShowHints();

    /// <summary>A favour can't be skipped.</summary>
    public void SkipQuest() { }

    protected override void OnDisabled() => GiftMotion.Rest(_giftImage);
}
