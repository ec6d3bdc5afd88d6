namespace Engine;

/// <summary>
/// Loads and shows the ads of one format, one at a time. A film that is seen to its end goes loaded, displayed, impression,
/// rewarded, closed; one that is closed early lacks the reward. Showing uses the ad up. Only rewarded ads can be had.
/// </summary>
public sealed class AdUnit(AdService service, AdFormat format, string adUnitId)
{
    const string Network = "short_films";

    readonly List<(AdEvent Event, Action<AdNotice> Handler)> _handlers = [];
    AdInfo? _loaded;
    IDisposable? _loading;

    /// <summary>The films take turns, beginning with any.</summary>
    int _turn = (int)(Time.UtcNow.Ticks / TimeSpan.TicksPerMinute % 60);

    public bool IsReady => _loaded != null;

    public void On(AdEvent adEvent, Action<AdNotice> handler) => _handlers.Add((adEvent, handler));

    /// <summary>Tells the handlers, in the order in which they were added.</summary>
    public void Send(AdEvent adEvent, AdNotice notice)
    {
        foreach (var (_, handler) in _handlers.FindAll(entry => entry.Event == adEvent))
            handler(notice);
    }

    public void Load() => _loading ??= Delay.NextFrame(() =>
    {
        _loading = null;
        _loaded = service.HasAds && format == AdFormat.Rewarded ? new AdInfo("REWARDED", Network, null, Revenue: 0) : null;
        Send(IsReady ? AdEvent.Loaded : AdEvent.LoadFailed, new AdNotice(_loaded, IsReady ? null : AdError.NoFill));
    });

    public void Show(string? placement)
    {
        var info = _loaded == null ? null : _loaded with { Placement = placement };
        _loaded = null;
        if (info == null || !FilmScreen.TryPlay(_turn++, isSeenWhole => End(info, isSeenWhole)))
        {
            Send(AdEvent.DisplayFailed, new AdNotice(info, info == null ? AdError.NotLoaded : AdError.NotInstalled));
            return;
        }
        Send(AdEvent.Displayed, new AdNotice(info));
        service.ReportImpression(new AdImpression(info.Revenue, adUnitId, "rewarded", Guid.NewGuid().ToString("N"), Network, placement ?? "", info.Format));
    }

    void End(AdInfo info, bool isSeenWhole)
    {
        if (isSeenWhole)
            Send(AdEvent.Rewarded, new AdNotice(info, Reward: "film"));
        Send(AdEvent.Closed, new AdNotice(info));
    }

    public void Destroy()
    {
        _loading?.Dispose();
        _handlers.Clear();
        (_loading, _loaded) = (null, null);
    }
}
