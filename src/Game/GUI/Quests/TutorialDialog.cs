using System.Numerics;

namespace VazuZududuv;

public enum TutorialArrowState { Top, Left, Down, Right, None }

/// <summary>
/// The overlay of the lessons: four dark panels round a hole, an arrow beside it, and a hand that shows a drag. The panels
/// take every touch, the hole none.
/// </summary>
public class TutorialDialog : Behaviour, IGuiBehaviour, IWindowBehaviour
{
    /// <summary>An element of the interface is small, and gets more light round it than an object of the field.</summary>
    const float GuiEnlargement = 1.5f;
    const float HalfSideShare = 0.6f;
    const float SweepSeconds = 2;

    /// <summary>The part of a sweep in which the hand fades in, and again out.</summary>
    const float HandFade = 0.1f;
    const float BobHeight = 20;
    const float BobSeconds = 0.8f;

    [Field] SceneObject _left = null!;
    [Field] SceneObject _right = null!;
    [Field] SceneObject _top = null!;
    [Field] SceneObject _bottom = null!;
    [Field] SceneObject _center = null!;
    [Field] SceneObject _arrowTop = null!;
    [Field] SceneObject _arrowLeft = null!;
    [Field] SceneObject _arrowDown = null!;
    [Field] SceneObject _arrowRight = null!;
    [Field] SceneObject _hand = null!;

    Image _handImage = null!;
    CanvasGroup _canvasGroup = null!;
    WindowBehaviour.Manager? _manager;
    SceneObject? _componentGui, _handFrom, _handTo;
    Vector2 _componentPos, _componentSize;
    float _offsetFromCenter, _handTime;

    public WindowPriority Priority => WindowPriority.Tutorial;
    public bool IsOpen { get; private set; }
    public bool CloseOnEscape => false;
    public bool NeedBlur => false;

    /// <summary>What is pointed at lies in its middle, also when the panels are not shown.</summary>
    public SceneObject Hole => _center;

    /// <summary>What the hand carries and where to; null without a hand.</summary>
    public (SceneObject From, SceneObject To)? Sweep => _handFrom.Exists() && _handTo.Exists() ? (_handFrom, _handTo) : null;

    public void Initialize()
    {
        (_handImage, _canvasGroup) = (_hand.Get<Image>()!, Object.Get<CanvasGroup>()!);
        EndAction();
    }

    // ---- opening

    public void BeginAction(SceneObject gui, bool showLight, TutorialArrowState arrowState, float offsetFromCenter)
    {
        _componentGui = gui;
        Begin(showLight, arrowState, offsetFromCenter);
    }

    /// <param name="radius">The target's side in the world; 0 for that of the footprint.</param>
    public void BeginAction(Position fieldPos, Size fieldSize, bool showLight, TutorialArrowState arrowState, float radius, float offsetFromCenter)
    {
        var min = new Vector2(Corner(0, fieldSize.y).X, Corner(0, 0).Y);
        var max = new Vector2(Corner(fieldSize.x, 0).X, Corner(fieldSize.x, fieldSize.y).Y);
        BeginAction((min + max) / 2, radius == 0 ? max - min : new Vector2(radius), showLight, arrowState, offsetFromCenter);

        Vector2 Corner(int x, int y) => Game.FieldView!.FieldToWorldPosition(fieldPos.Value, x, y);
    }

    public void BeginAction(Vector2 pos, Vector2 size, bool showLight, TutorialArrowState arrowState, float offsetFromCenter)
    {
        (_componentPos, _componentSize) = (pos, size);
        Begin(showLight, arrowState, offsetFromCenter);
    }

    void Begin(bool showLight, TutorialArrowState arrowState, float offsetFromCenter)
    {
        _offsetFromCenter = offsetFromCenter;
        SetActiveBlackout(showLight);
        SetActiveArrow(arrowState);
        Game.Gui!.WindowManager.OpenQueued(this, Priority);
    }

    public void OpenFromQueue(WindowBehaviour.Manager? manager, WindowPriority priority)
    {
        _manager = manager;
        manager?.OnOpenWindow(this);
        IsOpen = Object.Active = true;
        UpdateRect();
    }

