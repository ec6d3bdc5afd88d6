using VazuZududuv.Goals;

namespace VazuZududuv;

/// <summary>One chore in the list: under way, ready to be ticked off, or done.</summary>
public class DailyQuestItem : Behaviour, IGuiBehaviour
{
    [Field] StateLook _row = null!;
    [Field] EntityImage _image = null!;
    [Field] Label _nameText = null!;
    [Field] Label _progressText = null!;
    [Field] Image _progressFill = null!;
    [Field] Label _rewardText = null!;
    [Field] Label _rewardButtonText = null!;
    [Field] SceneObject ActiveStateTransform = null!;
    [Field] SceneObject CollectTransform = null!;
    [Field] SceneObject DoneTransform = null!;
    [Field] Button _navigationButton = null!;
    [Field] Button _collectButton = null!;
    [Field] SoundInstanceSettings _sound;

    Entity _questEntity;
    DailyQuest _quest;

    /// <summary>Null for a kind that this edition doesn't know.</summary>
    Goals.Goal? _goal;
    (int Value, bool IsCompleted) _shown;

    (int, bool) Progress => (_goal!.CurrentValue, _questEntity.Has<IsCompleted>());

    protected override void OnCreated()
    {
        _collectButton.Init(Collect, addDefaultSound: false);
        _navigationButton.Init(OnNavigationClick, addDefaultSound: true);
    }

    public void Initialize(Entity entity, DailyQuest quest)
    {
        (_questEntity, _quest) = (entity, quest);
        InitializeContent();
    }

    public void InitializeContent()
    {
        _goal = _questEntity.Match(out DailyQuestRuntime runtime) ? runtime.Goal as Goals.Goal : null;
        Object.Active = _goal != null;
        if (_goal == null)
            return;
        _goal.SetIcon(_image);
        _nameText.Text = GetDescription();
        _navigationButton.Object.GetInChildren<Label>(includeInactive: true)!.Key = _goal is WatchAdsGoal ? "gui/no_energy/watch" : "gui/daily_quest_find";
        _rewardText.Text = _rewardButtonText.Text = Strings.Number(_quest.RewardPoints);
        InitializeState();
    }

    public string GetDescription() => _quest.Type switch
    {
        DailyQuestType.HarvestAny => Strings.Get("gui/daily_quest_description_harvest_any"),
        DailyQuestType.HarvestCertain => NamingTarget("gui/daily_quest_description_harvest_certain", "item"),
        DailyQuestType.FeedAny => Strings.Get("gui/daily_quest_description_feed_any"),
        DailyQuestType.FeedCertain => NamingTarget("gui/daily_quest_description_feed_certain", "animal"),
        DailyQuestType.EnergyAltar => Strings.Get("gui/daily_quest_description_altar_energy"),
        DailyQuestType.EnergyAny => Strings.Get("gui/daily_quest_description_get_energy"),
        DailyQuestType.ProductionBuilding => NamingTarget("gui/daily_quest_description_production_building", "building"),
        DailyQuestType.ProductionItem => NamingTarget("gui/daily_quest_description_production_item", "item"),
        DailyQuestType.Merchant => Strings.Get("gui/daily_quest_description_merchant"),
        DailyQuestType.BuildUpgradeBuilding => Strings.Get("gui/daily_quest_description_upgrade_building"),
        DailyQuestType.GetResource => NamingTarget("gui/daily_quest_description_get_resource", "item"),
        DailyQuestType.EnterTheGame => Strings.Get("gui/daily_quest_description_enter_game"),
        DailyQuestType.PlayDuration => Strings.Get("gui/daily_quest_description_play_duration"),
        DailyQuestType.WatchAds => Strings.Get("gui/daily_quest_description_watch_ads"),
        DailyQuestType.SpendEnergyIsland => Strings.Get("gui/daily_quest_description_energy_island"),
        DailyQuestType.SpendEnergyHome => Strings.Get("gui/daily_quest_description_energy_home"),
        DailyQuestType.ExchangeResource => Strings.Get("gui/daily_quest_description_exchange_resource"),
        DailyQuestType.OpenPandoraBox => Strings.Get("gui/daily_quest_description_pandora_box"),
        _ => "",
    };

    string NamingTarget(string key, string parameter) => Strings.Get(key, (parameter, Strings.Name(_quest.TargetGuid)));

    public void InitializeState()
    {
        _shown = Progress;
        var isCollected = _questEntity.Has<IsCollected>();
        ActiveStateTransform.Active = !_shown.IsCompleted;
        CollectTransform.Active = _shown.IsCompleted && !isCollected;
        DoneTransform.Active = isCollected;
        _navigationButton.Object.Active = !_shown.IsCompleted && _goal is not (EnterTheGame or PlayDurationGoal);
        _row.State = isCollected ? LookState.Done : _shown.IsCompleted ? LookState.Chosen : LookState.Open;

        var needed = _goal!.NeedValue;
        var value = Math.Min(_shown.Value, needed);
        _progressFill.FillAmount = (float)value / Math.Max(needed, 1);
        _progressText.Text = DescribeProgress(_goal, value);
    }

    public static string DescribeProgress(Goals.Goal goal, int value) => goal is PlayDurationGoal
        ? $"{(float)value / TimeSpan.SecondsPerMinute}/{Strings.VeryShortTime(TimeSpan.FromSeconds(goal.NeedValue))}"
        : $"{value}/{goal.NeedValue}";

    /// <summary>Minutes of play and ads count while the list is open.</summary>
    protected override void OnFrame()
    {
        if (_goal != null && _questEntity.IsValid() && _shown != Progress)
            InitializeState();
    }

    public void Collect()
    {
        if (!DailyQuests.Collect(_questEntity))
            return;
        _sound.Play(fadeIn: false);
        Game.Gui!.DropProfit.Fly(_collectButton.Object.Position, Game.Settings.Resources.DailyCurrency, 1);
        InitializeState();
        Motion.Pop([DoneTransform.Get<Image>()!]);
    }

    public void OnNavigationClick() => _goal!.ShowHints();
}
