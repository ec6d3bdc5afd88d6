using System.Diagnostics;
using System.Text;
using Common;

namespace Tests;

/// <summary>
/// Does nothing but save, in a process of its own: the home world and an island that both carry the number of the save.
/// Says each number when its save is done.
/// </summary>
sealed class SavingProcess : IDisposable
{
    public const string Island = "reef";

    readonly Process _process;

    public SavingProcess(string folder, long first)
    {
        var host = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        _process = Process.Start(new ProcessStartInfo(host, [typeof(SavingProcess).Assembly.Location, folder, first.ToString()]) { RedirectStandardOutput = true })!;
    }

    /// <summary>Ends it the hard way some time after its first save; gives the last one that it had done.</summary>
    public async Task<long> KillAfter(double milliseconds)
    {
        var last = long.Parse(await _process.StandardOutput.ReadLineAsync() ?? throw new InvalidOperationException("It doesn't begin to save."));
        await Task.Delay(TimeSpan.FromMilliseconds(milliseconds));
        _process.Kill();
        while (await _process.StandardOutput.ReadLineAsync() is { } line)
            last = long.TryParse(line, out var number) ? number : last;
        await _process.WaitForExitAsync();
        return last;
    }

    public void Dispose() => _process.Dispose();

    static void Main(string[] args)
    {
        DataFolder.Open(args[0]);
        using var output = Console.OpenStandardOutput();
        for (var number = long.Parse(args[1]); ; number++)
        {
            SaveFiles.Write([(Game.HomeIslandName, CreateFile(number)), (Island, CreateFile(number))]);
            output.Write(Encoding.ASCII.GetBytes($"{number}\n"));
        }
    }

    static PooledMemoryStream CreateFile(long number)
    {
        var file = new PooledMemoryStream();
        file.Write(Encoding.ASCII.GetBytes($"{{\"IncrementalVersion\":{number},\"objects\":{{\"Unknown\":[\"{new string('x', 200_000)}\"]}}}}"));
        return file;
    }
}
