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
}
