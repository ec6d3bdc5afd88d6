namespace VazuZududuv;

/// <summary>Asks a new player for consent. The game begins with it.</summary>
public class GDPRDialog : WindowBehaviour
{
    /// <summary>Lies in the data folder once the player has agreed.</summary>
    public const string ConsentFile = "gdpr.txt";

    [Field] Label _text = null!;
    [Field] Button privacyButton = null!;
    [Field] Button termsButton = null!;
    [Field] Button applyButton = null!;

    /// <summary>Whoever has a game on another computer needn't sit through the first lessons to get at the settings.</summary>
    [Field] Button _codeButton = null!;

    Action? onApply;

    protected override void OnCreated()
    {
        base.OnCreated();
        privacyButton.Init(OnPrivacyClick, addDefaultSound: true);
        termsButton.Init(OnTermsClick, addDefaultSound: true);
        _codeButton.Init(() => SingletonWindowBehaviour.GetInstance<AccountCodeDialog>().Open(ShowCode), addDefaultSound: true);
        applyButton.Init(OnApplyClick, addDefaultSound: true);
    }

    public void Open(Action? onApply)
    {
        this.onApply = onApply;
        _text.Text = SharedServerConsent.Address is { } address ? Strings.Get("gui/gdpr/text_shared", ("server", address)) : Strings.Get("gui/gdpr/text");
        _codeButton.Object.Active = SharedServerConsent.Address != null;
        ShowCode();
        OpenFromQueue(null, WindowPriority.Low);
        CloseOnEscape = false;
    }

    /// <summary>The code is only used once the player sets sail, so until then nothing else tells that it was taken.</summary>
    void ShowCode() => _codeButton.Object.GetInChildren<Label>(includeInactive: true)!.Key = Accounts.ReadCode() == null ? "gui/gdpr/code" : "gui/gdpr/code_entered";

    public void OnPrivacyClick() => Pages.OpenPrivacy();

    public void OnTermsClick() => Pages.OpenTerms();

    public void OnApplyClick()
    {
        onApply?.Invoke();
        DataFolder.Write(ConsentFile, "1"u8);
        Close();
    }
}
