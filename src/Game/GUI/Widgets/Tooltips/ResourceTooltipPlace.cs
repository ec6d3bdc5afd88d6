namespace VazuZududuv;

/// <summary>What is tapped to see a <see cref="ResourceTooltip"/>.</summary>
public class ResourceTooltipPlace : Behaviour, IGuiBehaviour, IPointerDownHandler, IPointerUpHandler
{
    [Field] ResourceTooltip? _tooltip;

    public void OnPointerDown(PointerEvent pointer) => _tooltip?.CancelHide();

    public void OnPointerUp(PointerEvent pointer) => _tooltip?.Show();
}
