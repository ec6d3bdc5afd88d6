using System.Numerics;

namespace VazuZududuv;

/// <summary>One thing in a hamper, with a line between it and the next.</summary>
public class BankDialogRewardSlot : Behaviour, IGuiBehaviour
{
    [Field] ResourceCountGui _resourceCountGui = null!;
    [Field] SceneObject _divider = null!;

    public void Initialize(ResourceMeta resource, bool needX) => _resourceCountGui.Initialize(resource, needX);

    public void ShowDivider(bool value) => _divider.Active = value;

    public Vector3 GetImagePosition() => _resourceCountGui.GetImagePosition();

    public ResourceMeta GetResource() => _resourceCountGui.GetResource()!;
}
