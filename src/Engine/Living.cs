using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// Anything of the stage that can be destroyed while others still hold it: objects, behaviours, textures, templates.
/// Ask <see cref="LivingExtensions.Exists"/> before using a reference that somebody else may have ended.
/// </summary>
public abstract class Living
{
    public bool IsDestroyed { get; private protected set; }
}

public static class LivingExtensions
{
    /// <summary>False for null and from the moment of its destruction on.</summary>
    public static bool Exists([NotNullWhen(true)] this Living? living) => living is { IsDestroyed: false };
}
