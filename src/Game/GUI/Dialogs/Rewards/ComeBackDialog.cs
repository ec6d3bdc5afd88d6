namespace VazuZududuv;

// Not built yet.
/// <summary>Welcomes a player who was away for a month.</summary>
public static class ComeBackDialog
{
    public static void Show() { }
}
