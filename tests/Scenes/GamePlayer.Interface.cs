using System.Numerics;

namespace TestScenes;

// What the player does with buttons and windows. He can touch only what he sees: anything else fails aloud.
public sealed partial class GamePlayer
{
    /// <summary>Seconds that an element gets to come to rest and to come out from under what is fading away.</summary>
    const double Patience = 5;

    public void Tap(Vector2 pixel) => Hand.Click(pixel);

    /// <summary>Taps the middle of an interface element, once it stands still. A list is scrolled to it.</summary>
    public void Tap(Behaviour element) => Hand.Click(Reach(element));

    /// <summary>Keeps an element pressed. False when that hasn't helped within a minute.</summary>
    public bool HoldUntil(Behaviour element, Func<bool> isDone)
    {
        Hand.MoveTo(Reach(element));
        Hand.Press();
        for (var held = 0.0; held < 60 && !isDone(); held += FrameTime)
            Frame();
        Hand.Release();
        return isDone();
    }

    /// <summary>Taps the button with this name in a window or bubble.</summary>
    public void Answer(Behaviour? window, string button)
    {
        ArgumentNullException.ThrowIfNull(window);
        Tap(window.Object.GetAllInChildren<Button>().Find(found => found.Object.Name == button)
            ?? throw Stuck($"There is no button \"{button}\": {TextsOf(window)}"));
    }

    /// <summary>Taps the button that shows the text of this key; of several the last, which is the one in front.</summary>
    public void Press(string key)
    {
        var text = Strings.Get(key);
        Button? Search() => Stage.Root.GetAllInChildren<Button>().FindLast(button => button.Object.GetAllInChildren<Label>().Exists(label => label.Text == text));
        if (!Happens(() => Search() != null, Patience))
            throw Stuck($"No button says \"{text}\".");
        Tap(Search()!);
    }

    public void Escape() => Hand.Strike(Key.Escape);

    /// <summary>Carries one element onto another.</summary>
    public void Drag(Behaviour element, Behaviour target) => Carry(Reach(element), EventSystem.PlaceOf(target.Object));

    public static string TextsOf(Behaviour element) => string.Join(" | ", element.Object.GetAllInChildren<Label>().Select(label => label.Text));

    /// <summary>The hand rests before it lets go, so that nothing glides on.</summary>
    void Carry(Vector2 from, params ReadOnlySpan<Vector2> way)
    {
        Hand.MoveTo(from);
        Hand.Press();
        foreach (var pixel in way)
            Hand.MoveTo(pixel, frames: Dozes ? 3 : 10);
        Wait(0.5);
        Hand.Release();
    }

    Vector2 Reach(Behaviour element)
    {
        var target = element.Object;
        var pixel = new Vector2(float.NaN);
        string? obstacle = null;
        if (Happens(() => (obstacle = FindObstacle()) == null, Patience))
            return pixel;
        throw Stuck($"\"{target.Name}\" ({element.GetType().Name}) can't be tapped: {obstacle}.");

        string? FindObstacle()
        {
            if (!target.Exists() || !target.IsActive)
                return "it isn't shown";
            if (element is CrystalButton { IsTooNew: true })
                return "its price has only just come up";
            if (ScrollTowards(target))
                return "its list doesn't scroll to it";
            var last = pixel;
            pixel = EventSystem.PlaceOf(target);
            if (!(Vector2.Distance(pixel, last) < 0.05f))
                return "it doesn't stand still";
            if (!IsOnScreen(pixel))
                return "it lies outside the window";
            if (element is CrystalButton && Time.Now - EventSystem.LastPressTime < QuickHand.ReadingTime && Vector2.Distance(pixel, Hand.Position) < QuickHand.HairsBreadth)
                return "he has only just clicked there";
            var hit = EventSystem.HitAt(pixel);
            var handler = EventSystem.FindHandler(target, PointerEventKind.Click);
            if (hit != null && (hit.IsBelow(target) || target.IsBelow(hit) || handler?.Get<Control>() != null && handler == EventSystem.FindHandler(hit, PointerEventKind.Click)))
                return null;
            return hit == null || hit == EventSystem.Rest?.Object ? "touches go through it" : $"{PathOf(hit)} covers it";
        }
    }

    /// <summary>Pulls the list that hides an element by up to a third of its size. False when none does.</summary>
    bool ScrollTowards(SceneObject target)
    {
        if (target.Parent?.GetInParents<ScrollView>() is not { Content: { } content } list || !target.IsBelow(content) || target.Gui == null)
            return false;
        var view = list.Object.Gui!.WorldRect;
        if (view.Contains(target.Gui.WorldRect.Center))
            return false;
        var pull = Vector2.Clamp(view.Center - target.Gui.WorldRect.Center, -view.Size / 3, view.Size / 3);
        Carry(Camera.Main!.WorldToScreen(view.Center), Camera.Main.WorldToScreen(view.Center + pull));
        return true;
    }

    internal static bool IsOnScreen(Vector2 pixel) => new Rect(0, 0, Screen.Width, Screen.Height).Contains(pixel);

    internal static string PathOf(SceneObject item) => item.Parent is { Parent: not null } parent ? $"{PathOf(parent)}/{item.Name}" : item.Name;
}
