using System.Runtime.InteropServices;
using Microsoft.Win32;

namespace Engine;

/// <summary>
/// Turns Ctrl-C, a terminal that is closed and a user who logs off into a request to end, so that the program can save
/// first. Dispose it when that is done.
/// </summary>
sealed class EndSignals : IDisposable
{
    /// <summary>A program that has not ended after this long hangs, and the signal takes its usual course.</summary>
    static readonly TimeSpan _patience = TimeSpan.FromSeconds(20);

    readonly TaskCompletionSource _ended = new();
    readonly Action _askToEnd;
    readonly PosixSignalRegistration[] _registrations;

    public EndSignals(Action askToEnd)
    {
        _askToEnd = askToEnd;

        // Windows ends the process as soon as this returns, if its console was closed.
        _registrations = Array.ConvertAll([PosixSignal.SIGINT, PosixSignal.SIGHUP, PosixSignal.SIGTERM],
            kind => PosixSignalRegistration.Create(kind, signal => signal.Cancel = End()));

        // It tells only windows, on a thread of their own, that the user logs off, and ends the process when they have all answered.
        if (OperatingSystem.IsWindows())
            SystemEvents.SessionEnded += EndWithSession;
    }

    void EndWithSession(object sender, SessionEndedEventArgs e) => End();

    /// <summary>True when the program has ended in time.</summary>
    bool End()
    {
        _askToEnd();
        return _ended.Task.Wait(_patience);
    }

    public void Dispose()
    {
        _ended.SetResult();
        foreach (var registration in _registrations)
            registration.Dispose();
        if (OperatingSystem.IsWindows())
            SystemEvents.SessionEnded -= EndWithSession;
    }
}
