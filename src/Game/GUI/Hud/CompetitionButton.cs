namespace VazuZududuv;

// Not built yet.
/// <summary>Leads to the competition that is on.</summary>
public class CompetitionButton : Behaviour
{
    protected override void OnCreated() => Object.Get<Button>()!.Init(OnClick, addDefaultSound: true);

    static void OnClick() => Game.Gui?.ShowPopupMessageWithKey("errors/NotAvailable");
}
