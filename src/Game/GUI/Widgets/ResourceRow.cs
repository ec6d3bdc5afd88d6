using System.Numerics;

namespace VazuZududuv;

/// <summary>Amounts side by side, a slot each. More than there is room for shrink together; without any the row is gone.</summary>
public sealed class ResourceRow : Behaviour, IGuiBehaviour
{
    [Field] ResourceGui _slotTemplate = null!;
    [Field] SceneObject _slots = null!;

    float _neededWidth;

    /// <summary>The slots in their order, for rewards to pop and to fly from.</summary>
    public List<ResourceGui> Slots { get; private set; } = [];

    public void Show(ItemsSet reward) => Fill(reward.Values, static (slot, item) => slot.Init(item.Guid, item.Count, ResourceGui.Style.None));

    public void ShowHeld(IEnumerable<KeyValuePair<Guid, int>> needed) => Fill(needed, static (slot, item) => slot.InitHeld(item.Key, item.Value));

    public void Add(Guid resource, int count)
    {
        Slots.Add(SceneObject.Copy(_slotTemplate, _slots));
        Slots[^1].Init(resource, count, ResourceGui.Style.None);
        Measure();
    }

    void Fill<T>(IEnumerable<T> items, Action<ResourceGui, T> show)
    {
        Slots = _slots.Fill(_slotTemplate, items, show);
        Measure();
    }

    void Measure()
    {
        Object.Active = Slots.Count > 0;
        _neededWidth = GuiLayout.Preferred(_slots, Axis.Horizontal);
    }

    /// <summary>The row's own width is known only once the layout above has given it.</summary>
    protected override void OnFrameEnd()
    {
        var scale = _neededWidth > 0 ? Math.Min(Object.Gui!.Size.X / _neededWidth, 1) : 1;
        _slots.LocalScale = new Vector3(scale, scale, 1);
    }
}
