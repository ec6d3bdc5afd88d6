namespace VazuZududuv;

/// <summary>A chest on the bar of the day's points. It counts as opened only in the step that pays it, so no reward is lost in between.</summary>
public class DailyQuestChestSlot : ChestSlot
{
    [Field] bool _isBigChest;

    DailyQuestChest _questChest;
    DailyQuestChest _previousChest;

    /// <summary>It was tapped, and has yet to pay.</summary>
    bool dropProfit;

    protected override (int Value, int Previous, int Required) Points =>
        (Resource.GetValue(Game.Settings.Resources.DailyCurrency), _previousChest.PointsRequired, _questChest.PointsRequired);

    public void Initialize(Entity entity, DailyQuestChest chest, DailyQuestChest previous)
    {
        (dropProfit, _chestEntity, _questChest, _previousChest) = (false, entity, chest, previous);
        InitializeState();
    }

    protected override void OnChestGone() => Log.Error("INVALID CHEST ENTITY");

    public override void OnButtonClick()
    {
        if (!_chestEntity.IsValid() || dropProfit || _chestEntity.Has<IsCollected>())
            return;
        if (_chestEntity.Has<IsCompleted>())
            PickAnimation();
        else
            ShowTooltip();
    }

    public void ShowTooltip() =>
        ShowTooltip(new ObjectsSet(_questChest.Reward), Strings.Get(_isBigChest ? "gui/daily_quest_chest_description_big" : "gui/daily_quest_chest_description_small"));

    public void PickAnimation()
    {
        dropProfit = true;
        Burst(DropProfit);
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
}
