using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Runtime.ExceptionServices;

namespace Tests;

/// <summary>
/// The screen for tests that look at pictures. On Linux it is one that nobody sees, started with the first such test and
/// ended with the process; all tests share one window on it.
/// </summary>
public static class VirtualScreen
{
    static readonly BlockingCollection<Action> _work = [];
    static bool _works;
    static bool _wasOpened;

    /// <summary>Why there can be no window here; null when there can.</summary>
    public static string? Missing { get; } = FindObstacle();

    static string? FindObstacle()
    {
        if (OperatingSystem.IsMacOS())
            return "macOS opens windows only from a program's first thread, which the test runner keeps for itself.";
        if (!OperatingSystem.IsLinux() || ScreenServer.IsInstalled || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 })
            return null;
        return "There is no screen, and no virtual one can be started: the program Xvfb is missing (package \"xvfb\").";
    }

    /// <summary>Null until the window is open, and where it is on a real screen.</summary>
    public static ScreenServer? Server { get; private set; }

    /// <summary>Runs something on the window's thread, with the window open, and waits for it.</summary>
    public static void Run(Action action)
    {
        if (!_works)
        {
            _works = true;
            new Thread(Work) { IsBackground = true, Name = "Window" }.Start();
        }
        ExceptionDispatchInfo? failure = null;
        using var done = new ManualResetEventSlim();
        _work.Add(() =>
        {
            try
            {
                Open();
                action();
            }
            catch (Exception exception)
            {
                failure = ExceptionDispatchInfo.Capture(exception);
            }

            // The window stays, but tests on other threads are to find none.
            Show(false);
            done.Set();
        });
        done.Wait();
        failure?.Throw();
    }

    static void Work()
    {
        foreach (var action in _work.GetConsumingEnumerable())
            action();
    }

    static void Open()
    {
        if (_wasOpened)
        {
            Show(true);
            return;
        }
        _wasOpened = true;
        if (OperatingSystem.IsLinux() && ScreenServer.IsInstalled)
            StartServer();
        Engine.Window.Open("Tests", Color.FromBytes(0x2f, 0xa7, 0xd3, 255));
    }

    static void Show(bool open)
    {
        Engine.Window.IsOpen = Graphics.IsReady = open;
        Screen.SetSize((int)Screen.DesignSize.X, (int)Screen.DesignSize.Y);
    }

    static void StartServer()
    {
        // The gallery's widest pictures need more room than the tests of the window and the pointer reckon with.
        Server = new ScreenServer(GalleryPictures.AreWanted ? GalleryVisit.Shapes.Max(shape => shape.Width) : 1920, 1080);

        // The runtime keeps its own copy of the environment; the window system looks at the real one.
        SetEnvironment("DISPLAY", Server.Display, 1);
        SetEnvironment("SDL_VIDEO_DRIVER", "x11", 1);

        // Where no message bus runs, the window system would start one for this screen, and that would keep it open for ever.
        SetEnvironment("DBUS_SESSION_BUS_ADDRESS", "disabled:", 0);
    }

    [DllImport("libc", EntryPoint = "setenv")]
    static extern int SetEnvironment(string name, string value, int overwrite);
}

/// <summary>A test that needs a window. It is passed over, with the reason, where there can be none; in CI it fails.</summary>
public class WindowFactAttribute : FactAttribute
{
    public WindowFactAttribute() => SkipFor(VirtualScreen.Missing);

    protected void SkipFor(string? reason)
    {
        if (Environment.GetEnvironmentVariable("CI") == null)
            Skip ??= reason;
    }
}

/// <summary>A test that needs a window, and a mouse and keyboard that work it from outside.</summary>
public class RealInputFactAttribute : WindowFactAttribute
{
    public RealInputFactAttribute() => SkipFor(ScreenServer.CanBeOperated ? null : "Real input takes the programs Xvfb, xdotool and openbox.");
}
