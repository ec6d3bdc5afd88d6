namespace VazuZududuv;

/// <summary>An island that is announced to players from one level up to another, both included.</summary>
public sealed record IslandNotification(string IslandId, int MinLevel, int MaxLevel);
