using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Engine;

// What the window asks of the desktop around it.
public static unsafe partial class Window
{
    const int IconSize = 128;

    static SDL_Cursor* _cursor;
    static volatile bool _wantsAttention;

    /// <summary>Has the desktop mark the window until the player turns to it. From any thread.</summary>
    public static void AskForAttention() => _wantsAttention = true;

    static void FlashIfAsked()
    {
        if (!_wantsAttention)
            return;
        _wantsAttention = false;
        SDL_FlashWindow(_window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    /// <summary>Puts the window aside; the game pauses until it is back.</summary>
    public static void Minimize()
    {
        if (IsOpen)
            SDL_MinimizeWindow(_window);
    }

    /// <summary>Also for what must be said when nothing else can be shown.</summary>
    public static void SetTitle(string title)
    {
        if (IsOpen)
            SDL_SetWindowTitle(_window, title);
    }

    /// <summary>Says something in the terminal and in a box of the system, and waits until that is closed. Needs no window.</summary>
    public static void ShowMessage(string title, string text)
    {
        Console.Error.WriteLine(text);
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, text, null);
    }

    /// <summary>Shows a picture in place of the system's pointer, its upper left corner being the tip; null gives that back.</summary>
    public static void SetCursor(RenderTexture? picture)
    {
        if (!IsOpen)
            return;
        var old = _cursor;
        _cursor = null;
        if (picture != null)
        {
            var surface = ToSurface(picture);
            _cursor = SDL_CreateColorCursor(surface, 0, 0);
            SDL_DestroySurface(surface);
        }
        SDL_SetCursor(_cursor != null ? _cursor : SDL_GetDefaultCursor());
        SDL_DestroyCursor(old);
    }

    /// <summary>The picture in the title bar and among the running programs.</summary>
    public static void SetIcon(Sprite sprite)
    {
        if (!IsOpen)
            return;
        var texture = new RenderTexture(IconSize, IconSize);
        Graphics.Copy(sprite, texture);
        var surface = ToSurface(texture);
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(surface);
        texture.Destroy();
    }

    static SDL_Surface* ToSurface(RenderTexture texture)
    {
        var pixels = Picture.Of(texture)!.ToRowsFromTop();
        var surface = SDL_CreateSurface(texture.Width, texture.Height, SDL_PIXELFORMAT_RGBA32);
        pixels.CopyTo(new Span<byte>((void*)surface->pixels, surface->pitch * surface->h));
        return surface;
    }

    /// <summary>Opens a page in the system's browser. Anything but a web or mail address is refused.</summary>
    public static void OpenLink(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("https" or "http" or "mailto"))
        {
            Log.Warning($"\"{address}\" is no address that can be opened.");
            return;
        }
        if (!IsOpen)
            return;
        try
        {
            Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Exception exception)
        {
            Log.Warning($"The system can't open \"{address}\": {exception.Message}");
        }
    }
}
