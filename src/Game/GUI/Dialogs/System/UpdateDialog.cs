namespace VazuZududuv;

/// <summary>Says that only a newer version of the game goes on from here.</summary>
public class UpdateDialog : WindowBehaviour
{
    [Field] Button updateButton = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        updateButton.Init(static () => Pages.Open(Strings.StoreUrl, "store"), addDefaultSound: true);
    }

    public void Open()
    {
        OpenFromQueue(null, WindowPriority.OnTopUltimate);
        CloseOnEscape = false;
    }
}
