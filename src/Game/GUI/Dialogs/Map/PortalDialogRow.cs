namespace VazuZududuv;

/// <summary>One line of an island's account: a word, dots, done of all, and a tick or the way to what is left.</summary>
public sealed class PortalDialogRow : Behaviour, IGuiBehaviour
{
    const float DotWidth = 10;

    [Field] Label valueText = null!;
    [Field] Label spaceText = null!;
    [Field] SceneObject complatedTransform = null!;
    [Field] Button hintButton = null!;

    float lastWidth = -1;
    Action? hintAction;

    protected override void OnCreated() => hintButton.Init(() => hintAction?.Invoke(), addDefaultSound: true);

    /// <param name="hintAction">Without one the row has no button.</param>
    public void Init(int value, int max, Action? hintAction)
    {
        this.hintAction = hintAction;
        // An island that has nothing of the kind says so: "0/0" reads like a fault.
        valueText.Text = max > 0 ? $"{value}/{max}" : Strings.Get("gui/portal_window_none");
        complatedTransform.Active = value >= max;
        hintButton.Object.Active = value < max && hintAction != null;
    }

    protected override void OnFrame()
    {
        var width = spaceText.Gui.Size.X;
        if (width != lastWidth)
            (lastWidth, spaceText.Text) = (width, new string('.', Math.Max((int)MathF.Round(width / DotWidth), 0)));
    }
}
