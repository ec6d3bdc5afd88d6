namespace VazuZududuv.Tutorial;

/// <summary>A hand shows how the first item of a workbench is carried to its drop zone.</summary>
public abstract class DragAction : Tutorial
{
    [Field] public TutorialArrowState ArrowState = TutorialArrowState.None;

    /// <summary>False when the dialog has nothing to carry, or nowhere to put it.</summary>
    protected bool ShowHand<TItem, TZone>(WindowBehaviour dialog) where TItem : Behaviour where TZone : Behaviour
    {
        if (dialog.Object.GetInChildren<TItem>(includeInactive: true) is not { } item || dialog.Object.GetInChildren<TZone>(includeInactive: true) is not { } zone)
            return false;
        Overlay.BeginAction(dialog.Object, showLight: false, ArrowState, offsetFromCenter: 1);
        Overlay.AddHand(item.Object, zone.Object);
        return true;
    }
}
