using System.Numerics;

namespace VazuZududuv;

/// <summary>One marker of a trail that leads the player to an object.</summary>
public class Waypoint : Behaviour, IGuiBehaviour, IMultiViewComponent
{
    const float FadeSeconds = 1;

    /// <summary>The look of the trail's last point.</summary>
    [Field] Image _targetWaypoint = null!;
    [Field] Image _notTargetWaypoint = null!;
    [Field] SceneObject _arrow = null!;

    CanvasGroup _canvas = null!;
    CanvasTarget _target = null!;
    Entity _goal;

    protected override void OnCreated() => (_canvas, _target) = (Object.GetOrAdd<CanvasGroup>(), Object.GetOrAdd<CanvasTarget>());

    public void Initialize(Vector3 target, bool isTargetWaypoint)
    {
        Tween.StopAll(_canvas);
        _canvas.Alpha = 1;
        _target.SetTarget(new TargetVector3Position(target));
        _targetWaypoint.Object.Active = isTargetWaypoint;
        _notTargetWaypoint.Object.Active = !isTargetWaypoint;
    }

    /// <summary>The ring at the trail's end lies round the middle of the object, which may cover several cells.</summary>
    public void LeadTo(Entity goal)
    {
        _goal = goal;
        if (!_targetWaypoint.Object.Active || !goal.Match(out Position position, out Size size))
            return;
        // The picture lies a little low, as the things on a single cell do.
        var lift = size is { x: 1, y: 1 } ? default : -_targetWaypoint.Gui.AnchoredPosition;
        _target.SetTarget(new TargetVector3Position(new Vector3(Game.FieldView!.MiddleOf(position.Value, size), 0)), guiOffset: lift);
    }

    /// <summary>A bubble or the hint's own arrow points at the object already.</summary>
    protected override void OnFrameEnd() => _arrow.Active = HintGui.FindBubble(_goal) == null && !HintGui.IsOver(_goal);

    public void Hide(Action onComplete) => _canvas.FadeTo(0, FadeSeconds).WhenDone(onComplete);
}
