namespace VazuZududuv;

// Not built yet.
/// <summary>The ship merchant's deals.</summary>
public class MerchantDialog : WindowBehaviour
{
    public void Show(Entity merchant) => Enqueue(WindowPriority.Low);
}
