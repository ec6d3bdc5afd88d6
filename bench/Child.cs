using System.Diagnostics;

namespace Bench;

/// <summary>Runs a probe in a fresh process, for what is slow only the first time.</summary>
static class Child
{
    /// <summary>The numbers of the last line that it prints.</summary>
    public static double[] Run(params string[] arguments)
    {
        var host = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        using var process = Process.Start(new ProcessStartInfo(host, [typeof(Child).Assembly.Location, .. arguments]) { RedirectStandardOutput = true })!;
        var line = process.StandardOutput.ReadToEnd().TrimEnd().Split('\n')[^1];
        process.WaitForExit();
        return Array.ConvertAll(line.Split(' '), double.Parse);
    }
}
