namespace VazuZududuv;

/// <summary>The place for a log on the screen. The game writes its log to a file, so it stays empty.</summary>
public sealed class LogPanel : PanelBehaviour
{
    [Field] Button closeButton = null!;

    protected override void OnCreated() => closeButton.Init(OnCloseClick, addDefaultSound: true);

    public void Log(string text) { }

    void OnCloseClick() => Hide();
}
