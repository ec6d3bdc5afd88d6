namespace VazuZududuv;

/// <summary>
/// The best guess at the server's time. Until the server has told it, it gains what the device's clock gains. When that
/// one is set back, this one keeps the difference, so it neither runs backwards nor stands still.
/// </summary>
sealed class SteadyClock
{
    /// <summary>The device's clock and its counter never agree exactly. Only a larger difference means that the clock was set.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(2);

    DateTime _time = Time.UtcNow;
    long _ticks = Time.TickCount;
    bool _isFromServer;

    /// <summary>How far this clock is ahead of the device's, as of the last reading.</summary>
    public TimeSpan Lead { get; private set; }

    public DateTime Now
    {
        get
        {
            var (ticks, device) = (Time.TickCount, Time.UtcNow);
            _time += Since(_ticks, ticks);
            _ticks = ticks;

            // Some counters stand still while the device sleeps.
            if (!_isFromServer && device + Lead > _time)
                _time = device + Lead;
            else if ((_time - device - Lead).Duration() > Tolerance)
                Lead = _time - device;
            return _time;
        }
    }

    /// <summary>Goes on from a reading of an earlier run, by the time that the game was closed.</summary>
    public void Resume(DateTime time, TimeSpan lead, long ticks)
    {
        (_time, Lead, _ticks, _isFromServer) = (time, lead, Time.TickCount, false);

        // The clock was set back meanwhile. The counter still tells the least time that has passed.
        if (Time.UtcNow + lead < time)
            _time += Since(ticks, _ticks);
    }

    /// <summary>Takes the server's time. From now on nothing that is done to the device's clock matters.</summary>
    public void Set(DateTime serverTime) => (_time, _ticks, _isFromServer) = (serverTime, Time.TickCount, true);

    /// <summary>The counter begins anew with the device.</summary>
    static TimeSpan Since(long ticks, long now) => TimeSpan.FromMilliseconds(Math.Max(now - ticks, 0));
}
