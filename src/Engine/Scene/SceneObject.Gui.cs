namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>The object's rectangle; null for what belongs to the world and not to the interface.</summary>
    public GuiRect? Gui { get; private set; }

    /// <summary>Gives the object a rectangle, unless it has one. It then lies on the layer of the interface.</summary>
    public GuiRect MakeGui()
    {
        if (Gui == null)
        {
            Gui = new GuiRect(this) { AnchoredPosition = _position.XY() };
            if (Layer == ObjectLayer.Default)
                Layer = ObjectLayer.Ui;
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

    // ---- layout

    /// <summary>How many running behaviours of the layout it has.</summary>
    internal int LayoutCount { get; set; }

    internal bool IsLayoutChanged { get; set; }

    /// <summary>Children came, went, changed size or were switched: whoever arranges them has to look again.</summary>
    internal void ArrangementChanged() => GuiLayout.MarkChanged(this);

    /// <summary>What the object shows needs another room than before.</summary>
    internal void WishChanged() => GuiLayout.MarkChanged(LayoutCount > 0 ? this : Parent);

    void SizeChanged()
    {
        foreach (var behaviour in _behaviours)
            if (behaviour is GuiGraphic graphic)
                graphic.MarkChanged();
        ArrangementChanged();
    }
}

/// <summary>A behaviour that only makes sense on a rectangle: adding it makes its object one.</summary>
public interface IGuiBehaviour;
