namespace VazuZududuv;

/// <summary>Shows a new player what to drag where, unless the tutorial has a lesson of its own for that.</summary>
sealed class TutorialHand
{
    /// <summary>The lessons go on for hours, and by then the player knows how to drag.</summary>
    const int LastLevel = 5;

    TutorialDialog? _overlay;

    public bool IsShown => _overlay != null;

    public void Begin(SceneObject from, SceneObject to)
    {
        if (Game.Tutorial is not { } tutorial || tutorial.IsDefaultTutorialFinished() || tutorial.IsProductionWindowTutorial()
            || Game.PlayerProfile.GetPlayerLevel() > LastLevel)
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
