namespace VazuZududuv;

/// <summary>Tells a player who comes to a shared server what will be sent there. Until he goes on, nothing is.</summary>
public sealed class DataPermitionDialog : WindowBehaviour
{
    [Field] Label _text = null!;
    [Field] Button continueButton = null!;
    [Field] Button _exitButton = null!;

    Action? action;

    protected override void OnCreated()
    {
        continueButton.Init(OnContinueClick, addDefaultSound: true);
        _exitButton.Init(Engine.Window.Quit, addDefaultSound: true);
    }

    public void Open(Action? action)
    {
        this.action = action;
        _text.Text = Strings.Get("gui/data_permission/text", ("server", SharedServerConsent.Address));
        OpenFromQueue(null, WindowPriority.OnTopUltimate);
        CloseOnEscape = false;
    }

    public void OnContinueClick()
    {
        var agreed = action;
        action = null;
        Close();
        agreed?.Invoke();
    }
}
