using System.Numerics;

namespace VazuZududuv;

/// <summary>Tells that something waits in a building. A tap on it counts as a tap on the building.</summary>
public abstract class InvitingBubble<T> : OwnedBubble<T>, IFieldGuiScaler where T : InvitingBubble<T>
{
    [Field] Button _button = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _button.Init(() => SelectSystem.SelectEntity(Entity), addDefaultSound: false);
    }

    public void UpdateScale(float scale) => Object.LocalScale = new Vector3(scale);

    protected override void OnHide() => Release();
}
