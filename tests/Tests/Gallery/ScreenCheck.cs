using System.Numerics;
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>Looks at a piece of the interface as it stands, and names what a person would frown at.</summary>
static partial class ScreenCheck
{
    /// <summary>Units of the canvas by which things may reach into each other or over an edge: pictures have soft rims.</summary>
    const float Slack = 3;

    /// <summary>The part of the font size, above and below a line, that letters leave empty.</summary>
    const float Leading = 0.2f;

    /// <summary>Where a part is clicked, in shares of its size: an edge over which it hangs leaves one of them outside.</summary>
    static readonly Vector2[] _touched = [new(0.5f, 0.1f), new(0.5f, 0.9f), new(0.1f, 0.5f), new(0.9f, 0.5f), new(0.5f)];

    /// <summary>A label or a control, and the pixels in which it is seen.</summary>
    readonly record struct Part(Behaviour Owner, Rect Place);

    /// <param name="isApart">Tells what stands below the subject but is a screen of its own.</param>
    public static List<string> Run(SceneObject subject, Func<Behaviour, bool>? isApart = null)
    {
        var findings = new List<string>();
        var parts = new List<Part>();
        var isSeen = false;
        Visit(subject);
        if (!isSeen)
            findings.Add("Nothing of it can be seen.");
        for (var i = 0; i < parts.Count; i++)
            foreach (var later in parts.Skip(i + 1))
                if (Collide(parts[i], later))
                    findings.Add($"{Describe(parts[i].Owner)} overlaps {Describe(later.Owner)}.");
        return findings;

        void Visit(SceneObject item)
        {
            if (!item.IsActive || item != subject && isApart != null && item.Behaviours.ToArray().Any(isApart))
                return;
            findings.AddRange(SpillOf(item).Select(static control => $"{Describe(control)} sticks out of its row."));
            foreach (var behaviour in item.Behaviours)
            {
                if (!IsShown(behaviour))
                    continue;
                var place = SeenPart(behaviour);
                isSeen = true;
                findings.AddRange(FaultsOf(behaviour, place).Select(fault => $"{Describe(behaviour)} {fault}."));
                if (behaviour is Label or Control)
                    parts.Add(new Part(behaviour, place));
            }
            foreach (var child in item.Children)
                Visit(child);
        }
    }

    /// <summary>A click on what hangs over the edge of a dialog must not count as one on the game behind it.</summary>
    public static IEnumerable<string> TouchesLostBy(WindowBehaviour dialog)
    {
        foreach (var part in dialog.Object.GetAllInChildren<GuiGraphic>())
        {
            var place = SeenPart(part);
            if (!dialog.IsOpen || !IsShown(part) || IsBackdrop(place) || place is not { Width: > 0, Height: > 0 })
                continue;
            foreach (var pixel in _touched.Select(share => place.Min + share * place.Size))
            {
                var hit = EventSystem.HitAt(pixel);
                if (part.Covers(Camera.Main!.ScreenToWorld(pixel)) && EventSystem.FindHandler(hit, PointerEventKind.Click) == dialog.Object)
                    dialog.OnPointerClick(new PointerEvent { Position = pixel, Hit = hit });
            }
            if (!dialog.IsOpen)
                yield return $"A click on {Describe(part)} closes the dialog.";
        }
    }

    /// <summary>A speaker must not stand in front of what the player is to read or touch.</summary>
    public static IEnumerable<string> HiddenBy(Teacher teacher, IEnumerable<SceneObject> items) =>
        from item in items
        from part in item.GetAllInChildren<Behaviour>()
        where part is Label or Control && IsShown(part)
        where teacher.Object.GetAllInChildren<Image>().Exists(cover => IsShown(cover) && SeenPart(cover).Intersect(SeenPart(part)) is { Width: > Slack, Height: > Slack })
        select $"{Describe(part)} is hidden by the speaker.";

    /// <summary>A row that is too short for its controls lines them up all the same, over the edge of their panel.</summary>
    static IEnumerable<Control> SpillOf(SceneObject row)
    {
        if (row.Get<HorizontalLayout>() is not { IsRunning: true } || row.Scope.Mask != null)
            yield break;
        var width = row.Gui!.Rect.Width;
        foreach (var child in row.Children.ToArray())
            if (child.GetInChildren<Control>() is { } control && child.Get<LayoutElement>() is not { IgnoreLayout: true }
                && child.Gui!.OffsetMin.X is var left && (left < -Slack || left + child.Gui.Rect.Width > width + Slack))
                yield return control;
    }

