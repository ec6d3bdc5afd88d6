namespace Tests;

/// <summary>Moves the device to another time zone until it is disposed of.</summary>
public sealed class TimeZones : IDisposable
{
    readonly string? _own = Environment.GetEnvironmentVariable("TZ");

    public TimeZones(string zone) => LiveIn(zone);

    public static void LiveIn(string? zone)
    {
        Environment.SetEnvironmentVariable("TZ", zone);
        TimeZoneInfo.ClearCachedData();
    }

    public void Dispose() => LiveIn(_own);
}
