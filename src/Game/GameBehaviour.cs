using Engine;

namespace VazuZududuv;

/// <summary>
/// Organises the field scene into modules: a view for each island, its interface, and beside them camera and GUI root.
/// Hands touches to the modules that take part in them.
/// </summary>
public class GameBehaviour : Behaviour
{
    /// <summary>Where the current view keeps its objects.</summary>
    public static SceneObject? ViewContainer => null;

    /// <summary>Where the current view keeps its bubbles and panels.</summary>
    public static SceneObject? GuiContainer => null;

    /// <summary>The first active one in the scene.</summary>
    public static T? GetModule<T>() where T : ModuleBehaviour => Engine.Stage.Find<T>();

    /// <summary>The current view's interface, made when it is missing.</summary>
    public static T? GetGuiModule<T>() where T : GuiModule => GetModule<T>();

    protected virtual void InitModules() { }

    /// <summary>After all modules were started.</summary>
    protected virtual void LateInitModules() { }

    protected virtual void OnUpdate() { }

    /// <summary>The receiver gets the rest of the gesture alone.</summary>
    public static void Capture(IInputBehaviour input) { }

    public static void Uncapture(IInputBehaviour input) { }

    public void AddInputObject(IInputBehaviour? input) { }

    public void RemoveInputObject(IInputBehaviour input) { }

    /// <summary>Gives back what was loaded for single objects.</summary>
    public static void UnloadLazyResource() { }
}