    static bool IsShown(Behaviour behaviour) => behaviour.IsRunning && (behaviour.Object.Scope.Group?.WholeAlpha ?? 1) > 0.05f && behaviour switch
    {
        Label label => label.Color.A > 0.05f && !string.IsNullOrWhiteSpace(label.Text),
        GuiGraphic graphic => graphic.Color.A > 0.05f,
        _ => behaviour is Control,
    };

    static IEnumerable<string> FaultsOf(Behaviour element, Rect place)
    {
        if (IsOffScreen(place))
            yield return "reaches beyond the window";

        if (element is Image image && LacksPicture(image) && element.Object.GetInParents<BlurPanel>() == null)
            yield return "has no picture";
        if (element is not Label label)
            yield break;

        var (fit, room) = (label.Fit, label.Gui.Rect);
        if (fit.Place.Width > room.Width + 1 || fit.Place.Height > room.Height + 2 * Leading * fit.FontSize)
            yield return $"doesn't fit: at size {fit.FontSize:0} it takes {fit.Place.Width:0} x {fit.Place.Height:0} of {room.Width:0} x {room.Height:0}";
        if (fit.BreaksWords)
            yield return "breaks a word";
        if (Placeholder().Match(label.Text) is { Success: true } placeholder)
            yield return $"leaves {placeholder.Value} unfilled";
        if (KeyLike().Matches(label.Text).FirstOrDefault(IsKey) is { } key)
            yield return $"shows the key {key.Value}";
    }

    /// <summary>A plain area has a colour or a material of its own, no shape to keep, and never had a sprite.</summary>
    static bool LacksPicture(Image image) =>
        image.Sprite?.IsDestroyed ?? (image.HasLostSprite || image.KeepAspect || image.Material == null && image.Color == Color.White);

    /// <summary>"and/or" is none: a key begins like others do.</summary>
    static bool IsKey(Match word) => word.Value.Contains('_') || Texts.KeysOf("en").Any(key => key.StartsWith(word.Groups[1].Value, StringComparison.Ordinal));

    /// <summary>A backdrop, which goes from edge to edge, may be as large as it likes.</summary>
    static bool IsOffScreen(Rect place) =>
        place is { Width: > 0, Height: > 0 }
        && (Sticks(place.X, place.Right, Screen.Width) || Sticks(place.Y, place.Top, Screen.Height))
        && !IsBackdrop(place);

    static bool IsBackdrop(Rect place) => place.X <= Slack && place.Y <= Slack && place.Right >= Screen.Width - Slack && place.Top >= Screen.Height - Slack;

    static bool Sticks(float from, float to, int length) => from < -Slack || to > length + Slack;

    /// <summary>What belongs to a control may lie on it, and so may what is drawn later and far smaller: that control is its ground.</summary>
    static bool Collide(Part first, Part later)
    {
        var common = first.Place.Intersect(later.Place);
        if (Math.Min(common.Width, common.Height) <= Slack * CanvasScaler.ScaleFactor)
            return false;
        if (first.Owner is Control && (later.Owner.Object.IsBelow(first.Owner.Object) || AreaOf(common) > 0.99f * AreaOf(later.Place) && AreaOf(first.Place) > 4 * AreaOf(common)))
            return false;
        return first.Owner.Object != later.Owner.Object && !(later.Owner is Control && later.Owner.Object.IsBelow(first.Owner.Object));
    }

    static float AreaOf(Rect place) => place.Width * place.Height;

    /// <summary>In window pixels, without what masks cut off. Of a label only its letters count.</summary>
    static Rect SeenPart(Behaviour element)
    {
        var place = element.Object.Gui!.WorldRect;
        if (element is Label { Fit: var fit })
        {
            var empty = new Vector2(0, Leading * fit.FontSize);
            place = Rect.FromCorners(fit.Place.Min + empty, fit.Place.Max - empty).Transform(element.Object.LocalToWorld);
        }
        if (element.Object.Scope.Mask?.Clip is { } clip)
            place = place.Intersect(clip);
        var camera = element.Object.Scope.Camera!;
        return Rect.FromCorners(camera.WorldToScreen(place.Min), camera.WorldToScreen(place.Max));
    }

    static string Describe(Behaviour element)
    {
        var shows = element is Image image ? image.Sprite?.Name : element.Object.GetInChildren<Label>()?.Text.ReplaceLineEndings(" ");
        var named = element.Object;
        while (named.Name.Length == 0 && named.Parent != null)
            named = named.Parent;
        return $"{element.GetType().Name} {(named == element.Object ? "" : "in ")}{named.Name}" + (shows == null ? "" : $" \"{(shows.Length > 40 ? shows[..40] + "…" : shows)}\"");
    }

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Placeholder();

    [GeneratedRegex(@"(?<![\w/.:])([a-z_]+/)[\w/]+")]
    private static partial Regex KeyLike();
}
