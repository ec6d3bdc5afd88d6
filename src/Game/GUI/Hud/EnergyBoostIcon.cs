namespace VazuZududuv;

// Not built yet.
/// <summary>Shows that energy is cheaper for a while.</summary>
public class EnergyBoostIcon : Behaviour
{
    public void Show(bool fast) => Object.Active = true;

    public void Hide(bool fast) => Object.Active = false;
}
