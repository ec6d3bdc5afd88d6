using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Bench;

/// <summary>The time that this thread has worked, which a busy machine disturbs far less than the clock.</summary>
static class Cpu
{
    const int ThreadClock = 3;

    /// <summary>In milliseconds. Only Linux counts finely enough; elsewhere it is the clock.</summary>
    public static double Now
    {
        get
        {
            if (!OperatingSystem.IsLinux())
                return Stopwatch.GetElapsedTime(0).TotalMilliseconds;
            _ = GetTime(ThreadClock, out var time);
            return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
        }
    }

    /// <summary>The same of all threads.</summary>
    public static double OfProcess => Environment.CpuUsage.TotalTime.TotalMilliseconds;

    public static double Time(Action work)
    {
        var start = Now;
        work();
        return Now - start;
    }

    public static double Median(this IEnumerable<double> times)
    {
        var sorted = times.Order().ToList();
        return sorted[sorted.Count / 2];
    }

    readonly record struct Moment(long Seconds, long Nanoseconds);

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int GetTime(int clock, out Moment time);
}
