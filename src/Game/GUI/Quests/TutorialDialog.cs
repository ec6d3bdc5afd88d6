namespace VazuZududuv;

// Not built yet.
/// <summary>The tutorial's overlay. Nothing opens it yet.</summary>
public class TutorialDialog : WindowBehaviour
{
    public static new bool IsOpen => Game.Gui?.WindowManager.HasWindow(typeof(TutorialDialog)) == true;
}
