namespace VazuZududuv;

// Not built yet.
/// <summary>Sells buildings, animals and decorations.</summary>
public class ShopDialog : WindowBehaviour
{
    public void Open() => Enqueue(WindowPriority.Low);
}
