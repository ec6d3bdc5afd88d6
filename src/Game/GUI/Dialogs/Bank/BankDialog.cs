namespace VazuZududuv;

// Not built yet.
/// <summary>The shop for money.</summary>
public class BankDialog : WindowBehaviour
{
    public void OpenBank() => Enqueue(WindowPriority.Low);
}
