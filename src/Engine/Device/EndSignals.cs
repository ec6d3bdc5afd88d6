using System.Runtime.InteropServices;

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
    readonly PosixSignalRegistration[] _registrations;

    public EndSignals(Action askToEnd)
    {
        _registrations = Array.ConvertAll([PosixSignal.SIGINT, PosixSignal.SIGHUP, PosixSignal.SIGTERM], kind => PosixSignalRegistration.Create(kind, signal =>
        {
            askToEnd();

            // Windows ends the process as soon as this returns, if its console was closed.
            signal.Cancel = _ended.Task.Wait(_patience);
        }));
    }

    public void Dispose()
    {
        _ended.SetResult();
        foreach (var registration in _registrations)
            registration.Dispose();
    }
}