    public void SetActiveBlackout(bool isActive) => _left.Active = _right.Active = _top.Active = _bottom.Active = _center.Active = isActive;

    public void SetActiveArrow(TutorialArrowState state)
    {
        _arrowTop.Active = state == TutorialArrowState.Top;
        _arrowLeft.Active = state == TutorialArrowState.Left;
        _arrowDown.Active = state == TutorialArrowState.Down;
        _arrowRight.Active = state == TutorialArrowState.Right;
    }

    public void AddHand(SceneObject from, SceneObject to)
    {
        (_hand.Active, _handFrom, _handTo, _handTime) = (true, from, to, 0);
        UpdateHand(0);
    }

    public void RemoveHand() => (_hand.Active, _handFrom, _handTo, _handTime) = (false, null, null, 0);

    // ---- following the target

    /// <summary>At the end of the frame the camera and the target have moved already.</summary>
    protected override void OnFrameEnd()
    {
        UpdateRect();
        UpdateHand(Time.Delta);
        _canvasGroup.Alpha = Math.Min(_canvasGroup.Alpha + Time.Delta / Animation.DefaultDuration, 1);
    }

    void UpdateRect()
    {
        if (_componentGui.Exists())
        {
            var rect = RectOf(_componentGui);
            UpdateRect(rect.Center, rect.Size * GuiEnlargement);
            return;
        }
        var (min, max) = (FromWorld(_componentPos - _componentSize / 2), FromWorld(_componentPos + _componentSize / 2));
        UpdateRect((min + max) / 2, Vector2.Abs(max - min));

        Vector2 FromWorld(Vector2 point) => Object.WorldToLocal(GUI.WorldToGuiPoint(new Vector3(point, 0)).XY());
    }

    void UpdateRect(Vector2 center, Vector2 size)
    {
        var (half, screen) = (Math.Max(size.X, size.Y) * HalfSideShare, Object.Gui!.Size);
        var (min, max) = (center - new Vector2(half) + screen / 2, center + new Vector2(half) - screen / 2);
        (_center.Gui!.OffsetMin, _center.Gui.OffsetMax) = (min, max);
        _left.Gui!.SetWidth(Math.Max(min.X, 0));
        _right.Gui!.SetWidth(Math.Max(-max.X, 0));
        (_top.Gui!.OffsetMin, _top.Gui.OffsetMax) = (new Vector2(min.X, Math.Min(max.Y, 0)), max with { Y = 0 });
        (_bottom.Gui!.OffsetMin, _bottom.Gui.OffsetMax) = (min with { Y = 0 }, new Vector2(max.X, Math.Max(min.Y, 0)));

        var distance = half * _offsetFromCenter + BobHeight * MathF.Cos(Time.Now / BobSeconds * MathF.Tau) / 2;
        _arrowTop.Gui!.AnchoredPosition = center + new Vector2(0, distance);
        _arrowLeft.Gui!.AnchoredPosition = center - new Vector2(distance, 0);
        _arrowDown.Gui!.AnchoredPosition = center - new Vector2(0, distance);
        _arrowRight.Gui!.AnchoredPosition = center + new Vector2(distance, 0);
    }

    void UpdateHand(float seconds)
    {
        if (Sweep is not var (from, to))
            return;
        _handTime = (_handTime + seconds / SweepSeconds) % 1;
        Utils.SetAlpha(_handImage, Math.Min(Math.Min(_handTime, 1 - _handTime) / HandFade, 1));
        _hand.Gui!.AnchoredPosition = Vector2.Lerp(RectOf(from).Center, RectOf(to).Center, (1 - MathF.Cos(MathF.PI * _handTime)) / 2);
    }

    Rect RectOf(SceneObject element) => element.Gui!.WorldRect.Transform(Object.WorldToLocalMatrix);

    // ---- closing

    public void EndAction()
    {
        RemoveHand();
        Close();
    }

    /// <summary>One that still waits for its turn must not open after its step is over.</summary>
    public void Close()
    {
        Game.Gui!.WindowManager.Dequeue(this);
        (_componentGui, Object.Active, IsOpen, _canvasGroup.Alpha) = (null, false, false, 0);
        _manager?.OnCloseWindow(this);
        _manager = null;
    }
}
