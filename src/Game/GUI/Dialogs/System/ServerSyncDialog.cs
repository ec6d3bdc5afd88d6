namespace VazuZududuv;

/// <summary>Says that the game goes on elsewhere, and takes it over or ends it here.</summary>
public class ServerSyncDialog : WindowBehaviour
{
    [Field] Button syncButton = null!;
    [Field] Button exitButton = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        syncButton.Init(TakeOver, addDefaultSound: true);
        exitButton.Init(Engine.Window.Quit, addDefaultSound: true);
    }

    public void Open()
    {
        OpenFromQueue(null, WindowPriority.OnTopUltimate);
        CloseOnEscape = false;
    }

    static void TakeOver()
    {
        Server.Force = true;
        Game.Reload(false);
    }
}
