namespace VazuZududuv;

// Not built yet.
/// <summary>A quest's goals, beside its item.</summary>
public class QuestTooltip : Behaviour, IViewComponent
{
    public void Hide() => Object.Active = false;

    public void CancelAutoHide() { }

    public void SetHideByClick(bool value) { }
}
