namespace VazuZududuv;

/// <summary>Says that the server is being looked after. Closing it starts the game anew.</summary>
public class MaintenanceDialog : WindowBehaviour
{
    [Field] Button _restartButton = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _restartButton.Init(Close, addDefaultSound: true);
    }

    public void Open()
    {
        OpenFromQueue(null, WindowPriority.OnTopUltimate);
        CloseOnEscape = false;
    }

    protected override void OnClosing() => Game.Reload(true);
}
