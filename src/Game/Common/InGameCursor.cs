namespace VazuZududuv;

/// <summary>Shows the game's own pointer in place of the system's.</summary>
public class InGameCursor : SingletonBehaviour<InGameCursor>
{
    [Field] Sprite? inGameCursorTexture;
    RenderTexture? _picture;

    public static bool IsActive { get; private set; }

    /// <summary>Shows the game's pointer or the system's, and stores the choice.</summary>
    public static void SetCursor(bool inGameCursor)
    {
        IsActive = inGameCursor;
        Engine.Window.SetCursor(inGameCursor ? Instance?.TakePicture() : null);
        Game.Options.InGameCursor = inGameCursor;
    }

    /// <summary>Draws the pointer's sprite into a texture of its own, since it lies in an atlas.</summary>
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

    public static void Forget() => IsActive = false;
}
