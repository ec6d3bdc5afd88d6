namespace VazuZududuv;

/// <summary>Names an object as its makers do.</summary>
public class DebugBubble : BaseBubble
{
    [Field] Label _id = null!;

    public void Show(Entity entity)
    {
        BaseShow(entity);
        _id.Text = entity.GetId() ?? "";
    }
}
