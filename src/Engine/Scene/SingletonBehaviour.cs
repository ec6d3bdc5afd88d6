namespace Engine;

/// <summary>A behaviour of which only one lives at a time. The first wins, a later one ends itself.</summary>
public abstract class SingletonBehaviour<T> : Behaviour where T : SingletonBehaviour<T>
{
    [Field] bool _keepAcrossScenes;

    /// <summary>The living one, or null.</summary>
    public static T? Instance
    {
        get => field.Exists() ? field : null;
        set;
    }

    public void SingletonInit()
    {
        if (Instance is not { } living)
        {
            Instance = (T)this;
            if (_keepAcrossScenes)
                Object.KeepAcrossScenes = true;
        }
        else if (living != this)
        {
            Log.Warning($"Duplicate subclass of type {typeof(T).Name}! eliminating {Object.Name} while preserving {living.Object.Name}");
            Object.Destroy();
        }
    }

    protected override void OnCreated() => SingletonInit();
}
