namespace Flow;

/// <summary>A panel that stands over an entity on the field.</summary>
public interface IFieldGui
{
    void Show(Entity entity);
    void Hide();
}

/// <summary>The panel over an entity.</summary>
public readonly struct BaseFieldGui(IFieldGui gui) : IViewComponent
{
    public IFieldGui Gui { get; } = gui;

    public void Show(Entity entity) => Gui.Show(entity);
    public void Hide() => Gui.Hide();
}

/// <summary>An offer's panel, beside the ordinary one.</summary>
public readonly struct OfferFieldGui(IFieldGui gui) : IViewComponent
{
    public IFieldGui Gui { get; } = gui;

    public void Show(Entity entity) => Gui.Show(entity);
    public void Hide() => Gui.Hide();
}
