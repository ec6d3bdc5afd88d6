namespace VazuZududuv;

/// <summary>Tells of a press as soon as it begins.</summary>
public sealed class PointerDownTrigger : Behaviour, IGuiBehaviour, IPointerDownHandler
{
    public event Action? Pressed;

    public void OnPointerDown(PointerEvent pointer) => Pressed?.Invoke();
}
