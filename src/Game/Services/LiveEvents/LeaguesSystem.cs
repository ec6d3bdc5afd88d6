namespace VazuZududuv;

// Not built yet.
/// <summary>Competitions on event islands. Without a server there are none.</summary>
public static class LeaguesSystem
{
    public static void Initialize() { }

    public static void Update() { }

    public static bool IsCompetitionActive() => false;

    public static void AddScore(int score) { }

    public static bool TryGetCurrentCompetition(out Competition competition)
    {
        competition = default;
        return false;
    }
}
