namespace VazuZududuv;

// Not built yet.
/// <summary>Leads to the picture puzzle.</summary>
public class PuzzleEventGuiIcon : Behaviour
{
    protected override void OnCreated() => Object.Get<Button>()!.Init(OnClick, addDefaultSound: true);

    static void OnClick() => Game.Gui?.ShowPopupMessageWithKey("errors/NotAvailable");
}
