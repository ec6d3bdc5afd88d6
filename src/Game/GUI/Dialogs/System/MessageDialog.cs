namespace VazuZududuv;

/// <summary>Says something, or asks a question that is answered with yes or no.</summary>
public class MessageDialog : WindowBehaviour
{
    [Field] Label caption = null!;
    [Field] Label text = null!;
    [Field] Button yes = null!;
    [Field] Button no = null!;
    [Field] Label yesText = null!;
    [Field] Label noText = null!;
    [Field] Image _picture = null!;
    [Field] Sprite _errorPicture = null!;

    Action? onClosingAction;
    Action? onYes;
    Action? onNo;

    protected override void OnCreated()
    {
        base.OnCreated();
        yes.Init(OnYesClick, addDefaultSound: true);
        no.Init(OnNoClick, addDefaultSound: true);
    }

    /// <summary>A message with one button. Caption, text and button may be keys or texts that are ready to show.</summary>
    public void Open(string caption, string text, TextAlignment alignment, string button, Action? onOK, WindowPriority priority)
    {
        Object.Name = caption;
        Fill(caption, text, alignment, button);
        (onYes, onNo, onClosingAction) = (onOK, null, null);
        no.Object.Active = false;
        Enqueue(priority);
        CloseOnEscape = true;
    }

    public void Open(string caption, string text, TextAlignment alignment, Action? onOK, WindowPriority priority)
    {
        Open(caption, text, alignment, "OK", onOK, priority);
        if (caption == Strings.Errors.Error)
            Analytics.DialogOpen("error_dialog", "error");
    }

    /// <summary>A question. However it is closed without a yes, the answer is no.</summary>
    public void OpenConfirm(string textID, Action? onYes, Action? onNo, WindowPriority priority, TextAlignment alignment, string? captionID = null, string? yesID = null, string? noID = null)
    {
        Fill(captionID ?? "common/message_caution", textID, alignment, yesID ?? "common/yes");
        (this.onYes, this.onNo, onClosingAction) = (onYes, onNo, onNo);
        no.Object.Active = true;
        noText.Text = Strings.Get(noID ?? "common/no");
        Enqueue(priority);
        CloseOnEscape = false;
    }

    void Fill(string caption, string text, TextAlignment alignment, string button)
    {
        this.caption.Text = Strings.Get(caption);
        this.text.Text = Strings.Get(text);
        this.text.Alignment = alignment;
        yesText.Text = Strings.Get(button);
        if (this.caption.Text == Strings.Errors.Error)
            _picture.Sprite = _errorPicture;
    }

    /// <summary>A question waits for its answer. Escape would close the window below it instead, or put the game aside.</summary>
    protected override bool AnswerEscape()
    {
        if (!no.Object.Active)
            return false;
        Motion.Refuse(Object);
        return true;
    }

    public void OnYesClick()
    {
        onClosingAction = onYes;
        Close();
    }

    public void OnNoClick()
    {
        onClosingAction = onNo;
        Close();
    }

    protected override void OnClosing()
    {
        var action = onClosingAction;
        onClosingAction = null;
        action?.Invoke();
    }
}
