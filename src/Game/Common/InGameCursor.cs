namespace VazuZududuv;

/// <summary>Shows the game's own pointer in place of the system's.</summary>
public class InGameCursor : SingletonBehaviour<InGameCursor>
{
    [Field] Sprite? inGameCursorTexture;
    RenderTexture? _picture;

    public static bool IsActive { get; private set; }

    /// <summary>Switches, and remembers the choice.</summary>
    public static void SetCursor(bool inGameCursor)
    {
        IsActive = inGameCursor;
        Engine.Window.SetCursor(inGameCursor ? Instance?.TakePicture() : null);
        Game.Options.InGameCursor = inGameCursor;
    }

    /// <summary>The pointer alone, out of its atlas.</summary>
    RenderTexture? TakePicture()
    {
        if (_picture != null || !inGameCursorTexture.Exists())
            return _picture;
        _picture = new RenderTexture((int)inGameCursorTexture.Size.X, (int)inGameCursorTexture.Size.Y);
        Graphics.Copy(inGameCursorTexture, _picture);
        return _picture;
    }

    protected override void OnDestroyed()
    {
        if (_picture == null)
            return;
        Engine.Window.SetCursor(null);
        _picture.Destroy();
    }
}
