namespace Engine;

/// <summary>Fades everything on and below its object together, and lets taps in or through.</summary>
public sealed class CanvasGroup : Behaviour, IGuiScope
{
    [Field] public float Alpha { get; set; } = 1;

    /// <summary>Off: taps pass through to whatever lies behind. Alpha alone never lets them pass.</summary>
    [Field] public bool BlocksRaycasts { get; set; } = true;

    /// <summary>Off: buttons below it look and feel switched off.</summary>
    [Field]
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (IsRunning)
                Control.RefreshBelow(Object);
        }
    } = true;

    [Field] public bool IgnoreParentGroups { get; set; }

    /// <summary>The alpha that arrives here from all groups above and this one.</summary>
    public float WholeAlpha => Enabled ? Alpha * (Above?.WholeAlpha ?? 1) : Above?.WholeAlpha ?? 1;

    public bool LetsRaycastsIn => (BlocksRaycasts || !Enabled) && (Above?.LetsRaycastsIn ?? true);

    public bool IsWhollyInteractable => (Interactable || !Enabled) && (Above?.IsWhollyInteractable ?? true);

    CanvasGroup? Above => IgnoreParentGroups && Enabled ? null : Object.Parent?.Scope.Group;
}
