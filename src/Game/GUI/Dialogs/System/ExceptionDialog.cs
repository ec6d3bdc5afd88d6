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
        reload.Init(static () => Game.Reload(true), addDefaultSound: true);
        reset.Init(OnResetClick, addDefaultSound: true);
        ignore.Init(Close, addDefaultSound: true);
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
        Enqueue(WindowPriority.OnTopUltimate);
        CloseOnEscape = false;
    }
}
