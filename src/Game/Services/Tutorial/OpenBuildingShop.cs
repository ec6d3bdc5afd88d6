namespace VazuZududuv.Tutorial;

/// <summary>Turns the open shop to one of its cards.</summary>
public class OpenBuildingShop : Tutorial
{
    [Field] Flow.Settings _obj;

    protected override (float Seconds, int Presses) Patience => (2, 0);

    protected override void OnBegin() => OnUpdate();

    protected override void OnUpdate()
    {
        if (!Windows.TryGet(out ShopDialog? shop))
            return;
        shop.ShowItem(_obj, fast: true);
        Complete();
    }
}
