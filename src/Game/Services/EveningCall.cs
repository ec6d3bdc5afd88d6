namespace VazuZududuv;

/// <summary>Kettle rings for supper, and every island whose bell is mended answers in its turn. An island's bell is the sound "bell_" and its name.</summary>
public static class EveningCall
{
    const float SecondsBetweenBells = 0.8f;
    static readonly TimeSpan _supperTime = TimeSpan.FromHours(20);

    /// <summary>The islands that take part, home first.</summary>
    public static IEnumerable<string> Islands =>
        Game.BalanceManager.IslandsBalance.Settings.Values
            .Where(static island => island.IslandType == IslandType.Story && Game.IslandsController.HasBellRung(island.Name))
            .OrderBy(static island => island.PlayerLevel).Select(static island => island.Name!).Prepend(Game.HomeIslandName);

    /// <summary>Who is at home at eight by their own clock hears it, as soon as there is somebody to answer.</summary>
    public static void OnWorldLoaded()
    {
        var wait = _supperTime - Time.UtcNow.ToLocalTime().TimeOfDay;
        if (Game.CurrentWorldType == WorldType.Home && wait > TimeSpan.Zero && Islands.Count() > 1)
            Game.CurrentWorld.CallAfter((float)wait.TotalSeconds, Ring);
    }

    public static void Ring() => Ring(Islands);

    public static void Ring(IEnumerable<string> islands)
    {
        foreach (var (turn, island) in islands.Index())
            if (SoundSettings.Parse("bell_" + island) is { } bell)
                bell.Play(turn * SecondsBetweenBells);
            else
                Log.Error($"The bell of \"{island}\" has no sound.");
    }
}
