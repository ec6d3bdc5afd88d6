namespace VazuZududuv;

// Not built yet.
/// <summary>Tia's deals.</summary>
public class MerchantTiaDialog : WindowBehaviour
{
    public void Show(Entity merchant) => Enqueue(WindowPriority.Low);
}
