/*
 * Lets the player make, copy, paste and link an account code. Every change of the field ends in
 * Refresh, which parses the text and sets the note and buttons from the result, so Copy and Link
 * build on what Refresh allowed. Link hands a new code to Accounts and then calls the callback
 * given to Open.
 */
namespace VazuZududuv;

/// <summary>The screen of the stand-in for signing in: makes an <see cref="AccountCode"/>, shows it to be copied, or takes one from another computer.</summary>
public sealed class AccountCodeDialog : WindowBehaviour
{
    [Field] TextInput _code = null!;
    [Field] Label _note = null!;
    [Field] Button _newButton = null!;
    [Field] Button _copyButton = null!;
    [Field] Button _pasteButton = null!;
    [Field] Button _signInButton = null!;

    Action? _onSignedIn;

    /// <summary>
    /// Once there is an Auth its GoogleID decides, even when that is null; the code kept by
    /// Accounts counts only before that.
    /// </summary>
    static string? Linked => Game.Auth is { } auth ? auth.GoogleID : Accounts.ReadCode();

    public static void SignIn() => Accounts.WhenOnline(TextAlignment.Left, static () => SingletonWindowBehaviour.GetInstance<AccountCodeDialog>().Open());

    protected override void OnCreated()
    {
        _code.Changed += _ => Refresh();
        _code.Submitted += _ => Link();
        _newButton.Init(() => Show(AccountCode.Create()), addDefaultSound: true);
        _copyButton.Init(Copy, addDefaultSound: true);
        _pasteButton.Init(Paste, addDefaultSound: true);
        _signInButton.Init(Link, addDefaultSound: true);
    }

    public void Open(Action? onSignedIn = null)
    {
        _onSignedIn = onSignedIn;
        // A new code is offered only while none is linked.
        _newButton.Object.Active = Linked == null;
        Show(Linked ?? "");
        Enqueue(WindowPriority.OnTop);
    }

    void Show(string text)
    {
        _code.Text = text;
        Refresh();
    }

    void Refresh()
    {
        var code = AccountCode.Parse(_code.Text);
        _copyButton.Interactable = _signInButton.Interactable = code != null;
        // An empty field and an unreadable one get different notes, though both parse to null.
        _note.Key = code == null ? _code.Text.Length == 0 ? "gui/account/code_empty" : "gui/account/code_wrong"
            : code == Linked ? "gui/account/code_linked" : "gui/account/code_ready";
        _signInButton.Object.GetInChildren<Label>()!.Key = code != null && code == Linked ? "gui/settings_done" : "gui/Profile/GoogleEnter";
    }

    void Copy()
    {
        // Copies the parsed code, not the raw typing. Parse can't give null here as long as
        // Refresh keeps the button off for unreadable text.
        Input.Clipboard = AccountCode.Parse(_code.Text)!;
        _note.Key = "gui/account/code_copied";
    }

    /// <summary>Whatever else the clipboard holds is nothing to put on the screen.</summary>
    void Paste()
    {
        if (AccountCode.Parse(Input.Clipboard) is { } code)
            Show(code);
        else
            _note.Key = "gui/account/code_none_copied";
    }

    void Link()
    {
        // Submitting from the field gets here without the button, so the text is checked again.
        if (AccountCode.Parse(_code.Text) is not { } code)
            return;
        Close();
        if (code != Linked)
            Accounts.LinkCode(code);
        // Runs for a code that was already linked too, so the caller can go on in both cases.
        _onSignedIn?.Invoke();
    }
}
