using Engine;

namespace VazuZududuv;

/// <summary>Shows what went wrong, and the ways out.</summary>
public class ExceptionDialog : WindowBehaviour
{
    [Field] Label text = null!;
    [Field] Button reload = null!;
    [Field] Button reset = null!;
    [Field] Button ignore = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        reload.Clicked += static () => Game.Reload(true);
        reset.Clicked += static () => Game.Reset(null);
        ignore.Clicked += Close;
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
