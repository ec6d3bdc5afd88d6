namespace VazuZududuv;

/// <summary>The way to every dialog: <c>SingletonWindowBehaviour.GetInstance&lt;SettingsDialog&gt;().Open()</c>.</summary>
public class SingletonWindowBehaviour : WindowBehaviour
{
    public static T? GetTemplate<T>() where T : WindowBehaviour => SingletonWindowsCache.Get<T>();

    /// <summary>A fresh dialog, to be filled and opened. Where there is no field's interface it stands on the canvas in front.</summary>
    public static T GetInstance<T>() where T : WindowBehaviour => GetInstance<T>(Game.Gui?.dialogsContainer ?? Game.GetTopCanvasTransform());

    public static T GetInstance<T>(SceneObject? parent) where T : WindowBehaviour =>
        Pool.GetInstance(GetTemplate<T>() ?? throw new InvalidOperationException($"{typeof(T).Name} can't be shown without its template."), parent);
}
