/*
 * Passes opening, closing and the open state on to the Popup of its own object.
 */
namespace VazuZududuv;

/// <summary>The contents of a <see cref="Popup"/>.</summary>
public class PopupBehaviour : Behaviour, IGuiBehaviour
{
    Popup? popup;

    public virtual bool IsOpen => Initialize().IsOpen;

    /// <summary>
    /// Looked up on first use and kept, so even reading IsOpen may add the Popup.
    /// </summary>
    protected Popup Initialize() => popup ??= Object.GetOrAdd<Popup>();

    protected void Open() => Initialize().Open();

    public void Hide() => Initialize().Close();
}
