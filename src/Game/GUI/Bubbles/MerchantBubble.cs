namespace VazuZududuv;

// Not built yet.
/// <summary>Tells that Tia has arrived.</summary>
public class MerchantBubble : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Hide() => Object.Active = false;
}
