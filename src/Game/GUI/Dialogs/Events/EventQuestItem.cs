namespace VazuZududuv;

/// <summary>One favour of an event island: under way, ready to be collected, or done.</summary>
public class EventQuestItem : Behaviour, IGuiBehaviour
{
    [Field] StateLook _row = null!;
    [Field] EntityImage _image = null!;
    [Field] Label _nameText = null!;
    [Field] Label _progressText = null!;
    [Field] Image _progressFill = null!;
    [Field] Label _rewardText = null!;
    [Field] Label _rewardButtonText = null!;
    [Field] EntityImage _currencyImageActive = null!;
    [Field] EntityImage _currencyImageCollect = null!;
    [Field] SceneObject ActiveStateTransform = null!;
    [Field] SceneObject CollectTransform = null!;
    [Field] SceneObject DoneTransform = null!;
    [Field] Button _navigationButton = null!;
    [Field] Button _collectButton = null!;
    [Field] SoundInstanceSettings _sound;

    Entity _questEntity;
    SideQuestSettings? _quest;
    Goals.Goal? _goal;
    (int Value, bool IsCompleted) _shown;

    (int, bool) Progress => (_goal!.CurrentValue, _questEntity.Has<IsCompleted>());

    /// <summary>Null when the quest doesn't pay that currency.</summary>
    public static ResourceMeta? FindReward(SideQuestSettings? quest, ResourceMeta? currency) => quest?.RewardItemsSet.Values.FirstOrDefault(item => item.Guid == currency?.Guid);

    protected override void OnCreated()
    {
        _collectButton.Init(Collect, addDefaultSound: false);
        _navigationButton.Init(OnNavigationClick, addDefaultSound: true);
    }

    public void Initialize(Entity questEntity, ResourceMeta? eventCurrency)
    {
        (_questEntity, _quest) = (questEntity, SideQuests.SettingsOf(questEntity));
        questEntity.Remove<New>();
        _goal = _quest?.Goals.FirstOrDefault();
        Object.Active = _goal != null;
        if (_goal == null)
            return;
        _goal.SetIcon(_image);
        _nameText.Text = _quest!.Description;
        if (FindReward(_quest, eventCurrency) is { } reward)
        {
            _currencyImageActive.Init(reward.Guid);
            _currencyImageCollect.Init(reward.Guid);
            _rewardText.Text = _rewardButtonText.Text = Strings.Number(reward.Count);
        }
        InitializeState();
    }

    /// <summary>A favour says all in its name.</summary>
    public string? GetDescription() => null;

    void InitializeState()
    {
        _shown = Progress;
        var isCollected = _questEntity.Has<IsCollected>();
        ActiveStateTransform.Active = _navigationButton.Object.Active = !_shown.IsCompleted;
        CollectTransform.Active = _shown.IsCompleted && !isCollected;
        DoneTransform.Active = isCollected;
        _row.State = isCollected ? LookState.Done : _shown.IsCompleted ? LookState.Chosen : LookState.Open;

        var value = _shown.IsCompleted ? _goal!.NeedValue : _shown.Value;
        _progressFill.FillAmount = (float)value / Math.Max(_goal!.NeedValue, 1);
        _progressText.Text = DailyQuestItem.DescribeProgress(_goal, value);
    }

    /// <summary>The heroes work on behind the dialog.</summary>
    protected override void OnFrame()
    {
        if (_goal != null && _questEntity.IsValid() && _shown != Progress)
            InitializeState();
    }

    public void Collect()
    {
        if (!SideQuests.Collect(_questEntity))
            return;
        _sound.Play(fadeIn: false);
        Game.Gui!.DropProfit.Fly(_collectButton.Object.Position, _quest!.RewardItemsSet);
        InitializeState();
        Motion.Pop([DoneTransform.Get<Image>()!]);
    }

    public void OnNavigationClick() => _goal!.ShowHints();
}
