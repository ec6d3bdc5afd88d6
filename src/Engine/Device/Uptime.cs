using System.Runtime.InteropServices;

namespace Engine;

/// <summary>How long the machine has been on, sleep included. The runtime's own counter may stand still in sleep.</summary>
static class Uptime
{
    const int LinuxBootTime = 7;
    const int MacMonotonic = 6;

    readonly record struct TimeSpec(nint Seconds, nint Nanoseconds);

    public static long Milliseconds
    {
        get
        {
            if (OperatingSystem.IsWindows())
                return (long)GetTickCount();
            return GetTime(OperatingSystem.IsMacOS() ? MacMonotonic : LinuxBootTime, out var time) == 0
                ? time.Seconds * 1000L + time.Nanoseconds / 1_000_000
                : Environment.TickCount64;
        }
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int GetTime(int clock, out TimeSpec time);

    [DllImport("kernel32", EntryPoint = "GetTickCount64")]
    static extern ulong GetTickCount();
}
