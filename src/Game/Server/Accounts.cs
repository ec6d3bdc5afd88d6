using Valdrix;

namespace VazuZududuv;

/// <summary>Ties the game to an account, by which another computer finds it on the server.</summary>
public static class Accounts
{
    /// <summary>The code opens the player's game to whoever has it, so it lies in no save. A new game leaves it alone.</summary>
    const string CodeFile = "account.key";

    public static string? ReadCode() => SecretFile.Read(CodeFile);

    public static void LinkCode(string code)
    {
        SecretFile.Write(CodeFile, code);

        // A game that hasn't begun reads it when it does.
        if (Game.Auth == null)
            return;
        Game.Auth.GoogleID = code;
        LogInAgain();
    }

    public static void Link(DeviceAccount.Credential credential)
    {
        var auth = Game.Auth!;
        (auth.AppleID, auth.AppleToken, auth.AppleName) = (credential.User, Convert.ToBase64String(credential.IdentityToken), "");
        LogInAgain();
    }

    /// <summary>Goes on when the server can be reached, and tells the player when it can't.</summary>
    public static void WhenOnline(TextAlignment alignment, Action action) => Game.Server.CheckInternet(isOnline =>
    {
        if (isOnline)
            action();
        else
            ShowError(Strings.Errors.NoInternet, alignment);
    });

    public static void ShowError(string text, TextAlignment alignment) =>
        SingletonWindowBehaviour.GetInstance<MessageDialog>().Open(Strings.Errors.Error, text, alignment, null, WindowPriority.OnTopUltimate);

    /// <summary>The game itself deletes nothing; the page says how.</summary>
    public static void ExplainDeletion() => Pages.Open(ServerSettings.Current.AccountDeletion, "delete_account");

    /// <summary>Begins at home again, wherever the player is, with what he has bought.</summary>
    public static void BeginNewGame(IReadOnlyList<string> products)
    {
        var visited = Game.BalanceManager.IslandsBalance.Settings.Keys.Where(static name => name != Game.HomeIslandName && DataFolder.Has(SaveFiles.NameOf(name))).ToList();
        Game.Reset(() =>
        {
            Game.LeaveWorlds();
            Game.Load(reset: true);
            Game.AfterLoad();
            foreach (var product in products)
                PurchaseRoutes.PurchaseSuccess(product, ui: false);

            // The server has these too, and would hand them to the new game as they were left.
            foreach (var island in visited)
                Game.ResetIsland(island, hard: false);
            Game.SaveHome();
        });
    }

    static void LogInAgain()
    {
        Game.Save();
        Game.UploadSave(false);
        Game.Server.Sync();
    }
}
