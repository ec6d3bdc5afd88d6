namespace VazuZududuv;

/// <summary>A window that belongs to a selected object ends with the selection, and the selection with it.</summary>
static class FieldPanel
{
    /// <param name="wasOpened">One that still waits for its turn will never have it.</param>
    public static void Hide(WindowBehaviour window, bool wasOpened)
    {
        if (wasOpened)
            window.Close();
        else
            window.Object.Destroy();
    }

    /// <summary>Behind a window that blurs the field it is dark enough already.</summary>
    public static void OnOpen(IWindowBehaviour window)
    {
        Game.FieldView!.Gui!.ShowBubbles(false);
        Game.FieldView.Gui.ShowVignette(!window.NeedBlur);
    }

    public static void OnClosing(Entity owner)
    {
        Game.FieldView!.Gui!.ShowBubbles(true);
        Game.FieldView.Gui.ShowVignette(false);
        owner.Remove<Select>();
        owner.Remove<BaseFieldGui>();
    }
}
