namespace Engine;

static class TouchScreen
{
    const string DeviceList = "/proc/bus/input/devices";
    const string Properties = "B: PROP=";

    /// <summary>The property of a device that is touched where the picture is.</summary>
    const int Direct = 2;

    /// <summary>Linux lists one among its input devices. Other systems are not asked.</summary>
    public static bool IsListed()
    {
        try
        {
            return OperatingSystem.IsLinux()
                && File.ReadLines(DeviceList).Any(static line => line.StartsWith(Properties) && (Convert.ToInt64(line.Split('=', ' ')[^1], 16) & Direct) != 0);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
