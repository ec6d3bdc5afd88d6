/*
 * Shows the current world's side quests and the gift for completing the set. OnOpen fills the
 * slots and the reward; each slot collects its own quest and reports back through
 * OnQuestCollectReward, which makes the gift throb once all are collected. A click on the gift
 * goes to CollectReward, which shows a tooltip while quests remain, and otherwise pays and starts
 * the burst. _isUnshown bridges the time between payment and counters, and OnClosing settles
 * whatever is still pending, for the slots as well as the gift.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>An island's favours, and above them the gift for doing them all.</summary>
public class SideQuestsDialog : WindowBehaviour
{
    const float DimmedAlpha = 0.4f;
    const float TooltipScale = 1.1f;

    [Field] Image _islandImage = null!;
    [Field] SceneObject _container = null!;
    [Field] SideQuestSlot _slotPrototype = null!;
    [Field] SceneObject _rewardContainer = null!;
    [Field] ResourceCountGui _rewardSlotPrototype = null!;
    [Field] Button _giftButton = null!;
    [Field] Image _giftImage = null!;
    [Field] Image _giftRays = null!;
    [Field] Image _giftDoneIcon = null!;
    [Field] SceneObject? _particlesTransform;
    [Field] GiftTooltip _tooltipPrototype = null!;
    [Field] CanvasGroup _descriptionGroup = null!;
    [Field] SoundInstanceSettings _sound;
    [Field] float _raysTargetAlpha = 0.6f;
    [Field] float _raysPeriod = 1;
    [Field] float _raysStartAngle = 8;
    [Field] float _completeScale = 1.15f;
    [Field] float _completeAnimationDuration = 0.45f;
    [Field] Vector3 _chestTooltipOffset = new(0, 105, 0);
    [Field] float _pickScale = 1.5f;
    [Field] float _pickAnimationDuration = 0.3f;
    [Field] float _hideAnimationDuration = 0.3f;

    List<SideQuestSlot> _slots = [];
    ItemsSet _reward = [];

    /// <summary>The gift is paid, and the counters have yet to show it.</summary>
    bool _isUnshown;

    /// <summary>A quest has lost its mark of being new.</summary>
    bool _needSave;

    public static string GiftHeader => Strings.Get("gui/side_quests_gift_tooltip");

    protected override void OnCreated() => _giftButton.Init(CollectReward, addDefaultSound: true);

    public void Show() => Enqueue(WindowPriority.Low);

    protected override void OnOpen()
    {
        // Read before the slots are filled, since each slot removes the mark from its quest.
        _needSave = Game.CurrentWorld.Group<SideQuest, New>().HasEntities();
        _islandImage.Sprite = Game.IslandsController.GetIslandIcon(Game.CurrentWorld.Name);
        PlayRaysAnimation();
        InitializeContent();
        InitializeReward();
        Game.FieldView!.Gui!.Hide(includeResource: true);
    }

    public void InitializeContent()
    {
        // Has to come before the slots are filled again: their Initialize resets dropProfit, and a
        // reward still unshown would be forgotten.
        ClearContent();
        Game.DailyQuests.CreateAdsQuest();
        Game.DailyQuests.SetNew(false);
        InitializeQuestSlots();
        _giftDoneIcon.Object.Active = false;
        // An ended set shows the done icon in place of the gift. If it hasn't ended but all quests
        // are collected, the gift throbs to be taken; otherwise it stays still.
        if (Game.SideQuests.IsSideQuestEnded())
            HideGift();
        else if (IsAllSideQuestCollected())
            CompleteAnimation();
    }

    /// <summary>What is still bursting out of its present goes straight to the counters.</summary>
    public void ClearContent() => _slots.ForEach(static slot => slot.DropProfit(withAnimation: false));

    public void InitializeQuestSlots()
    {
        // Completed quests come first, then open ones, then collected ones. Collected is tested
        // first, so that a quest with both marks goes last.
        var quests = Game.SideQuests.GetQuests().OrderBy(static quest => quest.Has<IsCollected>() ? 2 : quest.Has<IsCompleted>() ? 0 : 1);
        Motion.Deal(_slots = _container.Fill(_slotPrototype, quests, (slot, quest) => slot.Initialize(quest, OnQuestCollectReward)));
    }

    public void InitializeReward()
    {
        _reward = Game.SideQuests.GetCompleteReward() ?? [];
        _rewardContainer.Fill(_rewardSlotPrototype, _reward.Values, static (slot, item) => slot.Initialize(item, needX: false));
    }

    public void PlayRaysAnimation()
    {
        _giftRays.FadeTo(_raysTargetAlpha, _raysPeriod).Ease(EaseKind.SineInOut).Loops(-1, LoopMode.BackAndForth);
        // The angle swings from the start angle through zero to its opposite and back: with 8, t =
        // 0 gives 8, t = 0.5 gives 0 and t = 1 gives -8. One swing takes three fade periods.
        Tween.Start(_giftRays, 3 * _raysPeriod, t => _giftRays.Object.LocalAngle = _raysStartAngle * (1 - 2 * t)).Ease(EaseKind.QuadInOut).Loops(-1, LoopMode.BackAndForth);
    }

    public bool IsAllSideQuestCollected() => Game.SideQuests.IsAllCollected();

    public void CompleteAnimation() => GiftMotion.Throb(_giftImage, _completeScale, _completeAnimationDuration);

    /// <summary>
    /// Each slot calls this after its quest has been paid, but only a call that finds them all
    /// collected wakes the gift.
    /// </summary>
    public void OnQuestCollectReward()
    {
        if (!IsAllSideQuestCollected())
            return;
        CompleteAnimation();
        Game.SideQuests.SideQuestsReadyToCollect();
    }

    public void CollectReward()
    {
        if (!IsAllSideQuestCollected())
            ShowTooltip();
        else if (Game.SideQuests.CollectCompleteReward())
            PickAnimation();
    }

    public void ShowTooltip()
    {
        if (_reward.Count == 0)
            return;
        // The callback undoes the dimming that follows, once the tooltip is done.
        Pool.GetInstance(_tooltipPrototype, Object).Show(_reward, GiftHeader, _giftButton.Object, _chestTooltipOffset, () => Dim(1), TooltipScale, checkBounds: true);
        Dim(DimmedAlpha);
    }

    /// <summary>The tooltip may outlast the dialog.</summary>
    void Dim(float alpha)
    {
        if (!this.Exists())
            return;
        // A fade still running would pull the alpha towards its own target.
        Tween.StopAll(_descriptionGroup);
        _descriptionGroup.FadeTo(alpha);
    }

    public void PickAnimation()
    {
        // Set before the burst, so that a dialog closed during it still flies the reward from
        // OnClosing. DropProfit clears it, which keeps the reward from flying twice.
        _isUnshown = true;
        _particlesTransform?.Active = true;
        _sound.Play(fadeIn: false);
        GiftMotion.Burst(_giftImage, _pickScale, _pickAnimationDuration, _hideAnimationDuration, () =>
        {
            DropProfit();
            HideGift();
        });
    }

    public void HideGift()
    {
        _giftRays.Object.Active = _giftButton.Object.Active = false;
        _giftDoneIcon.Object.Active = true;
        Motion.Pop([_giftDoneIcon]);
    }

    public void DropProfit()
    {
        if (_isUnshown)
            Game.Gui!.DropProfit.Fly(_giftButton.Object.Position, _reward);
        _isUnshown = false;
    }

    protected override void OnClosing()
    {
        ClearContent();
        DropProfit();
        Game.FieldView?.Gui?.Show();
        if (_needSave)
            Game.Save();
    }
}
