using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>A dialog whose template is found by its type.</summary>
public class SingletonWindowBehaviour : WindowBehaviour
{
    public static T? GetTemplate<T>() where T : SingletonWindowBehaviour => SingletonWindowsCache.Get<T>();

    /// <summary>A fresh copy of the dialog; null when it has no template.</summary>
    public static T? GetInstance<T>(SceneObject? parent = null) where T : SingletonWindowBehaviour =>
        GetTemplate<T>() is { } template ? Pool.GetInstance(template, parent ?? Game.Gui?.dialogsContainer) : null;
}

/// <summary>Which template belongs to which type of dialog.</summary>
public class SingletonWindowsCache : DataAsset
{
    public class Pair : IFieldGroup
    {
        /// <summary>The type's whole name.</summary>
        [Field] public string Type = "";
        [Field] public SingletonWindowBehaviour? Dialog;
    }

    static Dictionary<string, SingletonWindowBehaviour>? instance;

    [Field] Pair[] items = [];

    public static T? Get<T>() where T : SingletonWindowBehaviour
    {
        instance ??= (AddressableResources.LoadAsset<SingletonWindowsCache>("Cache/dialogs")?.items ?? [])
            .Where(static pair => pair.Dialog != null)
            .ToDictionary(static pair => pair.Type, static pair => pair.Dialog!);
        return instance.GetValueOrDefault(typeof(T).FullName!) as T;
    }
}
