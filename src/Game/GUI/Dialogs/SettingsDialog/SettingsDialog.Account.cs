/*
 * The part of the settings window that deals with accounts and help. BindAccountButtons is called
 * once from OnCreated; Refresh shows the sign-in state and is called from Open, and again from
 * OnFrameEnd when that state changes. Support builds a signed token from the player's ID and name,
 * logs in at the help desk with it and shows the answer in a message.
 */
using System.Text;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;
using Newtonsoft.Json;

namespace VazuZududuv;

// Signing in, and the way to the help desk.
public sealed partial class SettingsDialog
{
    [Field] Button supportButton = null!;
    [Field] Button deleteAccountButton = null!;
    [Field] Button _accountButton = null!;
    [Field] Button appleButton = null!;
    [Field] Button googleButton = null!;
    [Field] Label googleLocalize = null!;

    /// <summary>
    /// Created by Open when the Apple button is active, then kept. OnFrame calls its Update.
    /// </summary>
    DeviceAccount? appleManager;
    /// <summary>
    /// The state that Refresh last showed; OnFrameEnd compares it with IsSignedIn to redraw only on
    /// a change.
    /// </summary>
    bool _isShownSignedIn;

    static bool IsSignedIn => Game.Auth?.GoogleID != null;

    void BindAccountButtons()
    {
        supportButton.Init(Support, addDefaultSound: true);
        deleteAccountButton.Init(Accounts.ExplainDeletion, addDefaultSound: true);
        _accountButton.Init(static () => SingletonWindowBehaviour.GetInstance<ManageAccountDialog>().Open(), addDefaultSound: true);
        googleButton.Init(AccountCodeDialog.SignIn, addDefaultSound: true);
        appleButton.Init(() => Accounts.WhenOnline(TextAlignment.Left, SignInWithDevice), addDefaultSound: true);
        // Without a factory for device accounts the button is hidden, and Open then creates no
        // manager.
        appleButton.Object.Active = DeviceAccount.Create != null;
    }

    public void Refresh()
    {
        _isShownSignedIn = IsSignedIn;
        googleButton.Interactable = !IsSignedIn;
        googleLocalize.Key = IsSignedIn ? "gui/Profile/GoogleLogged" : "gui/Profile/GoogleEnter";
    }

    void SignInWithDevice()
    {
        var waitPanel = Game.Gui!.WaitPanel;
        waitPanel.Show();
        // The manager exists here because this button can only be used when Open has made one.
        // Both callbacks hide the wait panel first, so that no outcome leaves it up.
        appleManager!.SignIn(withFullName: true, credential =>
        {
            waitPanel.Hide();
            if (credential != null)
                Accounts.Link(credential);
            else
                Accounts.ShowError(Strings.Errors.ServerError, TextAlignment.Left);
        }, (code, description) =>
        {
            waitPanel.Hide();
            // Cancelling is the player's own choice and gets no message, nor does an unknown
            // error; other codes show their description.
            if (code is not (DeviceAccount.UnknownError or DeviceAccount.Cancelled))
                Accounts.ShowError(description, TextAlignment.Left);
        });
    }

    /// <summary>Logs the player in at the help desk and shows its screen. The stand-in answers at once, so there is nothing to wait for.</summary>
    public static void Support() => Accounts.WhenOnline(TextAlignment.Center, static () =>
    {
        var settings = ServiceSettings.Current;
        // No help desk for these settings means no message at all.
        if (HelpDesk.Initialize(settings.HelpDeskChannel, settings.HelpDeskKey) is not { } desk)
            return;
        var (id, name) = desk.LogIn(CreateHelpDeskToken(desk.SigningKey, settings.HelpDeskKeyId));
        var text = Strings.Get("gui/help_desk/text", ("name", name), ("id", id), ("folder", Strings.DataPath));
        SingletonWindowBehaviour.GetInstance<MessageDialog>().Open("gui/help_desk/header", text, TextAlignment.Left, null, WindowPriority.OnTopUltimate);
    });

    public static string CreateHelpDeskToken(string signingKey, string keyId)
    {
        // A world without a stored name sends the literal "NONE".
        var name = Game.HomeWorld.Singleton.Match(out PlayerName stored) ? stored.Value : "NONE";
        var key = new SymmetricSecurityKey(Encoding.UTF8.GetBytes(signingKey)) { KeyId = keyId };
        // The token is a JWT signed with HMAC-SHA256, and the key's ID goes into its header. With
        // the default times off, the handler adds no exp, iat or nbf, so the payload is just the
        // three fields given here.
        return new JsonWebTokenHandler { SetDefaultTimesOnTokenCreation = false }.CreateToken(
            JsonConvert.SerializeObject(new { external_id = Game.Server.SupportID, scope = "user", name }), new SigningCredentials(key, SecurityAlgorithms.HmacSha256));
    }
}
