using System.Numerics;

namespace VazuZududuv;

/// <summary>Tells how long the player has kept his hand still. What he didn't ask for may move the view only then, or his next click would miss.</summary>
public static class PlayerRest
{
    /// <summary>A mouse that merely lies on a desk trembles. A share of the window's height.</summary>
    const float Tremble = 0.01f;

    /// <summary>Whoever has just come to the island looks round first, so any place counts as a move.</summary>
    static Vector2 _pointer = new(float.PositiveInfinity);

    static DateTime _movedAt;

    public static void Forget() => (_pointer, _movedAt) = (new Vector2(float.PositiveInfinity), default);

    /// <summary>For so many seconds he has neither pressed nor turned nor moved anything.</summary>
    public static bool Lasts(float seconds) =>
        (Time.LocalNow - Game.LastInputTime).TotalSeconds >= seconds && (Time.LocalNow - _movedAt).TotalSeconds >= seconds;

    public static void Update()
    {
        if (Input.Wheel != Vector2.Zero || Vector2.Distance(Input.MousePosition, _pointer) > Screen.Height * Tremble)
            (_pointer, _movedAt) = (Input.MousePosition, Time.LocalNow);
    }
}
