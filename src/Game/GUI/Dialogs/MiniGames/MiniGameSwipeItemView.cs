/*
 * Marks a tile as passed: Init hides the effect, and Activate lets it spring up from 0.4 of its
 * size, beyond full size and back, while a ripple spreads and fades.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>A tile of the swipe puzzle that has to be passed.</summary>
public class MiniGameSwipeItemView : Behaviour, IGuiBehaviour
{
    [Field] SceneObject activeAffect = null!;
    [Field] Image _ripple = null!;

    public void Init() => activeAffect.Active = false;

    public void Activate()
    {
        activeAffect.Active = true;
        activeAffect.LocalScale = new Vector3(0.4f, 0.4f, 1);
        activeAffect.ScaleTo(1).Ease(new Engine.Ease(EaseKind.BackOut, Amplitude: 3));
        _ripple.Object.ScaleTo(2, 0.6f);
        _ripple.FadeTo(0, 0.6f);
    }
}
