namespace Engine;

/// <summary>A load under way or done. The default value is the empty handle: not valid, and complete.</summary>
public readonly struct AssetHandle<T> where T : class
{
    internal readonly AssetLoad? Load;

    internal AssetHandle(AssetLoad load) => Load = load;

    public bool IsValid => Load is { IsReleased: false };
    public bool IsDone => Load?.IsDone ?? true;
    public bool Succeeded => Load is { IsDone: true, IsReleased: false, Result: not null };
    public T? Result => IsValid ? Assets.As<T>(Load!.Result) : null;
    public float Progress => IsDone ? 1 : 0;

    /// <summary>Bytes that have been and have to be fetched: none, as long as all content comes with the game.</summary>
    public (long Downloaded, long Total) Download => (0, 0);

    /// <summary>Loads now, within this call, if it has not happened yet.</summary>
    public T? WaitForCompletion()
    {
        Load?.Finish();
        return Result;
    }

    /// <summary>Calls back when the load is done: at once when it is, else in the frame in which it ends.</summary>
    public void WhenDone(Action<AssetHandle<T>> action)
    {
        var handle = this;
        if (IsDone)
            action(handle);
        else
            Load!.Completed += () => action(handle);
    }

    /// <summary>Gives the asset back. Every holder of this handle finds it missing from now on.</summary>
    public void Release() => Load?.Release();
}

/// <summary>The common state behind all copies of a handle.</summary>
sealed class AssetLoad(string key, Func<string, object?> load)
{
    public bool IsDone { get; private set; }
    public bool IsReleased { get; private set; }
    public object? Result { get; private set; }
    public event Action? Completed;

    public void Finish()
    {
        if (IsDone)
            return;
        if (!IsReleased)
            Result = load(key);
        IsDone = true;
        Completed?.Invoke();
        Completed = null;
    }

    public void Release()
    {
        if (IsReleased)
            return;
        IsReleased = true;
        if (Result == null)
            return;
        Result = null;
        Assets.Unload(key);
    }
}
