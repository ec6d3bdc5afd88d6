using System.Numerics;

namespace Engine;

public enum TouchPhase { Began, Held, Ended }

/// <summary>A finger on the screen. It is still listed in the frame in which it left.</summary>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, TouchPhase Phase);
