namespace VazuZududuv;

// Not built yet.
/// <summary>A running quest at the edge of the screen.</summary>
public class QuestPanelItem : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Hide() => Close();

    public void Close() => Object.Active = false;

    public void DropProfit() { }

    public void ShowTooltip() { }

    public void ShowGoalIfNeeded() { }

    public void MarkTooltipNeeded() { }
}
