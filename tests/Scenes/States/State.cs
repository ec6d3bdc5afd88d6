namespace TestScenes;

/// <summary>
/// A prepared game: what is done to a new one, through its own services, in place of hours of play. States add up, as in
/// <c>States.AtLevel(12) + States.FullStorage</c>. Two of one name are the same, so a name tells all that was asked for.
/// </summary>
public sealed record State(string Name, Action Apply)
{
    /// <summary>The game is started with a server.</summary>
    public bool IsOnline { get; init; }

    /// <summary>What takes frames, as all does that goes through the server. It follows every <see cref="Apply"/> of a sum.</summary>
    public Action<GamePlayer>? Play { get; init; }

    /// <summary>The archive of a game that is taken up in place of a new one.</summary>
    public string? SavedGame { get; init; }

    public static State operator +(State first, State second) =>
        new($"{first.Name}, {second.Name}", first.Apply + second.Apply) { IsOnline = first.IsOnline || second.IsOnline, SavedGame = first.SavedGame ?? second.SavedGame, Play = first.Play + second.Play };
}
