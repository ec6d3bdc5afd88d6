using Engine;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>Something went wrong that only a reload can mend. Nothing is saved meanwhile.</summary>
    public static bool IsException { get; private set; }

    public static void IgnoreException() => IsException = false;

    /// <summary>Goes back to the loading scene and starts the game anew.</summary>
    /// <param name="superForce">Also while a purchase is under way.</param>
    public static void Reload(bool superForce) { }

    public static void ShowExceptionWindow(string text) { }

    /// <param name="callback">Tries again. Without it only a reload helps.</param>
    public static void ShowNoInternetWindow(Action? callback) { }

    public static void ShowErrorMessage(string title, string message, bool reload) { }

    public static void NeedMaintenance() { }

    /// <summary>The canvas in front of all others.</summary>
    public static SceneObject? GetTopCanvasTransform() => null;
}
