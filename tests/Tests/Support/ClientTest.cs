using Valdrix;

namespace Tests;

/// <summary>The client library and a server without a game, on a line that the test can spoil. The server counts for whoever asks it to.</summary>
public abstract class ClientTest : StageTest
{
    protected const double FrameTime = 0.05;

    protected readonly BadLine _line = new();
    protected readonly TestServer _server;
    protected readonly OtherPlayer _ada;

    /// <summary>The device's clock.</summary>
    protected DateTime _now = ServerBase.LongToDateTime(1_800_000_000);

    /// <summary>How often "add" to "tally" was done.</summary>
    protected int _tally;

    long _ticks;

    protected ClientTest()
    {
        Time.UseClock(() => _now, () => _ticks);
        (ServerBase.EncryptKey, ServerBase.EncryptIv) = (Convert.ToBase64String(new byte[32]), Convert.ToBase64String(new byte[16]));
        _server = new TestServer(_line) { Clock = () => _now };
        _server.Server.Routes.Add("add", "tally", _ => new { tally = ++_tally });
        _server.Server.Routes.Add("read", "tally", _ => new { tally = _tally });
        ServerBase.Gateway = _server.Gateway;
        _ada = new OtherPlayer("Ada", Frame);
    }

    protected void Frame()
    {
        Pass(FrameTime);
        Stage.Step(FrameTime);
        _server.WaitForTransfers();
    }

    /// <summary>Time goes by between two frames.</summary>
    protected void Pass(double seconds) => (_now, _ticks) = (_now.AddSeconds(seconds), _ticks + (long)Math.Round(seconds * 1000));

    protected void Wait(double seconds)
    {
        for (var i = 0; i < seconds / FrameTime; i++)
            Frame();
    }

    /// <summary>Frames in which the clock stands still, for what takes real time and must not run into a time-out.</summary>
    protected static void Until(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Stage.Step(0);
        return condition();
    }, TimeSpan.FromSeconds(30)));

    public override void Dispose()
    {
        base.Dispose();
        _server.Dispose();
        GC.SuppressFinalize(this);
        Assert.Empty(Errors);
    }
}
