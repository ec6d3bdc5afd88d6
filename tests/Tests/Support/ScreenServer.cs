using System.Diagnostics;

namespace Tests;

/// <summary>An X screen that nobody sees, with a mouse and a keyboard that a test can work.</summary>
public sealed class ScreenServer : IDisposable
{
    const string Program = "Xvfb";
    const string Hand = "xdotool";
    const string Manager = "openbox";

    readonly Process _process;

    /// <param name="options">What the server is told besides. Unless they say otherwise, it ends with its last window, however the tests end.</param>
    public ScreenServer(int width, int height, string options = "-terminate")
    {
        // The server picks a free number itself.
        _process = Process.Start(new ProcessStartInfo(Program, $"-displayfd 1 -nolisten tcp -screen 0 {width}x{height}x24 {options}")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        Display = ":" + (_process.StandardOutput.ReadLine() ?? throw new InvalidOperationException($"{Program} does not start: {_process.StandardError.ReadToEnd()}"));
        _process.BeginErrorReadLine();
    }

    public static bool IsInstalled => IsOnPath(Program);

    public static bool CanBeOperated => IsInstalled && IsOnPath(Hand) && IsOnPath(Manager);

    /// <summary>What programs need in the variable DISPLAY to appear on this screen.</summary>
    public string Display { get; }

    /// <summary>Carries out commands of xdotool, such as "mousemove 10 20 click 1", and waits for their end.</summary>
    public void Operate(string commands) => Assert.True(TryOperate(commands), $"{Hand} {commands}");

    /// <summary>False when that fails, as for a window that is not there yet.</summary>
    public bool TryOperate(string commands)
    {
        using var hand = Process.Start(new ProcessStartInfo(Hand, commands) { Environment = { ["DISPLAY"] = Display } })!;
        hand.WaitForExit();
        return hand.ExitCode == 0;
    }

    /// <summary>From now on windows have frames, and a window manager looks at every click first, as on a desktop. It ends with the screen.</summary>
    public void StartWindowManager()
    {
        using var manager = Process.Start(new ProcessStartInfo(Manager, ["--sm-disable", "--startup", "echo ready"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["DISPLAY"] = Display },
        })!;
        while (manager.StandardOutput.ReadLine() is not "ready" and var line)
            Assert.True(line != null, $"{Manager} does not start.");
    }

    public static bool IsOnPath(string program) => (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':').Any(folder => File.Exists(Path.Combine(folder, program)));

    /// <summary>Asks the server to end, so that it takes its socket with it.</summary>
    public void Dispose()
    {
        _process.Send(Signal.Terminate);
        _process.WaitForExit();
        _process.Dispose();
    }
}
