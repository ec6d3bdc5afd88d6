namespace VazuZududuv;

// Not built yet.
/// <summary>Says that there is too little energy.</summary>
public class BuyManaDialog : WindowBehaviour
{
    public void Open() => Enqueue(WindowPriority.OnTop);
}
