using System.Numerics;

namespace VazuZududuv;

/// <summary>The contents of a <see cref="Tooltip"/>. Take one from the pool, fill it and show it.</summary>
public class TooltipBehaviour : Behaviour, IGuiBehaviour
{
    Tooltip? tooltip;

    public bool HideWhenMove { get => Initialize().HideWhenMove; set => Initialize().HideWhenMove = value; }

    protected Tooltip Initialize() => tooltip ??= Object.GetOrAdd<Tooltip>();

    protected void Show(SceneObject component, Vector2 offset) => Initialize().Show(component, offset);

    public void Hide() => Initialize().Hide();

    /// <summary>It stands to the left of its element, because there is no room on the right.</summary>
    public virtual void Mirror() { }

    /// <summary>Once for each showing, whoever ends it.</summary>
    protected virtual void OnHide() { }

    internal void NotifyHidden() => OnHide();
}
