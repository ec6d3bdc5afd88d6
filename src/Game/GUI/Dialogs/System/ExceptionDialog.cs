namespace VazuZududuv;

/// <summary>Shows what went wrong, and the ways out.</summary>
public class ExceptionDialog : WindowBehaviour
{
    [Field] Label text = null!;
    [Field] Button reload = null!;
    [Field] Button reset = null!;
    [Field] Button ignore = null!;

    /// <summary>The player was asked whether all is to be deleted.</summary>
    bool _isResetAsked;

    protected override void OnCreated()
    {
        base.OnCreated();
        reload.Clicked += static () => Game.Reload(true);
        reset.Clicked += OnResetClick;
        ignore.Clicked += Close;
    }

    /// <summary>No further window asks: after a fault nobody knows whether one would open.</summary>
    void OnResetClick()
    {
        if (_isResetAsked)
            Game.Reset(null);
        _isResetAsked = true;
        reset.Object.GetInChildren<Label>()?.Text = Strings.Get("errors/exception_reset_sure");
    }

    public void Open(string text)
    {
        this.text.Text = text;
        if (Game.Gui is { } gui)
            gui.WindowManager.OpenQueued(this, WindowPriority.OnTopUltimate);
        else
            OpenFromQueue(null, WindowPriority.OnTopUltimate);
        CloseOnEscape = false;
    }
}
