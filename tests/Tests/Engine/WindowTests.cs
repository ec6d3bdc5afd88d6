/*
 * Checks the window's size and full screen, the picture without a scene, which links are refused,
 * and the clock of a pause that is run afterwards. The first two tests need a window and run
 * inside InWindow. The others call static methods directly.
 */
using System.Numerics;

namespace Tests;

public class WindowTests : WindowTest
{
    [WindowFact]
    public void SizeAndFullScreenShowWithTheNextPictures() => InWindow(() =>
    {
        // A real screen has a size of its own.
        var display = Engine.Window.DisplaySize;
        if (VirtualScreen.Server != null)
            Assert.Equal(new Vector2(1920, 1080), display);
        Engine.Window.SetMode(1280, 720, fullScreen: false);
        Assert.Equal((1280, 720), Settle());
        Engine.Window.SetMode(0, 0, fullScreen: true);
        Assert.Equal(((int)display.X, (int)display.Y, true), (Settle().Width, Settle().Height, Engine.Window.IsFullScreen));
        Engine.Window.SetMode(1024, 576, fullScreen: false);
        Assert.Equal((1024, 576), Settle());
        Assert.False(Engine.Window.IsFullScreen);

        // Shows ten pictures before it reads the size, because a new mode needn't be in force
        // right after SetMode.
        static (int Width, int Height) Settle()
        {
            for (var i = 0; i < 10; i++)
                Engine.Window.Show();
            return (Screen.Width, Screen.Height);
        }
    });

    [WindowFact]
    public void AWindowWithoutASceneShowsTheSea() => InWindow(() =>
    {
        Camera.Object.Destroy();
        Assert.InRange(Draw("sea")[960, 540].B, 0.7f, 0.95f);
        Assert.Empty(Errors);
    });

    [Fact]
    public void OnlyWebAndMailAddressesAreOpened()
    {
        var refused = new List<string>();
        void Listen(string text, string trace, LogKind kind) => refused.Add(text);
        Log.Written += Listen;
        foreach (var address in (string[])["https://example.com/a?b=c", "mailto:help@example.com", "file:///etc/passwd", "notes.txt", "javascript:alert(1)", ""])
            Engine.Window.OpenLink(address);
        Log.Written -= Listen;
        // The web and the mail address pass, and each of the other four, the empty one included,
        // is logged once.
        Assert.Equal(4, refused.Count);
    }

    [Fact]
    public void SleepIsAPauseThatBeganInThePast()
    {
        var (before, during) = (Time.UtcNow, DateTime.MaxValue);
        Time.RunEarlier(TimeSpan.FromMinutes(5), () => during = Time.UtcNow);
        // The clock runs on between the two readings, so the gap can only be a little under 5
        // minutes. The MaxValue set before makes the check fail if the action never ran.
        Assert.InRange((before - during).TotalMinutes, 4.9, 5);
        Assert.True(Time.UtcNow >= before);
    }
}
