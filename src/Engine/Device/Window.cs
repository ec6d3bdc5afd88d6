using System.Diagnostics;
using System.Numerics;
using Raylib_cs;

namespace Engine;

/// <summary>The program's one window: it runs the stage's frames, shows them and feeds them with input.</summary>
public static class Window
{
    const double FrameTime = 1 / 60.0;

    static readonly WindowInput _input = new();
    static bool _isClosing;
    static bool _isMinimized;
    static bool _isFocused;
    static long _lastFrame;

    public static bool IsOpen => Graphics.IsReady;

    /// <summary>Opens the window, starts the game in it and returns when it was closed.</summary>
    public static void Run(string title, Color background, Action start)
    {
        Open(title, background);
        start();
        while (!_isClosing)
            RunFrame();
        Stage.Quit();
        Close();
    }

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit() => _isClosing = true;

    /// <summary>Opens the window with the first picture already in it, so that it is never seen empty.</summary>
    public static void Open(string title, Color background)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.HiddenWindow | ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | (OperatingSystem.IsMacOS() ? ConfigFlags.HighDpiWindow : 0));
        Raylib.InitWindow(1440, 810, title);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(640, 360);
        var size = WindowedSize;
        Raylib.SetWindowSize((int)size.X, (int)size.Y);

        Graphics.Open();
        Graphics.Background = background;
        Input.Source = _input;
        _isClosing = false;
        _isFocused = true;
        _lastFrame = Stopwatch.GetTimestamp();
        Show();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        Show();
    }

    /// <summary>Three quarters of the display on each side.</summary>
    static Vector2 WindowedSize
    {
        get
        {
            var display = Raylib.GetCurrentMonitor();
            return new Vector2(MathF.Round(Raylib.GetMonitorWidth(display) * 0.75f), MathF.Round(Raylib.GetMonitorHeight(display) * 0.75f));
        }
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
        Show();
        Pace();
    }

    static void FollowState()
    {
        if (Raylib.IsWindowMinimized() != _isMinimized)
            Stage.Pause(_isMinimized = !_isMinimized);
        if (Raylib.IsWindowFocused() != _isFocused)
            Stage.Focus(_isFocused = !_isFocused);
    }

    static void Show()
    {
        Screen.SetSize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Graphics.Draw();
        Stage.FinishDraw();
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

    static void Pace()
    {
        var left = FrameTime - Stopwatch.GetElapsedTime(_lastFrame).TotalSeconds;
        if (left > 0.0005)
            Raylib.WaitTime(left);
    }

    public static void Close()
    {
        Raylib.CloseWindow();
    }
}
