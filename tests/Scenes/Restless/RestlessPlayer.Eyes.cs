using System.Numerics;

namespace TestScenes;

// How he finds what can be touched. What has just appeared draws him most, and what he has often touched least: that is
// what takes him from an object to its bubble, and on through the dialog behind it.
public sealed partial class RestlessPlayer
{
    /// <summary>For so many steps an element is new.</summary>
    const int NewFor = 3;

    readonly Dictionary<string, int> _touches = [];
    Dictionary<SceneObject, int> _seenSince = [];

    /// <summary>All that listens to the pointer and lies in the window, covered or not.</summary>
    List<SceneObject> LookAround()
    {
        List<SceneObject> elements = [.. Stage.Root.GetAllInChildren<Behaviour>()
            .Where(part => part is IPointerClickHandler or IPointerDownHandler or IDragHandler or EventTrigger { TakesRest: false } && part.IsRunning && part.Object.Gui != null)
            .Select(part => part.Object).Distinct()
            .Where(element => GamePlayer.IsOnScreen(EventSystem.PlaceOf(element)))];
        _seenSince = elements.ToDictionary(element => element, element => _seenSince.GetValueOrDefault(element, _step));
        return elements;
    }

    /// <summary>What has just appeared near the hand is likely the answer to its last touch.</summary>
    bool IsNew(SceneObject element) =>
        _step - _seenSince[element] < NewFor && !IsOfHud(element) && Vector2.Distance(EventSystem.PlaceOf(element), Hand.Position) < Screen.Height / 4f;

    bool SeesSomethingNew() => LookAround().Exists(element => IsNew(element) && SpotOf(element) != null);

    /// <summary>The HUD's own buttons come back after every window, which makes them no news.</summary>
    static bool IsOfHud(SceneObject element) => element.GetInParents<Panel>() != null && element.GetInParents<WindowBehaviour>() == null || element.GetInParents<ResourcePanelGui>() != null;

    (SceneObject Element, Vector2 Pixel)? ChooseElement()
    {
        var choices = LookAround().ConvertAll(element => (Element: element, Weight: AppealOf(element)));
        while (choices.Count > 0)
        {
            var choice = Pick(choices, choice => choice.Weight);
            if (SpotOf(choice.Element) is { } pixel)
                return (choice.Element, pixel);
            choices.Remove(choice);
        }
        return null;
    }

    double AppealOf(SceneObject element)
    {
        var name = NameOf(element);
        var kind = element.Get<DragGUI>() is { } dragged ? (dragged.IsDragable ? 6 : 0.2)
            : element.Get<Control>() is { } control ? (!control.IsInteractable ? 0.2 : LeadsAway(element.Name) ? 0.6 : HasWords(element) ? 6 : 2)
            : element.Get<IPointerClickHandler>() is null or WindowBehaviour ? 0.4 : 1;
        var place = element.GetInParents<IWindowBehaviour>() != null ? 12 : IsNew(element) ? 8 : 1;
        return kind * place / Math.Pow(1 + _touches.GetValueOrDefault(name), 0.7);

        // A word or a price makes a button the main one. A whole card has many.
        static bool HasWords(SceneObject button) => button.GetAllInChildren<Label>().Count is 1 or 2;

        static bool LeadsAway(string name) => ((string[])["close", "cancel", "background"]).Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>A pixel at which a touch reaches the element.</summary>
    static Vector2? SpotOf(SceneObject element) =>
        EventSystem.PlaceOf(element) is var pixel && EventSystem.HitAt(pixel)?.IsBelow(element) == true ? pixel : null;

    static string NameOf(SceneObject element) => string.Join('/', GamePlayer.PathOf(element).Split('/').TakeLast(4));

    /// <summary>First a kind, then one of it: three hundred weeds must not hide one kitchen.</summary>
    Entity ChooseThing(Func<Entity, bool> isWanted)
    {
        var field = Game.FieldView!;
        if (Game.Tutorial?.FieldEntity is { IsNull: false } shown && shown.Has<PrefabView>() && Chance(0.7))
            return shown;
        var kinds = Game.CurrentWorld.Group<PrefabView>().Enumerate<ID>().Select(found => found.Entity)
            .Where(thing => isWanted(thing) && (!thing.Has<Position>() || !field.IsUnderFog(thing) || Chance(0.01)))
            .GroupBy(thing => thing.Has<Obstacle>() && !thing.Has<GiftResource>() ? (field.IsReachable(thing) ? "near" : "far") : thing.GetId()!)
            .ToList();
        if (kinds.Count == 0)
            return default;
        var kind = Pick(kinds, kind => kind.Key switch { "near" => 1 + kinds.Count / 4.0, _ => Math.Min(kind.Count(), 2) });
        return Pick([.. kind], thing => 1 / (300 + Vector2.Distance(PixelOf(thing), GamePlayer.ScreenSize / 2)));
    }

    static Vector2 PixelOf(Entity thing) => thing.Match(out PrefabView view)
        ? GamePlayer.ToPixel(view.Object.GetInChildren<Collider>()?.Bounds.Center ?? view.Object.Position.XY())
        : GamePlayer.ScreenSize / 2;

    static Vector2? FindOpenField() => GamePlayer.Search(new Rect(Screen.Width / 4, Screen.Height / 4, Screen.Width / 2, Screen.Height / 2), GamePlayer.IsOpenField);

    Vector2 AnyPixel() => GamePlayer.ScreenSize * new Vector2(_random.NextSingle(), _random.NextSingle());
}
