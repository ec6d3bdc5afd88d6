namespace VazuZududuv;

/// <summary>Marks the tint that the cheat panel lays over a collider.</summary>
public sealed class CheatCollider : Behaviour;
