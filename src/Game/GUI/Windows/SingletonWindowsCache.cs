namespace VazuZududuv;

/// <summary>
/// Knows the template of every dialog: the file under "templates/Dialogs" whose root element is the dialog's type. Of
/// several such files the one that is named after the type counts; the others are loaded by their keys.
/// </summary>
public static class SingletonWindowsCache
{
    const string Folder = "Dialogs/";

    /// <summary>The templates' keys by the names of their types.</summary>
    static Dictionary<string, string>? instance;

    public static void Forget() => instance = null;

    /// <summary>Null, and an error in the log, when the dialog has no template.</summary>
    public static T? Get<T>() where T : WindowBehaviour
    {
        if ((instance ??= ListTemplates()).TryGetValue(typeof(T).Name, out var key) && AddressableResources.Load<T>(key) is { } template)
            return template;
        Log.Error($"There is no template for the dialog {typeof(T).Name}.");
        return null;
    }

    static Dictionary<string, string> ListTemplates()
    {
        var keys = new Dictionary<string, string>();
        foreach (var key in Assets.KeysStartingWith(Folder))
            if (TemplateReader.RootOf(key) is { } type && !keys.TryAdd(type, key) && IsNamedAfter(key, type))
                keys[type] = key;
        return keys;
    }

    static bool IsNamedAfter(string key, string type) => Path.GetFileNameWithoutExtension(key) is var name && (type == name || type == name + "Dialog" || type == name + "Window");
}
