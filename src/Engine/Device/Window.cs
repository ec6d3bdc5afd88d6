using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The program's one window: it runs the stage's frames, shows them and feeds them with input. Without it the stage works
/// as if there were a display of the design size. SDL owns the window and its events; Raylib only draws into it.
/// </summary>
public static unsafe partial class Window
{
    const double FrameTime = 1 / 60.0;

    /// <summary>A frame later than this means that the system slept.</summary>
    const double LongestFrame = 10;

    /// <summary>How long a frame lasts that is run, and not shown, because more input came than one frame can tell.</summary>
    internal const double InputFrameTime = 0.001;

    /// <summary>A flood of input must not keep the picture from being shown; the rest of it waits.</summary>
    const int MostInputFrames = 32;

    static readonly WindowInput _input = new();
    static SDL_Window* _window;
    static volatile bool _isClosing;
    static bool _isMinimized;

    /// <summary>The system has this thread, between two frames. Events can also be told on others.</summary>
    [ThreadStatic]
    static bool _isPumping;

    static bool _isFocused;
    static DateTime _lastTime;
    static long _lastFrame;

    public static bool IsOpen { get; internal set; }

    public static bool IsFullScreen { get; private set; }

    /// <summary>The size of the display that the window is on.</summary>
    public static Vector2 DisplaySize { get; private set; } = Screen.DesignSize;

    internal static IInputSource InputSource => _input;

    /// <summary>
    /// Opens the window, starts the game in it and returns when it was closed. The icon is the key of a sprite that the
    /// game knows when it has started.
    /// </summary>
    public static void Run(string title, string icon, Color background, Action start)
    {
        Open(title, background);
        AtlasPage.Fetches = true;
        using var signals = new EndSignals(Quit);
        start();
        if (Sprites.Find(icon) is { } sprite)
            SetIcon(sprite);
        while (!_isClosing)
            RunFrame();
        Stage.Quit();
        Stage.Reset();
        Close();
    }

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit() => _isClosing = true;

    // ---- opening and closing

    /// <summary>Opens the window with the first picture already in it, so that it is never seen empty. Once in a process.</summary>
    public static void Open(string title, Color background)
    {
        NativeHeap.Tune();
        if (!TryCreate(title))
        {
            ShowMessage(title, $"No window can be opened: it takes a display with OpenGL 3.3. ({SDL_GetError()})");
            Environment.Exit(1);
        }
        IsOpen = true;
        _isClosing = _isMinimized = IsFullScreen = false;
        _isFocused = true;
        SDL_SetWindowMinimumSize(_window, 640, 360);
        SDL_GL_SetSwapInterval(1);
        SDL_StartTextInput(_window);
        SDL_AddEventWatch(&WatchEvents, 0);

        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&ListenToDriver);
        Rlgl.LoadExtensions((delegate* unmanaged[Cdecl]<byte*, nint>)&FindGlFunction);
        Rlgl.GlInit(Screen.Width, Screen.Height);
        Graphics.Open(background);

