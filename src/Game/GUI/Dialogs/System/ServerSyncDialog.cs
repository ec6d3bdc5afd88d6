namespace VazuZududuv;

/// <summary>Says that the game goes on elsewhere, and takes it over or ends it here.</summary>
public class ServerSyncDialog : WindowBehaviour
{
    [Field] Button syncButton = null!;
    [Field] Button exitButton = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        syncButton.Clicked += static () =>
        {
            Server.Force = true;
            Game.Reload(false);
        };
        exitButton.Clicked += Engine.Window.Quit;
    }

    public void Open()
    {
        OpenFromQueue(null, WindowPriority.OnTopUltimate);
        CloseOnEscape = false;
    }
}
