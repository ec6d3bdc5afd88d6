using System.Reflection;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Reports;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Perfolizer.Horology;

namespace Bench;

/// <summary>The limit of a benchmark's median, in "ms", "µs", "ns" or "floors": times the baseline of its class.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class AtMostAttribute(double limit, string unit) : Attribute
{
    public double Limit => limit;
    public string Unit => unit;
}

/// <summary>Runs benchmarks briefly, in this process and by CPU time, and holds them against their limits. Those whose memory is watched may allocate nothing.</summary>
static class Benchmarks
{
    /// <summary>In bytes. What other threads allocate is counted too, and comes to a few bytes a call.</summary>
    const int SmallestObject = 24;

    public static void Run(params Type[] types)
    {
        var job = Job.Default.WithToolchain(InProcessEmitToolchain.Instance).WithClock(new ThreadClock())
            .WithIterationTime(TimeInterval.FromMilliseconds(100)).WithWarmupCount(8).WithIterationCount(9);
        foreach (var summary in BenchmarkRunner.Run(types, ManualConfig.CreateMinimumViable().AddJob(job).WithOptions(ConfigOptions.DisableLogFile).WithArtifactsPath("artifacts/bench")))
            Judge(summary);
    }

    static void Judge(Summary summary)
    {
        var floor = summary.Reports.Single(report => report.BenchmarkCase.Descriptor.Baseline).ResultStatistics!.Median;
        foreach (var report in summary.Reports)
        {
            var (name, time) = (report.BenchmarkCase.Descriptor.DisplayInfo, report.ResultStatistics!.Median);
            if (report.BenchmarkCase.Descriptor.WorkloadMethod.GetCustomAttribute<AtMostAttribute>() is { } most)
                Limit.Tell(name, time / (most.Unit switch { "floors" => floor, "ms" => 1e6, "µs" => 1e3, _ => 1 }), most.Limit, most.Unit);
        }
        var watched = summary.Reports.Where(report => report.BenchmarkCase.Config.HasMemoryDiagnoser()).ToList();
        if (watched is [var first, ..])
            Limit.Tell($"  made by a call in {first.BenchmarkCase.Descriptor.Type.Name}", watched.Max(BytesOf) / SmallestObject, 0, "objects");

        static long BytesOf(BenchmarkReport report) => report.GcStats.GetBytesAllocatedPerOperation(report.BenchmarkCase)!.Value;
    }

    sealed class ThreadClock : IClock
    {
        public string Title => "CPU";
        public bool IsAvailable => true;
        public Frequency Frequency => Frequency.GHz;
        public long GetTimestamp() => (long)(Cpu.Now * 1e6);
    }
}
