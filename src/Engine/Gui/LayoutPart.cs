namespace Engine;

/// <summary>A behaviour that takes part in the layout: its coming and going makes the surroundings look again.</summary>
public abstract class LayoutPart : Behaviour, IGuiBehaviour
{
    protected override void OnEnabled()
    {
        Object.LayoutCount++;
        MarkChanged();
    }

    protected override void OnDisabled()
    {
        MarkChanged();
        Object.LayoutCount--;
    }

    protected void MarkChanged() => GuiLayout.MarkChanged(Object);
}
