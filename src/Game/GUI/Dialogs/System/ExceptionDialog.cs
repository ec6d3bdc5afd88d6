namespace VazuZududuv;

/// <summary>Shows what went wrong, and the ways out.</summary>
public class ExceptionDialog : WindowBehaviour
{
    /// <summary>Seconds in which a click on the question is still the second half of a double click.</summary>
    const double ReadingTime = 1;

    [Field] Label text = null!;
    [Field] Button reload = null!;
    [Field] Button reset = null!;
    [Field] Button ignore = null!;
    [Field] Label _resetText = null!;

    /// <summary>When the player was asked whether the game is to begin anew.</summary>
    double? _resetAskedAt;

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
        if (Time.Seen - _resetAskedAt >= ReadingTime)
            Game.Reset(null, keepAside: true);
        _resetAskedAt ??= Time.Now;
        _resetText.Text = Strings.Get("errors/exception_reset_sure");
    }

    public void Open(string text)
    {
        this.text.Text = text;
        Enqueue(WindowPriority.OnTopUltimate);
        CloseOnEscape = false;
    }
}
