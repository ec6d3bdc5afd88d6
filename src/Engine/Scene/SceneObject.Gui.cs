namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>The object's rectangle; null for what belongs to the world and not to the interface.</summary>
    public GuiRect? Gui { get; private set; }

    /// <summary>Gives the object a rectangle, unless it has one.</summary>
    public GuiRect MakeGui()
    {
        if (Gui == null)
        {
            Gui = new GuiRect(this) { AnchoredPosition = _position.XY() };
            MarkMoved();
        }
        return Gui;
    }

    /// <summary>The canvas, group and mask that the object draws under.</summary>
    internal GuiScope Scope => _scope ??= GuiScope.Of(this);

    // Never set on an object whose parent has none: forgetting may stop where there is nothing to forget.
    GuiScope? _scope;

    internal void ForgetScope()
    {
        if (_scope == null)
            return;
        _scope = null;
        foreach (var child in _children)
            child.ForgetScope();
    }

    internal ILayout? Layout { get; set; }

    /// <summary>Children came, went, changed size or were switched: whoever arranges them has to look again.</summary>
    internal void ArrangementChanged() => Layout?.MarkDirty();
}

/// <summary>Arranges the children of its object before the next picture.</summary>
interface ILayout
{
    void MarkDirty();
}

/// <summary>A behaviour that only makes sense on a rectangle: adding it makes its object one.</summary>
public interface IGuiBehaviour;
