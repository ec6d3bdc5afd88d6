using System.Numerics;

namespace VazuZududuv;

/// <summary>A dish that can be offered. It lies on the cloth for as long as some of it is not on the altar.</summary>
public sealed class AltarItem : WorkbenchItem
{
    const float FlightTime = 0.25f;

    int _count = -1;

    public AltarDialog Dialog { get; private set; } = null!;

    /// <summary>The altar.</summary>
    public Entity Entity { get; private set; }

    public ResourceMeta RequiredResource { get; private set; } = null!;
    public ResourceMeta Revenue { get; private set; } = null!;

    public void Initialize(Entity altar, AltarDialog dialog, ResourceMeta requiredResource, ResourceMeta revenue)
    {
        (Entity, Dialog, RequiredResource, Revenue) = (altar, dialog, requiredResource, revenue);
        _image.Init(requiredResource.Guid);
    }

    /// <returns>Whether there is any left.</returns>
    public bool UpdateCount()
    {
        var count = AltarMeal.GetAvailable(Entity, RequiredResource.Guid);
        if (count != _count)
            ShowCount(_count = count, "x");
        return Object.Active = count > 0;
    }

    protected override void OnPressed() => Dialog.ShowProfit(RequiredResource, Revenue);

    public void OnDropped() => Dialog.Offer(this);

    /// <summary>It shrinks on its way, and is back on the cloth when it has arrived.</summary>
    public void FlyTo(SceneObject target, Action onArrived)
    {
        Tween.CompleteAll(Object);
        var home = Object.LocalPosition;
        Object.ScaleTo(0.3f, FlightTime).Ease(EaseKind.ExpoOut);
        Object.MoveTo(target.Position, FlightTime).Ease(EaseKind.ExpoOut).WhenDone(() =>
        {
            (Object.LocalPosition, Object.LocalScale) = (home, Vector3.One);
            onArrived();
        });
    }
}
