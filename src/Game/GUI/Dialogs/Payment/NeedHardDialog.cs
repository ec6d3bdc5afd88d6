namespace VazuZududuv;

// Not built yet.
/// <summary>Says that there is too little hard currency.</summary>
public class NeedHardDialog : WindowBehaviour
{
    public void Open() => Enqueue(WindowPriority.OnTop);
}
