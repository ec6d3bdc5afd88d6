namespace LocalServer;

/// <summary>
/// Requests wait here instead of on a thread. A device has one at work at a time, so a flood of them keeps mostly its own
/// sender waiting.
/// </summary>
sealed class Turns
{
    /// <summary>The database has one at a time. The others read and write JSON meanwhile.</summary>
    const int MostAtWork = 4;

    readonly SemaphoreSlim _places = new(MostAtWork);

    /// <summary>The end of each device's newest request.</summary>
    readonly Dictionary<string, Task> _newest = [];

    /// <param name="cancel">Whoever has gone by then gets no turn.</param>
    public async Task<T> TakeAsync<T>(string device, Func<T> work, CancellationToken cancel)
    {
        var end = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Task earlier;
        lock (_newest)
            (earlier, _newest[device]) = (_newest.GetValueOrDefault(device, Task.CompletedTask), end.Task);
        try
        {
            await earlier;
            await _places.WaitAsync(cancel);
            try
            {
                return work();
            }
            finally
            {
                _places.Release();
            }
        }
        finally
        {
            lock (_newest)
                if (_newest[device] == end.Task)
                    _newest.Remove(device);
            end.SetResult();
        }
    }
}
