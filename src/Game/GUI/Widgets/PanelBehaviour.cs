/*
 * Passes its calls on to the Panel on its object, which is fetched or added at first use.
 */
namespace VazuZududuv;

/// <summary>The contents of a <see cref="Panel"/>.</summary>
public class PanelBehaviour : Behaviour, IGuiBehaviour
{
    Panel? panel;

    public bool IsVisible => Initialize().IsVisible;

    protected Panel Initialize() => panel ??= Object.GetOrAdd<Panel>();

    public void Show() => Initialize().Show();

    public void Hide() => Initialize().Hide();
}
