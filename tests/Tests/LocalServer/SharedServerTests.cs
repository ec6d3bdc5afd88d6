using System.Diagnostics;
using Valdrix;

namespace Tests;

/// <summary>The shared server as a program of its own.</summary>
public sealed class SharedServerTests : PlayerTest
{
    [Fact]
    public void It_stops_without_waiting_for_those_who_play()
    {
        // Windows has no signal that asks a program to end.
        if (OperatingSystem.IsWindows())
            return;
        var folder = Directory.CreateTempSubdirectory("kovane-shared-");
        string[] arguments = [Path.Combine(AppContext.BaseDirectory, "LocalServer.dll"), "--urls", "http://127.0.0.1:0", "--data", Path.Combine(folder.FullName, "server.db"), "--content", ContentFolder.Path];
        using var program = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        try
        {
            const string Word = "Now listening on: ";
            string line;
            do
                line = program.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The server has ended.");
            while (!line.Contains(Word));

            _player.Start();
            using var shared = ServerBase.Gateway = new Gateway(new Uri(line.Split(Word)[1])) { IsShared = true };
            _player.Answer(_player.WaitFor<GDPRDialog>(), "applyButton");
            _player.WaitFor(() => Game.Server is { CanUpload: true } && Game.Server.GetIsAlive());

            using var stop = Process.Start("kill", $"{program.Id}");
            Assert.True(program.WaitForExit(TimeSpan.FromSeconds(15)));
        }
        finally
        {
            program.Kill();
            program.WaitForExit();
            folder.Delete(recursive: true);
        }
    }
}
