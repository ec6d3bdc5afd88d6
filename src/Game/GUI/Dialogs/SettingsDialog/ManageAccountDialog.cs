namespace VazuZududuv;

/// <summary>Shows the way to the account's code, to a new game that keeps what was bought, and to deleting it all.</summary>
public sealed class ManageAccountDialog : SingletonWindowBehaviour
{
    [Field] Button _codeButton = null!;
    [Field] Button newGameButton = null!;
    [Field] Button deleteAccountButton = null!;

    protected override void OnCreated()
    {
        _codeButton.Init(AccountCodeDialog.SignIn, addDefaultSound: true);
        newGameButton.Init(OnNewGameButton, addDefaultSound: true);
        deleteAccountButton.Init(OnDeleteAccountButton, addDefaultSound: true);
    }

    public void Open() => Enqueue(WindowPriority.OnTop);

    /// <summary>Nothing is deleted before the list of purchases is here.</summary>
    public static void OnNewGameButton() => Accounts.WhenOnline(TextAlignment.Center, static () =>
    {
        var waitPanel = Game.Gui!.WaitPanel;
        waitPanel.Show();
        Game.Server.DownloadPayments(products =>
        {
            waitPanel.Hide();
            GetInstance<MessageDialog>().OpenConfirm("gui/account_management/resetgameconfirm", () => Accounts.BeginNewGame(products), null, WindowPriority.OnTop, TextAlignment.Left);
        }, _ =>
        {
            waitPanel.Hide();
            Accounts.ShowError(Strings.Errors.ServerError, TextAlignment.Center);
        });
    });

    public static void OnDeleteAccountButton() => Accounts.ExplainDeletion();
}
