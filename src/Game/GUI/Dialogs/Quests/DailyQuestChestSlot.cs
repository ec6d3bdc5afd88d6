using System.Numerics;

namespace VazuZududuv;

/// <summary>A chest on the bar of the day's points. It counts as opened only in the step that pays it, so no reward is lost in between.</summary>
public class DailyQuestChestSlot : Behaviour, IGuiBehaviour
{
    const string Reached = "<#8BC94D>";
    const string Far = "<#FFFFFF>";
    const float TooltipScale = 1.1f;

    [Field] Image _chestImage = null!;
    [Field] Button _chestButton = null!;
    [Field] SceneObject _activeTransform = null!;
    [Field] SceneObject _doneTransform = null!;
    [Field] SceneObject _rays = null!;
    [Field] Label _progressText = null!;
    [Field] bool _isBigChest;
    [Field] GiftTooltip _tooltipPrototype = null!;
    [Field] SceneObject? _particlesTransform;
    [Field] float _completeScale = 1.2f;
    [Field] float _completeAnimationDuration = 0.33f;
    [Field] float _pickScale = 1.5f;
    [Field] float _pickAnimationDuration = 0.3f;
    [Field] float _hideAnimationDuration = 0.3f;
    [Field] Vector3 _chestTooltipOffset = new(0, 80, 0);

    Entity _chestEntity;
    DailyQuestChest _questChest;
    DailyQuestChest _previousChest;

    /// <summary>It was tapped, and has yet to pay.</summary>
    bool dropProfit;

    static int Points => Resource.GetValue(Game.Settings.Resources.DailyCurrency);

    protected override void OnCreated() => _chestButton.Init(OnButtonClick, addDefaultSound: true);

    public void Initialize(Entity entity, DailyQuestChest chest, DailyQuestChest previous)
    {
        (dropProfit, _chestEntity, _questChest, _previousChest) = (false, entity, chest, previous);
        InitializeState();
    }

    public void InitializeState()
    {
        GiftMotion.Rest(_chestImage);
        _particlesTransform?.Active = false;
        if (!_chestEntity.IsValid())
        {
            Log.Error("INVALID CHEST ENTITY");
            _activeTransform.Active = _doneTransform.Active = false;
            return;
        }
        _doneTransform.Active = _chestEntity.Has<IsCollected>();
        _activeTransform.Active = !_doneTransform.Active;
        _rays.Active = _activeTransform.Active && _chestEntity.Has<IsCompleted>();
        if (_rays.Active)
            CompleteAnimation();
        UpdateTextProgress();
    }

    public void UpdateTextProgress() => _progressText.Text = DescribeProgress(Points, _previousChest.PointsRequired, _questChest.PointsRequired);

    /// <summary>Only the chest that is being worked towards shows what the player has.</summary>
    public static string DescribeProgress(int value, int previous, int required) =>
        value >= required ? $"{Reached}{required}</color>" : value >= previous ? $"{Reached}{value}</color>/{required}" : $"{Far}{required}</color>";

    public void UpdateState()
    {
        if (!_chestEntity.IsValid() || _chestEntity.Has<IsCompleted>())
            return;
        if (Points >= _questChest.PointsRequired)
            _chestEntity.Set(new IsCompleted(finalized: false));
        InitializeState();
    }

    public void CompleteAnimation() => GiftMotion.Throb(_chestImage, _completeScale, _completeAnimationDuration);

    public void OnButtonClick()
    {
        if (!_chestEntity.IsValid() || dropProfit || _chestEntity.Has<IsCollected>())
            return;
        if (_chestEntity.Has<IsCompleted>())
            PickAnimation();
        else
            ShowTooltip();
    }

    public void ShowTooltip()
    {
        if (_questChest.Reward.Count == 0)
            return;
        var header = Strings.Get(_isBigChest ? "gui/daily_quest_chest_description_big" : "gui/daily_quest_chest_description_small");
        Pool.GetInstance(_tooltipPrototype, Object).Show(_questChest.Reward, header, Object, _chestTooltipOffset, null, TooltipScale, checkBounds: true);
    }

    public void PickAnimation()
    {
        dropProfit = true;
        GiftMotion.Burst(_chestImage, _pickScale, _pickAnimationDuration, _hideAnimationDuration, DropProfit);
        _particlesTransform?.Active = true;
    }

    /// <summary>Pays a chest that was tapped, and no other. Midnight may have taken its entity since.</summary>
    public void DropProfit()
    {
        if (!dropProfit)
            return;
        dropProfit = false;
        if (_chestEntity.IsValid())
        {
            _chestEntity.Set(new IsCollected());
            InitializeState();
        }
        var number = _questChest.Index + 1;
        if (_questChest.Reward.Count > 0)
            SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(
                _questChest.Reward, Strings.Windows.Revenue.Description, $"daily_chest_{number}", IncomeSource.Reward, addReward: true, WindowPriority.OnTop, x2mode: true);
        Analytics.DailyChestObtained(number, (long)DailyQuests.TimeLeft.TotalSeconds, "daily");
    }

    public void DebugDoneClick()
    {
        _chestEntity.Remove<IsCollected>();
        InitializeState();
    }

    protected override void OnDisabled() => GiftMotion.Rest(_chestImage);
}
