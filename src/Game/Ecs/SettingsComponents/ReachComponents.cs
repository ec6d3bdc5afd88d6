namespace VazuZududuv;

/// <summary>Treated as reachable wherever it stands.</summary>
public struct AlwaysReachable : IFieldObjectSettings;

/// <summary>No way leads there, so its countdowns stand still.</summary>
public struct FieldNotReachable : IFieldObjectSettings;

public struct NeverReachable : IComponent;
public struct Walkable : IFieldObjectSettings;

/// <summary>Blocks the way, off the home island even when restored.</summary>
public struct NotWalkable : IFieldObjectSettings;

public struct Fog : IFieldObjectSettings;
public struct VisibleUnderFog : IFieldObjectSettings;
