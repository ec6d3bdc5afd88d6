namespace VazuZududuv;

/// <summary>A step or a final reward of the season's track.</summary>
public class GoldPassDialogReward : PassRewardSlot
{
    /// <summary>Names the first item, for a card with room for it.</summary>
    [Field] Label? _itemName;
    [Field] SoundSettings _takeSound;

    GoldPass.RewardType rewardType;
    int rewardIndex, needPoints;

    /// <summary>Tells the slot's season from the next, which may begin while a film runs.</summary>
    DateTime _endTime;

    public void Init(GoldPass goldPass, GoldPass.RewardType type, int index, int currentPoints, int needPoints)
    {
        (rewardType, rewardIndex, this.needPoints, _endTime) = (type, index, needPoints, goldPass.EndTime);
        var items = goldPass.GetReward(type, index).Items;
        ShowItems(items, index);
        _itemName?.Text = items.Count > 0 ? Strings.Name(items.Keys.First()) : "";
        Refresh(goldPass, currentPoints);
    }

    public void Refresh(GoldPass goldPass, int points) =>
        ShowState(GoldPass.IsPaid(rewardType) && !goldPass.IsGoldPass, points >= needPoints, goldPass.GetReward(rewardType, rewardIndex).IsReceived);

    public override void OnGet(SceneObject flyStart, int x)
    {
        var home = Game.HomeWorld.Singleton;
        if (!home.Match(out GoldPass pass) || pass.EndTime != _endTime)
            return;
        GoldPassService.TakeReward(rewardType, rewardIndex, x, flyStart.Position);
        _takeSound.Play();
        home.Match(out pass);
        Refresh(pass, Resource.GetValueView(Game.Settings.Resources.GoldPassCurrency));
    }
}
