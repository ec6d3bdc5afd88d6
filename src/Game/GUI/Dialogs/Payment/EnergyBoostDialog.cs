namespace VazuZududuv;

// Not built yet.
/// <summary>Tells how much cheaper energy is, and for how long.</summary>
public class EnergyBoostDialog : WindowBehaviour
{
    public void Open() => Enqueue(WindowPriority.Low);
}
