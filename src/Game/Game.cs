namespace VazuZududuv;

/// <summary>What the whole game shares: its clock, its worlds and its services.</summary>
public static class Game
{
    /// <summary>The server's time, the same throughout a frame. The device's own clock moves no timer.</summary>
    public static DateTime Now { get; set; }

    /// <summary>Lifts the limits that levels set, for testing.</summary>
    public static bool IsMegaCheat { get; set; }
}
