using System.Globalization;

namespace VazuZududuv;

/// <summary>A saved game to choose, with what tells it from the others.</summary>
public sealed class SelectUserDialogItem : Behaviour
{
    [Field] Label dest = null!;
    [Field] Label hardValue = null!;
    [Field] Label levelValue = null!;
    [Field] Label islandValue = null!;
    [Field] Label timeValue = null!;
    [Field] Button selectButton = null!;
    [Field] Image _picture = null!;
    [Field] Sprite _serverPicture = null!;

    WindowBehaviour dialog = null!;
    Server.UserInfo user = null!;

    /// <summary>It is kept on the server, and has to be fetched.</summary>
    bool reload;

    protected override void OnCreated() => selectButton.Init(OnSelectClick, addDefaultSound: true);

    public void Init(WindowBehaviour dialog, Server.UserInfo user)
    {
        (this.dialog, this.user) = (dialog, user);
        reload = user.IsOtherCopy || !Bare(user.SupportID).Equals(Bare(Game.Server.SupportID), StringComparison.OrdinalIgnoreCase);
        var statistics = reload ? user.Statistics : Game.GetStatistics();
        dest.Text = reload ? Strings.Windows.SelectUser.OnServer : Strings.Windows.SelectUser.OnDevice;
        timeValue.Text = reload && statistics.Time != default ? DescribeTime(statistics.Time) : "";
        hardValue.Text = Strings.Number(statistics.Hard);
        levelValue.Text = Strings.Number(statistics.UserLevel);

        // The server may name any island; only one of ours has a text.
        islandValue.Text = statistics.Island is { } island && Game.BalanceManager.IslandsBalance.GetDescription(island) != null ? Strings.Islands.IslandName(island) : "";
        if (reload)
            _picture.Sprite = _serverPicture;

        static string Bare(string? id) => id?.Replace("-", "") ?? "";
    }

    static string DescribeTime(DateTime time)
    {
        var (local, culture) = (time.ToLocalTime(), CultureInfo.GetCultureInfo(Texts.Language));

        // The fonts lack the narrow blank that some languages put into a time.
        return $"{Strings.Windows.SelectUser.LastTime} {local.ToString("t", culture).Replace('\u202f', ' ')}\n{local.ToString("d", culture)}";
    }

    public void OnSelectClick()
    {
        if (!reload)
        {
            Game.Server.KeepOwnPlayer(user.SupportID);
            dialog.Close();
        }
        else if (!Valdrix.IAP.PurchaseInProgress)
        {
            Server.TakeSavedPlayer(user.SupportID);
        }
    }
}
