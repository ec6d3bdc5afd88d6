namespace Engine;

/// <summary>Calls its listeners when it is clicked: first the one that its template names, then the others in their order.</summary>
public class Button : Control, IPointerClickHandler
{
    [Field] TemplateCall? _click;

    /// <summary>Added twice, a listener is called twice.</summary>
    public event Action? Clicked;

    /// <summary>Removes every listener that code added. The template's own stays.</summary>
    public void RemoveListeners() => Clicked = null;

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (IsInteractable)
            Click();
    }

    /// <summary>Does what a click does, for keys and hints that stand for the button.</summary>
    public void Click()
    {
        Listeners.Call(_click == null ? null : _click.Invoke);
        Listeners.Call(Clicked);
    }
}
