using System.Diagnostics;
using Valdrix;

namespace Tests;

/// <summary>The shared server as a program of its own, with a new file. Not for Windows, which has no signal that asks a program to end.</summary>
public sealed class ServerProgram : IDisposable
{
    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("kovane-shared-");
    readonly Process _program;

    /// <param name="mostKilobytes">No file of its can be larger, as on a disk that is full then. It says so in each reply, and not here.</param>
    public ServerProgram(int? mostKilobytes = null)
    {
        var limit = mostKilobytes == null ? "" : $"exec 2>/dev/null; trap '' XFSZ; ulimit -f {mostKilobytes}; export DOTNET_EnableWriteXorExecute=0; ";

        // As behind a proxy, so a test can say from which address it asks.
        string[] arguments =
        [
            Path.Combine(AppContext.BaseDirectory, "LocalServer.dll"), "--urls", "http://127.0.0.1:0", "--ForwardedHeaders_Enabled", "true",
            "--data", Path.Combine(_folder.FullName, "server.db"), "--content", ContentFolder.Path,
        ];
        _program = Process.Start(new ProcessStartInfo("bash", ["-c", limit + "exec dotnet \"$@\"", "bash", .. arguments]) { RedirectStandardOutput = true })!;
        const string Word = "Now listening on: ";
        string line;
        do
            line = _program.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The server has ended.");
        while (!line.Contains(Word));
        Gateway = new Gateway(new Uri(line.Split(Word)[1])) { IsShared = true };
    }

    public Gateway Gateway { get; }

    /// <summary>Asks it to end. False when it takes its time.</summary>
    public bool Stop()
    {
        _program.Send(Signal.Terminate);
        return _program.WaitForExit(TimeSpan.FromSeconds(15));
    }

    /// <summary>What it has said since it began to serve. Only after its end.</summary>
    public string ReadLog() => _program.StandardOutput.ReadToEnd();

    public void Dispose()
    {
        Gateway.Dispose();
        _program.Kill();
        _program.WaitForExit();
        _program.Dispose();
        _folder.Delete(recursive: true);
    }
}
