using System.Diagnostics;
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
        _player.WaitFor(() => Game.Server is { CanUpload: true } && Game.Server.GetIsAlive());
        Assert.True(shared.Stop());
    }

    [Fact]
    public void It_says_in_one_sentence_that_its_file_is_damaged()
    {
        var file = Path.Combine(_player.DataPath, "server.db");
        Directory.CreateDirectory(_player.DataPath);
        File.WriteAllText(file, new string('?', 2000));
        string[] arguments = [Path.Combine(AppContext.BaseDirectory, "LocalServer.dll"), "--data", file, "--content", ContentFolder.Path];
        using var program = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardError = true })!;
        Assert.StartsWith($"The server can't use its file \"{file}\": ", Assert.Single(program.StandardError.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries)));
    }
}
