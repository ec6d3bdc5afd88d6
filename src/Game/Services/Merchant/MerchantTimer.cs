namespace VazuZududuv;

// Not built yet.
/// <summary>Counts down to the next visit of the ship merchant.</summary>
public class MerchantTimer : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Hide() => Object.Active = false;
}
