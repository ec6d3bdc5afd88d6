/*
 * Ties a reward slot to one entry of the pass, given by row and index. Init stores both before it
 * calls GetReward, which relies on them, and Refresh then works out the locked, reached and
 * received states from the current points.
 */
namespace VazuZududuv;

/// <summary>One reward of an event island's pass.</summary>
public class SweetPassDialogReward : PassRewardSlot
{
    public const int Paid = 0, Free = 1;

    int rewardType;
    int rewardIndex;
    int needPoints;

    public void Init(SweetPass sweetPass, int type, int index, int currentPoints, int needPoints)
    {
        (rewardType, rewardIndex, this.needPoints) = (type, index, needPoints);
        ShowItems(GetReward(sweetPass).Items, index);
        Refresh(sweetPass, currentPoints);
    }

    public ref SweetPass.Reward GetReward(SweetPass sweetPass) => ref (rewardType switch
    {
        Free => sweetPass.FreeReward,
        Paid => sweetPass.SweetPassReward,
        _ => throw new InvalidOperationException($"A pass has no row {rewardType}."),
    })[rewardIndex];

    public void Refresh(SweetPass sweetPass, int points) =>
        ShowState(isLocked: rewardType == Paid && !Game.SweetPass.IsActive, isReached: points >= needPoints, GetReward(sweetPass).IsReceived);

    public override void OnGet(SceneObject flyStart, int x)
    {
        // Null means that nothing was paid out, so nothing flies and the slot keeps its state.
        if (Game.SweetPass.Take(rewardType == Free, rewardIndex, x) is not { } paid)
            return;
        EventPrize.Fly(paid, flyStart.Position, hops: true);
        // The pass is read again after Take so that Refresh sees the reward's new received state.
        Game.CurrentWorld.Singleton.Match(out SweetPass pass);
        Refresh(pass, Resource.GetValueView(SweetPassService.Currency));
        Game.FieldView!.Gui!.UpdateBombButton();
    }
}
