using Engine;

namespace VazuZududuv;

/// <summary>The scene between the start and the field: consent, progress, tips.</summary>
public class Loading : Behaviour
{
    /// <summary>The game is on its way back to this scene; nothing else moves.</summary>
    public static bool IsReloading { get; set; }

    public static void OnNeedUpdate() { }
}
