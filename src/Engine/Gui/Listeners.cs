namespace Engine;

/// <summary>Calls listeners one after the other. An exception ends only the one that threw it.</summary>
static class Listeners
{
    public static void Call(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try
            {
                listener();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
    }

    public static void Call<T>(Action<T>? listeners, T value)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try
            {
                listener(value);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
    }
}
