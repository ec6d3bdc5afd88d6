using System.Numerics;

namespace VazuZududuv;

/// <summary>A row for a quest of one goal, a chore or an event's favour: under way, ready to be ticked off, or done.</summary>
public abstract class QuestRow : Behaviour, IGuiBehaviour
{
    [Field] protected EntityImage _image = null!;
    [Field] protected Label _nameText = null!;
    [Field] protected Button _navigationButton = null!;
    [Field] StateLook _row = null!;
    [Field] Label _progressText = null!;
    [Field] Image _progressFill = null!;
    [Field] Label _rewardText = null!;
    [Field] Label _rewardButtonText = null!;
    [Field] SceneObject ActiveStateTransform = null!;
    [Field] SceneObject CollectTransform = null!;
    [Field] SceneObject DoneTransform = null!;
    [Field] Button _collectButton = null!;
    [Field] SoundInstanceSettings _sound;

    protected Entity _questEntity;

    /// <summary>Null for a kind that this edition doesn't know.</summary>
    protected Goals.Goal? _goal;
    (int Value, bool IsCompleted) _shown;

    (int, bool) Progress => (_goal!.CurrentValue, _questEntity.Has<IsCompleted>());

    protected override void OnCreated()
    {
        _collectButton.Init(Collect, addDefaultSound: false);
        _navigationButton.Init(OnNavigationClick, addDefaultSound: true);
    }

    protected void ShowReward(int count) => _rewardText.Text = _rewardButtonText.Text = Strings.Number(count);

    public void InitializeState()
    {
        _shown = Progress;
        var isCollected = _questEntity.Has<IsCollected>();
        ActiveStateTransform.Active = !_shown.IsCompleted;
        CollectTransform.Active = _shown.IsCompleted && !isCollected;
        DoneTransform.Active = isCollected;
        _navigationButton.Object.Active = !_shown.IsCompleted && _goal is not (Goals.EnterTheGame or Goals.PlayDurationGoal);
        _row.State = isCollected ? LookState.Done : _shown.IsCompleted ? LookState.Chosen : LookState.Open;

        var needed = _goal!.NeedValue;
        var value = _shown.IsCompleted ? needed : Math.Min(_shown.Value, needed);
        _progressFill.FillAmount = (float)value / Math.Max(needed, 1);
        _progressText.Text = DescribeProgress(_goal, value);
    }

    public static string DescribeProgress(Goals.Goal goal, int value) => goal is Goals.PlayDurationGoal
        ? $"{(float)value / TimeSpan.SecondsPerMinute}/{Strings.VeryShortTime(TimeSpan.FromSeconds(goal.NeedValue))}"
        : $"{value}/{goal.NeedValue}";

    /// <summary>The heroes work on behind the dialog, and minutes of play and ads count while it is open.</summary>
    protected override void OnFrame()
    {
        if (_goal != null && _questEntity.IsValid() && _shown != Progress)
            InitializeState();
    }

    public void Collect()
    {
        if (!TryPay(_collectButton.Object.Position))
            return;
        _sound.Play(fadeIn: false);
        InitializeState();
        Motion.Pop([DoneTransform.Get<Image>()!]);
    }

    /// <summary>Pays the quest and lets its reward fly from there. False when there is nothing to pay.</summary>
    protected abstract bool TryPay(Vector3 from);

    public void OnNavigationClick() => _goal!.ShowHints();
}
