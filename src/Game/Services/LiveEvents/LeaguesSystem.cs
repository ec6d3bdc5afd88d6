namespace VazuZududuv;

// Not built yet.
/// <summary>Competitions on event islands. Without a server there are none.</summary>
public static class LeaguesSystem
{
    public static void Initialize() { }

    public static void Update() { }

    public static bool IsCompetitionActive() => false;

    /// <summary>The number of the competition's current island has reached the number of its islands.</summary>
    public static bool IsAtLastIsland(Competition competition) => false;

    public static void AddScore(int score) { }

    public static bool TryGetCurrentCompetition(out Competition competition)
    {
        competition = default;
        return false;
    }
}
