using System.Numerics;

namespace VazuZududuv;

/// <summary>A few words over a control, on a sheet of the size that the caller chooses.</summary>
public class TooltipText : AnchoredTooltip
{
    [Field] Label _headerText = null!;

    /// <summary>Below the tooltip's own group, which fades by itself.</summary>
    [Field] CanvasGroup _canvasGroup = null!;
    [Field] float _fadeDuration = 0.5f;

    public void Show(string header, SceneObject parent, Vector2 rectSize) => Show(header, parent, _offset, rectSize, null, DefaultScale);

    public void ShowTimed(string header, SceneObject parent, float duration, Vector3 offset, Vector2 rectSize)
    {
        Show(header, parent, offset, rectSize, null, DefaultScale);
        HideAfter(duration);
    }

    public void Show(string header, SceneObject parent, Vector3 offset, Vector2 rectSize, Action? onClose, float scale)
    {
        _headerText.Text = header;
        Object.Gui!.SetSize(rectSize);
        _canvasGroup.FadeInAnew(_fadeDuration);
        Show(parent, offset, onClose, scale);
    }
}

/// <summary>What there is to say about a building or a decoration, over its picture.</summary>
public class TooltipBuilding : TooltipText;
