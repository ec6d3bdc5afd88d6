/*
 * Runs the server as a separate process and checks how it ends. One test connects a player and
 * then asks the program to stop. The other starts it with one bad argument after a set of good
 * ones, and expects a single line on the error stream, nothing on the output and exit code 1.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Valdrix;

namespace Tests;

/// <summary>The shared server as a program of its own.</summary>
public sealed class SharedServerTests : PlayerTest
{
    [Fact]
    public void It_stops_without_waiting_for_those_who_play()
    {
        if (OperatingSystem.IsWindows())
            return;
        _player.Start();
        using var shared = new ServerProgram();
        ServerBase.Gateway = shared.Gateway;
        _player.Answer(_player.WaitFor<GDPRDialog>(), "applyButton");
        // The player has to be connected before the stop, or there would be nobody for the server
        // to wait for.
        _player.WaitFor(() => Game.Server is { CanUpload: true } && Game.Server.GetIsAlive());
        Assert.True(shared.Stop());
    }

    /// <summary>In the arguments {0} is a file that is neither a database nor a certificate, and {1} a port that is taken.</summary>
    [Theory]
    [InlineData("The server can't use its file ", "--data", "{0}")]
    [InlineData("The server can't use its file ", "--data", "{0}/server.db")]
    [InlineData("There is no built content in ", "--content", "{0}")]
    [InlineData("The server can't listen on ", "--urls", "http://127.0.0.1:{1}")]
    [InlineData("The server can't listen on ", "--urls", "http://127.0.0.1:99999")]
    [InlineData("The server can't listen on ", "--urls", "http://192.0.2.1:5718")]
    [InlineData("The server can't listen on ", "--urls", "127.0.0.1")]
    [InlineData("The server can't listen on ", "--urls", "https://127.0.0.1:0", "--Kestrel:Certificates:Default:Path", "{0}")]
    [InlineData("The server can't listen on ", "--urls", "https://127.0.0.1:0", "--Kestrel:Certificates:Default:Path", "{0}.pem")]
    public void It_says_in_one_sentence_why_it_cant_start(string sentence, params string[] arguments)
    {
        var file = Path.Combine(_player.DataPath, "damaged");
        Directory.CreateDirectory(_player.DataPath);
        // 2000 question marks are neither a SQLite header nor a certificate. As this is a file,
        // "{0}/server.db" asks for a path beneath something that is no folder.
        File.WriteAllText(file, new string('?', 2000));
        // Port 0 lets the system choose a free port. The listener holds it until the test ends, so
        // the program is sure to find it taken.
        using var taken = new TcpListener(IPAddress.Loopback, 0);
        taken.Start();
        string[] usual = [Path.Combine(AppContext.BaseDirectory, "LocalServer.dll"), "--data", Path.Combine(_player.DataPath, "server.db"), "--content", ContentFolder.Path];
        // The case's arguments follow the usual ones, because the later of two values for the same
        // key wins in .NET's command line configuration. All else stays valid, so the sentence can
        // only concern the argument under test.
        var start = new ProcessStartInfo("dotnet", [.. usual, .. arguments.Select(argument => string.Format(argument, file, ((IPEndPoint)taken.LocalEndpoint).Port))])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        using var program = Process.Start(start)!;

        // One that starts all the same would never end.
        if (!program.WaitForExit(TimeSpan.FromMinutes(1)))
            program.Kill();
        Assert.Empty(program.StandardOutput.ReadToEnd());
        // Dropping empty entries removes the one after the final line break. Single then fails on
        // silence as well as on a stack trace of several lines.
        Assert.StartsWith(sentence, Assert.Single(program.StandardError.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries)));
        Assert.Equal(1, program.ExitCode);
    }
}
