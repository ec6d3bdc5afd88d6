namespace VazuZududuv;

// Not built yet.
/// <summary>The board of the player's league.</summary>
public class LeagueTableDialog : Behaviour
{
    public static void Open() { }

    public static void Open(Competition competition) { }
}
