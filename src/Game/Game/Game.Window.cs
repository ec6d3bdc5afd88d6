/*
 * Sizes the window from the display; switching flips the option first, then applies it.
 */
namespace VazuZududuv;

public sealed partial class Game
{
    public static void SetFullScreen(bool fullScreen)
    {
        var scale = fullScreen ? 1 : 0.75f;
        // Halves round to even: a windowed width from 1366 is 1024.5, so 1024.
        Engine.Window.SetMode((int)MathF.Round(Engine.Window.DisplaySize.X * scale), (int)MathF.Round(Engine.Window.DisplaySize.Y * scale), fullScreen);
    }

    public static void SwitchFullScreen()
    {
        Options.WindowedMode = !Options.WindowedMode;
        SetFullScreen(!Options.WindowedMode);
    }
}
