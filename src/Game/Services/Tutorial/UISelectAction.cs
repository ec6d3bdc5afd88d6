using System.Diagnostics.CodeAnalysis;

namespace VazuZududuv.Tutorial;

/// <summary>Points at something in an open dialog until the player presses anywhere.</summary>
public class UISelectAction : Tutorial
{
    [Field] TutorialArrowState arrowState;
    [Field] float offsetFromEdge;

    /// <summary>Names, parted by "/", each of which lies somewhere below the one before.</summary>
    [Field] string uiName = "";

    float _wait;

    public string UIName => uiName;

    protected override void OnBegin()
    {
        var element = WindowType is { } type && Windows.TryGet(type, out var window) ? Find(window.Object, uiName) : null;
        _wait = element == null ? 0 : ReadingTime;
        if (element != null)
            Overlay.BeginAction(element, showLight: false, arrowState, 1 - offsetFromEdge);
    }

    protected override void OnUpdate()
    {
        if (Age >= _wait && (Input.AnyHeld || Input.AnyWentDown))
            Complete();
    }

    public static SceneObject? Find(SceneObject root, string path)
    {
        var element = root;
        foreach (var name in path.Split('/'))
            if (!TryFindComponent(element, name, out element))
                return null;
        return element;
    }

    /// <summary>Looks on the object and then below it, depth first, for one of that name in any letter case.</summary>
    /// <typeparam name="T">A behaviour, the object's rectangle or the object itself.</typeparam>
    public static bool TryFindComponent<T>(SceneObject component, string name, [NotNullWhen(true)] out T? value) where T : class
    {
        value = component.Name.Equals(name, StringComparison.OrdinalIgnoreCase) ? component as T ?? component.Gui as T ?? component.Get<T>() : null;
        for (var i = 0; value == null && i < component.ChildCount; i++)
            TryFindComponent(component.GetChild(i), name, out value);
        return value != null;
    }
}
