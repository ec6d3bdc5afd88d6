using System.Diagnostics.CodeAnalysis;

namespace VazuZududuv;

// Not built yet.
/// <summary>The tutorial's step that points at a control of an open dialog. So far it is only the search for that control.</summary>
public class UISelectAction
{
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
