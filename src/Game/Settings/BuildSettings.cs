using System.Globalization;

namespace VazuZududuv;

/// <summary>Which build this is, and for whom it was made.</summary>
public class BuildSettings : DataAsset
{
    [Field] List<string> balanceNames = [];
    [Field] List<string> balanceIDs = [];
    [Field] string balance = "";
    [Field] int majorVersion;
    [Field] int minorVersion;
    [Field] int fixVersion;
    [Field] int bundleVersion;
    [Field] bool production = true;
    [Field] bool debug;

    public int MajorVersion => majorVersion;
    public int MinorVersion => minorVersion;
    public int FixVersion => fixVersion;
    public int BundleVersion => bundleVersion;
    public bool IsProduction => production && !IsDevelopmentProgram;

    /// <summary>The cheats can be reached.</summary>
    public bool IsDebug => debug || !IsProduction;

    /// <summary>The program was compiled for development, which stands for <c>"production": false</c>.</summary>
    public static bool IsDevelopmentProgram { get; set; }

    public static void Forget() => IsDevelopmentProgram = false;

    public static int GetVersionInt(int major, int minor, int fix) => major * 1_000_000 + minor * 1_000 + fix;

    /// <summary>The version number in the older form, which early saves still carry.</summary>
    public static int GetOldVersionInt(int major, int minor) => major * 10_000 + minor;

    public int GetVersionInt() => GetVersionInt(majorVersion, minorVersion, fixVersion);

    public string GetVersionString() => string.Create(CultureInfo.InvariantCulture, $"{majorVersion}.{minorVersion}.{fixVersion}");

    /// <summary>What the server calls the design data of this build.</summary>
    public string GetBalanceID() =>
        balanceNames.IndexOf(balance) is var index && index >= 0 && index < balanceIDs.Count
            ? balanceIDs[index]
            : throw new InvalidOperationException("No balance ID");

    /// <summary>Reads "2", "2.7" or "2.7.13". What can't be read behind the first dot counts as 0.</summary>
    public static bool TryParseVersion(string version, out int major, out int minor, out int fix)
    {
        (minor, fix) = (0, 0);
        var parts = version.Split('.');
        if (!int.TryParse(parts[0], CultureInfo.InvariantCulture, out major))
            return false;
        if (parts.Length > 1)
            int.TryParse(parts[1], CultureInfo.InvariantCulture, out minor);
        if (parts.Length > 2)
            int.TryParse(parts[2], CultureInfo.InvariantCulture, out fix);
        return true;
    }
}
