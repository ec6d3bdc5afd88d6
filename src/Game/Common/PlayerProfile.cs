using Flow;

namespace VazuZududuv;

public sealed class PlayerProfile
{
    /// <summary>1 for a player who has none yet.</summary>
    public int GetPlayerLevel() => Game.HomeWorld is { } home && home.Singleton.Match(out PlayerLevel level) ? level : 1;
}
