/*
 * Fades a canvas group while a single container below it slides. The group's BlocksRaycasts
 * doubles as the open state: Open and Close switch it before their tweens start, so a repeated
 * call does nothing and a closing popup no longer blocks taps.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>A small panel that drops into its place as it fades in, and rises as it fades out. It needs at least one child.</summary>
public sealed class Popup : Behaviour, IGuiBehaviour
{
    const float Rise = 20;

    SceneObject container = null!;
    CanvasGroup canvas = null!;

    public bool IsOpen => canvas.BlocksRaycasts;

    protected override void OnCreated()
    {
        canvas = Object.GetOrAdd<CanvasGroup>();
        canvas.Alpha = 0;
        canvas.BlocksRaycasts = false;
        container = Object.ChildCount == 1 ? Object.GetChild(0) : GatherChildren();
    }

    SceneObject GatherChildren()
    {
        // Copied before the container is made, so the container isn't moved into itself and the
        // moves don't disturb the loop.
        var children = Object.Children.ToArray();
        var group = new SceneObject("container", Object);
        group.MakeGui().Stretch();
        foreach (var child in children)
            child.Parent = group;
        return group;
    }

    public void Open()
    {
        if (IsOpen)
            return;
        canvas.BlocksRaycasts = true;
        // Opening during a close starts over from invisible and raised.
        canvas.Alpha = 0;
        canvas.DOAlpha(1);
        container.Gui!.AnchoredPosition = new Vector2(0, Rise);
        container.DOMoveAnchoredY(0);
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        canvas.BlocksRaycasts = false;
        canvas.DOAlpha(0);
        container.DOMoveAnchoredY(Rise);
    }
}
