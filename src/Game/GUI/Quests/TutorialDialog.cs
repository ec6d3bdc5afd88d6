namespace VazuZududuv;

public enum TutorialArrowState { Top, Left, Down, Right, None }

// Not built yet.
/// <summary>The tutorial's overlay. Nothing opens it yet.</summary>
public class TutorialDialog : WindowBehaviour
{
    public static new bool IsOpen => Game.Gui?.WindowManager.HasWindow(typeof(TutorialDialog)) == true;

    public void BeginAction(SceneObject gui, bool showLight, TutorialArrowState arrowState, float offsetFromCenter) { }

    public void AddHand(SceneObject from, SceneObject to) { }

    public void EndAction() { }
}