        Input.Source = _input;
        Show();
        SDL_ShowWindow(_window);
        Show();
        (_lastFrame, _lastTime) = (Stopwatch.GetTimestamp(), DateTime.UtcNow);
    }

    static bool TryCreate(string title)
    {
        SDL_SetHint(SDL_HINT_APP_NAME, title);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");

        // The click that brings the window to the front counts, and a finger does not count a second time as the mouse.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");

        // With this extension of X11, SDL counts a click without a hold twice when a window manager looks at it first.
        // Only fingers need the extension.
        if (!TouchScreen.IsListed())
            SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            return false;

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        MeasureDisplay(SDL_GetPrimaryDisplay());
        _window = SDL_CreateWindow(title, (int)MathF.Round(DisplaySize.X * 0.75f), (int)MathF.Round(DisplaySize.Y * 0.75f),
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        return _window != null && SDL_GL_CreateContext(_window) != null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint FindGlFunction(byte* name) => SDL_GL_GetProcAddress(name);

    /// <summary>Complaints of the graphics driver, such as what is wrong in a shader.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void ListenToDriver(int level, sbyte* format, sbyte* values) => Log.Warning(Logging.GetLogMessage((nint)format, (nint)values));

    static void Close()
    {
        IsOpen = false;
        Graphics.IsReady = false;
        Rlgl.GlClose();
        SDL_GL_DestroyContext(SDL_GL_GetCurrentContext());
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    // ---- size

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
        {
            SDL_SetWindowFullscreen(_window, fullScreen);
            SDL_SyncWindow(_window);
        }
        IsFullScreen = fullScreen;
        if (!fullScreen)
            PlaceInMiddle(width, height);

        // Where no window manager runs, nobody grants the wish.
        else if (!Is(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN))
            PlaceInMiddle((int)DisplaySize.X, (int)DisplaySize.Y);
    }

    static void PlaceInMiddle(int width, int height)
    {
        var middle = (int)(SDL_WINDOWPOS_CENTERED_MASK | (uint)SDL_GetDisplayForWindow(_window));
        SDL_SetWindowSize(_window, width, height);
        SDL_SetWindowPosition(_window, middle, middle);
        SDL_SyncWindow(_window);
    }

    static void MeasureDisplay(SDL_DisplayID display)
    {
        SDL_Rect bounds;
        if (SDL_GetDisplayBounds(display, &bounds))
            DisplaySize = new Vector2(bounds.w, bounds.h);
    }

    static bool Is(SDL_WindowFlags state) => (SDL_GetWindowFlags(_window) & state) != 0;

    // ---- frames

    /// <summary>One turn of the loop.</summary>
    public static void RunFrame()
    {
        _isPumping = true;
        TakeEvents();
        _isPumping = false;
        GoOn();
    }

    /// <summary>A frame, or a short wait while the window is minimised.</summary>
    static void GoOn()
    {
        FollowState();
        FlashIfAsked();
        if (_isMinimized)
        {
            Thread.Sleep(50);
            return;
        }
        var now = Stopwatch.GetTimestamp();
        var seconds = Stopwatch.GetElapsedTime(_lastFrame, now).TotalSeconds;
        _lastFrame = now;
        Stage.Step(seconds);

        // Drawing is what takes the time: input is answered at once, and a quick click stays quick on a slow machine.
        for (var i = 0; i < MostInputFrames && _input.HasMore && Input.Source == _input; i++)
            Stage.Step(InputFrameTime);
        Draw();
        if (FrameTime - Stopwatch.GetElapsedTime(_lastFrame).TotalSeconds is > 0 and var left)
            SDL_DelayNS((ulong)(left * 1e9));
    }

    /// <summary>Shows the scene as it stands.</summary>
    public static void Show()
    {
        TakeEvents();
        Draw();
    }

    static void Draw()
    {
        Graphics.Draw();
        Stage.FinishDraw();
        Present();
    }

    /// <summary>Hands what was drawn to the system.</summary>
    internal static void Present() => SDL_GL_SwapWindow(_window);

    /// <summary>
    /// While the player moves or resizes the window, Windows and macOS don't come back from the events. They ask for its
    /// picture instead, again and again, and mark that with a number. Other requests are answered by the next frame.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool WatchEvents(nint data, SDL_Event* e)
    {
        if (e->Type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || e->window.data1 == 0 || !_isPumping || _isClosing)
            return true;
        _isPumping = false;
        try
        {
            MeasureWindow();
            GoOn();
            _isPumping = true;
        }
        catch (Exception exception)
        {
            // Nothing may be thrown through the system's code. The picture stands until the window is let go.
            Log.Exception(exception);
        }
        return true;
    }

    static void MeasureWindow()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        Screen.SetSize(width, height);
    }

    static void TakeEvents()
    {
        SDL_PumpEvents();
        MeasureWindow();

        SDL_Event e;
        while (SDL_PollEvent(&e))
            switch (e.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT: Quit(); break;
                case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN: IsFullScreen = true; break;
                case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN: IsFullScreen = false; break;
                case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED or SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED:
                    MeasureDisplay(SDL_GetDisplayForWindow(_window));
                    break;
                default:
                    if (Input.Source == _input)
                        _input.Take(e, _window);
                    break;
            }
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
        if (Is(SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != _isMinimized)
            Stage.Pause(_isMinimized = !_isMinimized);
        if (Is(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != _isFocused)
            Stage.Focus(_isFocused = !_isFocused);
    }
}
