namespace Engine;

/// <summary>
/// A scene is a template whose children lie at the top of the tree. Loading one ends everything at the top that is not
/// kept across scenes.
/// </summary>
public static class Scenes
{
    /// <summary>The key of the scene that is on, such as "Scenes/Loading".</summary>
    public static string Current { get; private set; } = "";

    /// <summary>Replaces the scene now. False, and the old scene stays, when there is none with this key.</summary>
    public static bool Load(string key)
    {
        if (Assets.Load<SceneObject>(key + ".prefab") is not { } scene)
        {
            Log.Error($"There is no scene \"{key}\".");
            return false;
        }
        Show(key, scene);
        return true;
    }

    /// <summary>Loads a scene in the background. It appears when it is ready and <see cref="SceneLoad.AllowActivation"/> is on.</summary>
    public static SceneLoad LoadAsync(string key, bool activate = true) => new(key, activate);

    internal static void Show(string key, SceneObject scene)
    {
        for (var i = Stage.Root.ChildCount - 1; i >= 0; i--)
            if (!Stage.Root.GetChild(i).KeepAcrossScenes)
                Stage.Root.GetChild(i).Destroy();
        Current = key;
        SceneObject.CopyContents(scene);
    }

    internal static void Reset() => Current = "";
}

public sealed class SceneLoad
{
    readonly string _key;
    readonly AssetHandle<SceneObject> _handle;

    internal SceneLoad(string key, bool activate)
    {
        _key = key;
        AllowActivation = activate;
        _handle = Assets.LoadAsync<SceneObject>(key + ".prefab");
        _handle.WhenDone(_ => TryShow());
    }

    public bool IsReady => _handle.IsDone;
    public bool Failed => _handle.IsDone && !_handle.Succeeded;
    public float Progress => _handle.Progress;
    public bool IsShown { get; private set; }

    public bool AllowActivation
    {
        get;
        set
        {
            field = value;
            TryShow();
        }
    }

    void TryShow()
    {
        if (!AllowActivation || IsShown || _handle.Result is not { } scene)
            return;
        IsShown = true;

        // The scene may be asked for by one of its own behaviours, so it changes between frames.
        Stage.Post(() => Scenes.Show(_key, scene));
    }
}
