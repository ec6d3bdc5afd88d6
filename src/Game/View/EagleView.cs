namespace VazuZududuv;

// Not built yet.
/// <summary>The eagle that carries an obstacle away.</summary>
public class EagleView : Behaviour, IViewComponent
{
    public bool IsFlyComplete => false;

    public void Reset() { }
}
