using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// The program's one window: it runs the stage's frames, shows them and feeds them with input. Without it the stage works
/// as if there were a display of the design size.
/// </summary>
public static class Window
{
    const double FrameTime = 1 / 60.0;

    const double LongestWait = 0.004;

    /// <summary>A frame later than this means that the system slept.</summary>
    const double LongestFrame = 10;

    static readonly WindowInput _input = new();
    static bool _isClosing;
    static bool _isMinimized;
    static bool _isFocused;
    static DateTime _lastTime;
    static long _lastFrame;

    public static bool IsOpen { get; internal set; }

    public static bool IsFullScreen { get; private set; }

    /// <summary>The size of the display that the window is on.</summary>
    public static Vector2 DisplaySize { get; private set; } = Screen.DesignSize;

    /// <summary>
    /// Opens the window, starts the game in it and returns when it was closed. The icon is the key of a sprite that the
    /// game knows when it has started.
    /// </summary>
    public static void Run(string title, string icon, Color background, Action start)
    {
        Open(title, background);
        start();
        if (Sprites.Find(icon) is { } sprite)
            SetIcon(sprite);

        // Whoever logs off without closing the window first.
        using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, static signal =>
        {
            signal.Cancel = true;
            Quit();
        });
        while (!_isClosing)
            RunFrame();
        Stage.Quit();
        Stage.Reset();
        Close();
    }

    /// <summary>Puts the window aside; the game pauses until it is back.</summary>
    public static void Minimize()
    {
        if (IsOpen)
            Raylib.MinimizeWindow();
    }

    /// <summary>Also for what must be said when nothing else can be shown.</summary>
    public static void SetTitle(string title)
    {
        if (IsOpen)
            Raylib.SetWindowTitle(title);
    }

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit() => _isClosing = true;

    /// <summary>Opens the window with the first picture already in it, so that it is never seen empty. Once in a process.</summary>
    public static unsafe void Open(string title, Color background)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&ListenToSystem);

        // "Always" because the window library would else stand still while minimised, before anybody is told.
        var flags = ConfigFlags.HiddenWindow | ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow;
        Raylib.SetConfigFlags(OperatingSystem.IsMacOS() ? flags | ConfigFlags.HighDpiWindow : flags);
        Raylib.InitWindow(1440, 810, title);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(640, 360);
        IsOpen = true;
        _isClosing = _isMinimized = IsFullScreen = false;
        _isFocused = true;

        var display = Raylib.GetCurrentMonitor();
        DisplaySize = new Vector2(Raylib.GetMonitorWidth(display), Raylib.GetMonitorHeight(display));
        SetMode((int)MathF.Round(DisplaySize.X * 0.75f), (int)MathF.Round(DisplaySize.Y * 0.75f), fullScreen: false);

        Graphics.Open(background);
        Input.Source = _input;
        Show();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        Show();
        (_lastFrame, _lastTime) = (Stopwatch.GetTimestamp(), DateTime.UtcNow);
    }

    static void Close()
    {
        IsOpen = false;
        Graphics.IsReady = false;
        Raylib.CloseWindow();
    }

    /// <summary>Fills the display, whatever the size; or shows a window of this size in its middle.</summary>
    public static void SetMode(int width, int height, bool fullScreen)
    {
        if (!IsOpen)
        {
            IsFullScreen = fullScreen;
            Screen.SetSize(width, height);
            return;
        }
        if (IsFullScreen != fullScreen)
            Raylib.ToggleBorderlessWindowed();
        IsFullScreen = fullScreen;
        if (fullScreen)
            return;
        var corner = Raylib.GetMonitorPosition(Raylib.GetCurrentMonitor()) + (DisplaySize - new Vector2(width, height)) / 2;
        Raylib.SetWindowSize(width, height);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

    /// <summary>One turn of the loop: a frame, or a short wait while the window is minimised.</summary>
    public static void RunFrame()
    {
        FollowState();
        if (_isMinimized)
        {
            Raylib.WaitTime(0.05);
            Poll();
            return;
        }
        var now = Stopwatch.GetTimestamp();
        var seconds = Stopwatch.GetElapsedTime(_lastFrame, now).TotalSeconds;
        _lastFrame = now;
        Stage.Step(seconds);

        // A tap that begins and ends between two looks is lost, so there are several in a frame.
        Poll();
        Show();
        while (FrameTime - Stopwatch.GetElapsedTime(_lastFrame).TotalSeconds is > 0 and var left)
        {
            Raylib.WaitTime(Math.Min(left, LongestWait));
            Poll();
        }
    }

    /// <summary>Shows the scene as it stands.</summary>
    public static void Show()
    {
        Screen.SetSize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Graphics.Draw();
        Stage.FinishDraw();
        if (_cursor.Exists())
            DrawCursor(_cursor);
        Raylib.SwapScreenBuffer();
        Poll();
    }

    static void Poll()
    {
        Raylib.PollInputEvents();
        _input.Gather();
        if (Raylib.WindowShouldClose())
            _isClosing = true;
    }

    static void FollowState()
    {
        var time = DateTime.UtcNow;
        var gap = time - _lastTime;
        _lastTime = time;
        if (gap.TotalSeconds > LongestFrame && !_isMinimized)
        {
            // Nobody was told when the system fell asleep, so the pause begins now, on the clock of back then.
            Time.RunEarlier(gap, static () => Stage.Pause(true));
            Stage.Pause(false);
        }
        if (Raylib.IsWindowMinimized() != _isMinimized)
            Stage.Pause(_isMinimized = !_isMinimized);
        if (Raylib.IsWindowFocused() != _isFocused)
            Stage.Focus(_isFocused = !_isFocused);
    }

    // ---- the system round the window

    /// <summary>Complaints of the graphics driver and the window system, such as what is wrong in a shader.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static unsafe void ListenToSystem(int level, sbyte* format, sbyte* values)
    {
        var text = Logging.GetLogMessage((nint)format, (nint)values);
        Log.Warning(text);
        if (!IsOpen && text.Contains("Failed to initialize"))
        {
            // The window library would go on and crash.
            Console.Error.WriteLine($"No window can be opened: it takes a display with OpenGL 3.3. ({_lastComplaint})");
            Environment.Exit(1);
        }
        _lastComplaint = text;
    }

    static string _lastComplaint = "";

    static Texture? _cursor;

    /// <summary>Shows a picture in place of the system's pointer, its upper left corner being the tip; null gives that back.</summary>
    public static void SetCursor(Texture? picture)
    {
        _cursor = picture;
        if (!IsOpen)
            return;
        if (picture != null)
            Raylib.HideCursor();
        else
            Raylib.ShowCursor();
    }

    static void DrawCursor(Texture cursor)
    {
        if (Input.IsMouseInside)
            Graphics.DrawOnWindow(cursor, new Rect(Input.MousePosition.X, Input.MousePosition.Y - cursor.Height, cursor.Width, cursor.Height));
    }

    /// <summary>The picture in the title bar and among the running programs.</summary>
    public static unsafe void SetIcon(Sprite sprite)
    {
        if (!IsOpen)
            return;
        var texture = new RenderTexture(128, 128);
        Graphics.Copy(sprite, texture);
        var pixels = Picture.Of(texture)!.ToRowsFromTop();
        texture.Destroy();
        fixed (byte* data = pixels)
            Raylib.SetWindowIcon(new Raylib_cs.Image { Data = data, Width = 128, Height = 128, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
    }

    /// <summary>The link that started the program; empty when there was none.</summary>
    public static string StartAddress { get; } =
        Array.Find(Environment.GetCommandLineArgs(), static word => word.Contains("://") && Uri.IsWellFormedUriString(word, UriKind.Absolute)) ?? "";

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
