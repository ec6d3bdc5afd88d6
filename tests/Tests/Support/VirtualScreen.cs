using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Runtime.ExceptionServices;

namespace Tests;

/// <summary>
/// The screen for tests that look at pictures. On Linux it is one that nobody sees, started with the first such test and
/// ended with the process; all tests share one window on it.
/// </summary>
public static class VirtualScreen
{
    const string Server = "Xvfb";
    const string Hand = "xdotool";

    static readonly BlockingCollection<Action> _work = [];
    static bool _works;
    static bool _wasOpened;
    static string? _display;

    /// <summary>Why there can be no window here; null when there can.</summary>
    public static string? Missing { get; } = FindObstacle();

    static string? FindObstacle()
    {
        if (OperatingSystem.IsMacOS())
            return "macOS opens windows only from a program's first thread, which the test runner keeps for itself.";
        if (!OperatingSystem.IsLinux() || HasServer || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 })
            return null;
        return $"There is no screen, and no virtual one can be started: the program {Server} is missing (package \"xvfb\").";
    }

    /// <summary>Why nothing can move the mouse and strike keys here; null when something can.</summary>
    public static string? MissingHand => HasServer && IsInstalled(Hand) ? null : $"Real input takes the programs {Server} and {Hand}.";

    static bool HasServer => IsInstalled(Server);

    static bool IsInstalled(string program) => (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':').Any(folder => File.Exists(Path.Combine(folder, program)));

    /// <summary>Works mouse and keyboard of the screen with commands of xdotool, and waits until they are carried out.</summary>
    public static void Operate(string commands)
    {
        using var hand = Process.Start(new ProcessStartInfo(Hand, commands) { Environment = { ["DISPLAY"] = _display, ["LC_ALL"] = "C.UTF-8" } })!;
        hand.WaitForExit();
        Assert.Equal(0, hand.ExitCode);
    }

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
        if (OperatingSystem.IsLinux() && HasServer)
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
        // The server picks a free number itself, and ends when its last window is gone, however the tests end.
        var start = new ProcessStartInfo(Server, "-displayfd 1 -terminate -nolisten tcp -screen 0 1920x1080x24") { RedirectStandardOutput = true, RedirectStandardError = true };
        var server = Process.Start(start)!;
        var number = server.StandardOutput.ReadLine() ?? throw new InvalidOperationException($"{Server} does not start: {server.StandardError.ReadToEnd()}");
        server.BeginErrorReadLine();

        // The runtime keeps its own copy of the environment; the window system looks at the real one.
        SetEnvironment("DISPLAY", ":" + number, 1);
        SetEnvironment("SDL_VIDEO_DRIVER", "x11", 1);
        _display = ":" + number;
    }

    [DllImport("libc", EntryPoint = "setenv")]
    static extern int SetEnvironment(string name, string value, int overwrite);
}

/// <summary>A test that needs a window. It is passed over, with the reason, where there can be none.</summary>
public sealed class WindowFactAttribute : FactAttribute
{
    public WindowFactAttribute() => Skip = VirtualScreen.Missing;
}

/// <summary>A test that needs a window, and a mouse and keyboard that work it from outside.</summary>
public sealed class RealInputFactAttribute : FactAttribute
{
    public RealInputFactAttribute() => Skip = VirtualScreen.MissingHand;
}
