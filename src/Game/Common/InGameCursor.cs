using Engine;

namespace VazuZududuv;

/// <summary>Shows the game's own pointer in place of the system's.</summary>
public class InGameCursor : SingletonBehaviour<InGameCursor>
{
    [Field] Sprite? inGameCursorTexture;

    public static bool IsActive { get; private set; }

    /// <summary>Switches, and remembers the choice.</summary>
    public static void SetCursor(bool inGameCursor)
    {
        IsActive = inGameCursor;
        Engine.Window.SetCursor(inGameCursor ? Instance?.inGameCursorTexture?.Texture : null);
        Game.Options.InGameCursor = inGameCursor;
    }
}
