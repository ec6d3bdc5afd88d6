using System.Numerics;

namespace VazuZududuv;

/// <summary>Describes a thing, beside or over its picture: <c>Pool.GetInstance(Game.Gui.TooltipPrototype, Object).Show(...)</c>.</summary>
public class DescriptionTooltip : TooltipBehaviour
{
    [Field] Button _findButton = null!;
    [Field] Label _descriptionText = null!;

    /// <summary>Below the tooltip's own group, which fades by itself.</summary>
    [Field] CanvasGroup _canvasGroup = null!;
    [Field] SceneObject _leftArrow = null!;
    [Field] SceneObject _bottomArrow = null!;
    [Field] float _fadeDuration = 0.3f;

    Entity _entity;
    Action? _findAction;

    protected override void OnCreated() => _findButton.Init(OnFindClick, addDefaultSound: true);

    /// <param name="offset">From the middle of <paramref name="parent"/> to the tooltip's own.</param>
    /// <param name="isSide">It points to the side, not down.</param>
    public void Show(Entity entity, SceneObject parent, Vector3 offset, bool isSide, bool showMagnifier)
    {
        (_entity, _findAction) = (entity, null);
        Show(Strings.Description(entity), parent, offset, isSide, showMagnifier);
    }

    /// <param name="findAction">With it there is a magnifier.</param>
    public void ShowText(string text, SceneObject parent, Vector3 offset, bool isSide, Action? findAction = null)
    {
        (_entity, _findAction) = (Entity.Null, findAction);
        Show(text, parent, offset, isSide, findAction != null);
    }

    void Show(string text, SceneObject parent, Vector3 offset, bool isSide, bool showMagnifier)
    {
        _canvasGroup.FadeInAnew(_fadeDuration);
        _leftArrow.Active = isSide;
        _bottomArrow.Active = !isSide;
        _findButton.Object.Active = showMagnifier;
        _descriptionText.Text = text;
        Object.LocalScale = _descriptionText.Object.LocalScale = Vector3.One;
        Show(parent, offset.XY());
    }

    /// <summary>The text is turned twice, so that it still reads from left to right.</summary>
    public override void Mirror() => Object.LocalScale = _descriptionText.Object.LocalScale = new Vector3(-1, 1, 1);

    public void OnFindClick()
    {
        if (_findAction != null)
            _findAction();
        else if (_entity.Has<Resource>() && _entity.Match(out Settings resource))
            HintsHelper.FindResource(resource.Value);
        Hide();
    }
}
