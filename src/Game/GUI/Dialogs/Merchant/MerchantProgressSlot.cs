/*
 * Places a step on a zigzag course and shows its done mark. SetState compares the new state with
 * the stored one to choose between no mark, a mark at once and a delayed animation. The two
 * virtual show methods let a subclass change how the mark appears.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>One step of the ship's course. It is ticked off when its deal is done.</summary>
public class MerchantProgressSlot : Behaviour, IGuiBehaviour
{
    const float MarkDelay = 0.2f;
    const float MarkSeconds = 0.6f;

    [Field] protected SceneObject _doneTransform = null!;
    [Field] protected SceneObject _positionTransform = null!;
    [Field] protected float _yOffset = 15;
    /// <summary>
    /// With these defaults, SetIndex gives the heights 30, 0, -30, 0 and then 30 again for the
    /// indices 0 to 4.
    /// </summary>
    [Field] protected float _topPosition = 30;
    [Field] protected float _centerPosition;
    [Field] protected float _bottomPosition = -30;

    public DealSlotState State { get; private set; } = DealSlotState.Open;

    /// <summary>Where the course passes it, in the space of its row.</summary>
    public Vector3 Mooring => Object.LocalPosition + _positionTransform.LocalPosition;

    /// <summary>The course zigzags.</summary>
    public void SetIndex(int index) =>
        _positionTransform.Gui!.AnchoredPosition = new Vector2(0, (index % 4) switch { 0 => _topPosition, 2 => _bottomPosition, _ => _centerPosition });

    public virtual void SetState(DealSlotState state)
    {
        // Hidden in every case, so a state other than Done leaves no mark, and the animation
        // starts without one.
        _doneTransform.Active = false;
        if (state == DealSlotState.Done && State == DealSlotState.Done)
            InstantShowDone();
        else if (state == DealSlotState.Done)
            Delay.After(MarkDelay, () => ShowAnim(_doneTransform), this);
        // Assigned last, because the tests above need the previous state: Open to Done is
        // animated, Done to Done appears at once.
        State = state;
    }

    protected virtual void ShowAnim(SceneObject actionTransform)
    {
        FadeIn(actionTransform);
        actionTransform.Gui!.AnchoredPosition = new Vector2(0, _yOffset);
        actionTransform.MoveAnchoredTo(Vector2.Zero, MarkSeconds).Ease(Engine.Ease.Elastic(3, 0.8f));
    }

    protected static void FadeIn(SceneObject mark)
    {
        mark.Active = true;
        mark.Get<CanvasGroup>()?.FadeInAnew(MarkSeconds);
    }

    protected virtual void InstantShowDone() => _doneTransform.Active = true;
}
