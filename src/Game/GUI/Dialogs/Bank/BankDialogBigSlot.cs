namespace VazuZududuv;

/// <summary>A hamper with several things in it.</summary>
public class BankDialogBigSlot : BankDialogSlotBase
{
    [Field] BankDialogItem _card = null!;
    [Field] Label _packName = null!;
    [Field] SceneObject _rewardContainer = null!;
    [Field] BankDialogRewardSlot _rewardTemplate = null!;
    [Field] Image _window = null!;

    /// <summary>Every second hamper stands before this one, so that neighbours differ.</summary>
    [Field] Sprite _otherWindow = null!;

    List<BankDialogRewardSlot> _rewardList = [];

    protected override void ShowReward()
    {
        _packName.Text = Strings.Bank.PackName(_balance.Name);
        if ((int)_balance.Image % 2 == 0)
            _window.Sprite = _otherWindow;
        _rewardList = _rewardContainer.Fill(_rewardTemplate, _balance.Reward.Values, static (slot, reward) => slot.Initialize(reward, needX: true));
        _rewardList[^1].ShowDivider(false);
        _card.Init(_balance);
    }

    /// <summary>Lets what is in the hamper fly to its counters.</summary>
    public void DropProfit() => _rewardList.ForEach(static slot => Game.Gui!.DropProfit.Fly(slot.GetImagePosition(), slot.GetResource()));
}
