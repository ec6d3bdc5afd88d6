namespace VazuZududuv;

/// <summary>The gift for a new player who came through a link.</summary>
public class DeepLinkDialog : CrystalGiftDialog
{
    public void Open() => Give(Game.BalanceManager.Profile.Defaults.DeepLinkReward, "deep_link", WindowPriority.OnTopUltimate);
}
