namespace VazuZududuv;

/// <summary>Shows a new player what to drag where, unless the tutorial has a lesson of its own for that.</summary>
sealed class TutorialHand
{
    TutorialDialog? _overlay;

    public bool IsShown => _overlay != null;

    public void Begin(SceneObject from, SceneObject to)
    {
        if (Game.Tutorial is not { } tutorial || !tutorial.IsBeginner() || tutorial.IsProductionWindowTutorial())
            return;
        _overlay = Game.Gui!.TutorialDialog;
        _overlay.BeginAction(_overlay.Object, showLight: false, TutorialArrowState.None, offsetFromCenter: 1);
        _overlay.AddHand(from, to);
    }

    public void End()
    {
        _overlay?.EndAction();
        _overlay = null;
    }
}
