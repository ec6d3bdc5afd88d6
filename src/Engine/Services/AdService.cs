namespace Engine;

/// <summary>
/// Stands in for the service that finds ads and pays for their being shown. Its ads are the short films that come with the
/// game; nobody pays for them and nothing leaves the machine. Like a real one it answers later, but always on the main thread.
/// </summary>
public sealed class AdService
{
    /// <summary>Comes with a description of the set-up.</summary>
    public event Action<string>? Initialized;
    public event Action<AdError>? InitializationFailed;
    public event Action<AdImpression?>? ImpressionDataReady;

    /// <summary>Off, every load fails as it does when nobody has an ad to give.</summary>
    public bool HasAds { get; set; } = true;

    static bool HasFilms => Assets.Has(FilmScreen.Template);

    public void Initialize(string appKey, string? userId) => Delay.NextFrame(() =>
    {
        if (HasFilms)
            Initialized?.Invoke($"short films for app \"{appKey}\" and user \"{userId}\"");
        else
            InitializationFailed?.Invoke(AdError.NotInstalled);
    });

    public void ValidateIntegration() => Log.Info($"Ads: {(HasFilms ? "short films stand in for them" : AdError.NotInstalled.Message)}.");

    public AdUnit CreateUnit(AdFormat format, string adUnitId) => new(this, format, adUnitId);

    public void ReportImpression(AdImpression? impression) => ImpressionDataReady?.Invoke(impression);
}
