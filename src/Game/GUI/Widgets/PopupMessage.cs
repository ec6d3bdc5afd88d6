using System.Numerics;

namespace VazuZududuv;

/// <summary>A line that appears, can be read, and goes by itself.</summary>
public sealed class PopupMessage : Behaviour, IGuiBehaviour
{
    const float FadeInTime = 0.5f;
    const float FadeOutTime = 1;

    /// <summary>In the world's units.</summary>
    const float RiseHeight = 0.8f;
    const float RiseTime = 1.8f;

    [Field] Label text = null!;

    /// <summary>From its appearing until it begins to go.</summary>
    [Field] float _readingTime = 3;

    public void Show(string message)
    {
        text.Text = message;
        Object.Active = true;
        var group = Object.GetOrAdd<CanvasGroup>();
        Tween.StopAll(group);
        group.FadeTo(1, FadeInTime).Ease(EaseKind.SineOut).Unscaled();
        FadeOut(group, _readingTime);
    }

    public void Hide(string message)
    {
        if (!Object.Active || text.Text != message)
            return;
        var group = Object.GetOrAdd<CanvasGroup>();
        Tween.StopAll(group);
        FadeOut(group, delay: 0);
    }

    void FadeOut(CanvasGroup group, float delay) =>
        group.FadeTo(0, FadeOutTime).Ease(EaseKind.ExpoOut).Delay(delay).Unscaled().WhenDone(() => Object.Active = false);

    /// <summary>Lets it rise from a place in its parent, moved aside as far as the window's edges, and a title at the upper one, ask for.</summary>
    public void Rise(string message, Vector2 from)
    {
        Show(message);
        var (parent, rect) = (Object.Parent!.Gui!, Object.Gui!);
        var rise = new Vector2(0, RiseHeight * parent.Size.Y / parent.WorldRect.Height);
        var reach = Vector2.Max(parent.Size / 2 - new Vector2(text.NaturalSize.X / 2 + rect.Size.Y, rect.Size.Y), rise);
        rect.AnchoredPosition = Vector2.Clamp(from, -reach, reach - rise - new Vector2(0, rect.Size.Y));
        Tween.StopAll(Object);
        Object.MoveAnchoredTo(rect.AnchoredPosition + rise, RiseTime).Ease(EaseKind.SineInOut).Unscaled();
    }
}
