namespace VazuZududuv;

/// <summary>Tells the game of everything that goes wrong.</summary>
public static class ExceptionHandler
{
    public static void Register()
    {
        Unregister();
        Log.Written += Game.OnException;
    }

    public static void Unregister() => Log.Written -= Game.OnException;
}
