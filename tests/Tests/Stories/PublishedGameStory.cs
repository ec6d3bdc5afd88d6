using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Sockets;
using System.Numerics;
using System.Runtime.InteropServices;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>
/// The game as somebody gets it: published, started from another folder, and worked from outside with a real mouse.
/// The variable PUBLISHED_GAME names the program. Nothing here waits for a fixed time, so a slow machine only takes longer.
/// </summary>
public sealed class PublishedGameStory : IDisposable
{
    static readonly string? _program = Environment.GetEnvironmentVariable("PUBLISHED_GAME");
    static readonly TimeSpan _patience = TimeSpan.FromMinutes(5);
    static readonly Vector2 _display = new(1280, 720);

    const string SoundServer = "pulseaudio";

    /// <summary>The game opens with this share of the display's width and height.</summary>
    const float WindowShare = 0.75f;

    readonly string _home = Directory.CreateTempSubdirectory("kovane-published-").FullName;
    readonly ConcurrentQueue<string> _terminal = [];
    readonly List<Process> _started = [];
    readonly ScreenServer _screen;

    public PublishedGameStory() => _screen = new ScreenServer((int)_display.X, (int)_display.Y, $"-noreset -fbdir \"{_home}\"");

    [PublishedFact]
    public void A_new_player_clears_the_first_thistle_and_no_way_of_ending_loses_it()
    {
        try
        {
            PlayTwice();
        }
        catch (Exception failure)
        {
            throw new InvalidOperationException($"What the screen showed is in {SaveScreen()}", failure);
        }
    }

    void PlayTwice()
    {
        var (consent, thistle, price) = Rehearse();
        _screen.StartWindowManager();
        var sound = StartSoundServer();
        var game = Start(_screen.Display);
        ClickUntil("the consent", () => Read(GDPRDialog.ConsentFile).Length > 0, game, consent);
        WaitForIsland(game, visit: 1);

        // Any click hears a line, and the lesson that follows takes only the one that it asks for.
        ClickUntil("the thistle's price", () => Read("events.log").Contains("energy_spend"), game, thistle, price);
        WaitFor("the thistle's end", () => Read("events.log").Contains("\"reason\":\"thistle\""), game);

        CountQuickClicks(game);
        TurnAwayASecondCopy();
        Assert.DoesNotContain("sound device", Read("log.txt"));
        sound.Kill();
        WaitFor("the notice that the sound has gone", () => Read("log.txt").Contains("sound device has stopped"), game);
        End(game, Signal.Interrupt);

        // A sound server that is there and doesn't answer.
        File.Delete(SoundSocket);
        StartSoundServer().Send(Signal.Stop);
        game = Start(_screen.Display);
        WaitForIsland(game, visit: 2);
        Assert.Contains("The sound device doesn't answer", Read("log.txt"));
        End(game, Signal.HangUp);
        LookIntoTheSave();
    }

    [PublishedFact]
    public void Whoever_gets_the_game_reads_whose_work_is_in_it()
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(_program!))!;
        var notices = File.ReadAllText(Path.Combine(folder, "THIRD-PARTY-NOTICES.txt"));
        var libraries = (JObject)JObject.Parse(File.ReadAllText(Path.Combine(folder, "KovaneIsland.deps.json")))["libraries"]!;
        var packages = libraries.Properties().Where(library => (string?)library.Value["type"] == "package").Select(library => library.Name.Split('/')[0]);
        Assert.All(packages, package => Assert.Contains(package, notices));
        Assert.NotEmpty(Directory.GetFiles(Path.Combine(folder, "notices")));
    }

    /// <summary>Asks the game itself where the three clicks belong in its window, so that dialogs and island may look as they like.</summary>
    static (Vector2 Consent, Vector2 Thistle, Vector2 Price) Rehearse()
    {
        var window = _display * WindowShare;
        Screen.SetSize((int)window.X, (int)window.Y);
        using var player = new GamePlayer { FollowsTheStory = true, TakesLessons = true };
        player.Start();
        player.WaitFor(() => GamePlayer.Find<GDPRDialog>() != null);
        player.Wait(2);
        var button = GamePlayer.Find<GDPRDialog>()!.Object.GetAllInChildren<Button>().Single(button => button.Object.Name == "applyButton");
        var consent = PlaceOf(button.Object);
        player.Tap(button);

        player.WaitFor(() => GamePlayer.Line != null);
        player.Listen();
        Assert.True(FirstThistleStands);
        var thistle = PlaceOfHole();
        player.FollowStep();
        return (consent, thistle, PlaceOfHole());

        Vector2 PlaceOfHole()
        {
            player.Wait(3);
            return PlaceOf(Game.Gui!.TutorialDialog.Hole);
        }

        Vector2 PlaceOf(SceneObject element)
        {
            var place = EventSystem.PlaceOf(element);
            return place with { Y = window.Y - place.Y };
        }
    }

    static bool FirstThistleStands => GamePlayer.Things("thistle").Any(thing => thing.Match(out ObjectTag tag) && tag.Tag == "first_thistle");

    void LookIntoTheSave()
    {
        using var player = new GamePlayer { FollowsTheStory = true };
        Directory.CreateDirectory(player.DataPath);
        foreach (var file in Directory.GetFiles(PathOf("")))
            File.Copy(file, Path.Combine(player.DataPath, Path.GetFileName(file)));
        player.StartToIsland();
        Assert.False(FirstThistleStands);
        Assert.Equal(1, Held("experience"));
    }

    /// <summary>Clicks on the places in turn.</summary>
    void ClickUntil(string what, Func<bool> condition, Process game, params Vector2[] places)
    {
        var clicks = 0;
        WaitFor(what, () =>
        {
            var place = places[clicks++ % places.Length];
            _screen.TryOperate($"search --onlyvisible --name \"Kovane Island\" mousemove --window %1 {(int)place.X} {(int)place.Y} click --window 0 --delay 0 1");
            Thread.Sleep(500);
            return condition();
        }, game);
    }

    /// <summary>With a device that nobody hears. It ends before the game does, which must not wait for it.</summary>
    Process StartSoundServer()
    {
        var server = Process.Start(new ProcessStartInfo(SoundServer,
        [
            "-n", "--daemonize=no", "--use-pid-file=no", "--exit-idle-time=-1", "--log-level=error",
            "-L", "module-null-sink", "-L", $"module-native-protocol-unix socket={SoundSocket} auth-anonymous=1",
        ])
        {
            Environment = { ["PULSE_RUNTIME_PATH"] = _home, ["PULSE_STATE_PATH"] = _home },
        })!;
        _started.Add(server);
        WaitFor("the sound server", IsSoundServerListening, server);
        return server;
    }

    string SoundSocket => Path.Combine(_home, "sound");

    /// <summary>Its socket is there a moment earlier, and a game that comes then finds no sound device.</summary>
    bool IsSoundServerListening()
    {
        using var caller = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        try
        {
            caller.Connect(new UnixDomainSocketEndPoint(SoundSocket));
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    Process Start(string display, string language = "en_US")
    {
        // A shell that runs the tests in the background has told them, and all that they start, to ignore Ctrl-C.
        var game = Process.Start(new ProcessStartInfo("env", ["--default-signal", Path.GetFullPath(_program!)])
        {
            WorkingDirectory = _home,
            RedirectStandardError = true,
            Environment =
            {
                ["DISPLAY"] = display,
                ["XDG_DATA_HOME"] = _home,
                ["PULSE_SERVER"] = "unix:" + SoundSocket,
                ["LC_ALL"] = language + ".UTF-8",
                ["SDL_VIDEO_DRIVER"] = "x11",
                ["SDL_EVENT_LOGGING"] = "1",
            },
        })!;
        game.ErrorDataReceived += (_, line) => _terminal.Enqueue(line.Data ?? "");
        game.BeginErrorReadLine();
        _started.Add(game);
        return game;
    }

    void WaitForIsland(Process game, int visit)
    {
        WaitFor("the island", () => Read("events.log").AsSpan().Count("enter_game") >= visit && Read("save.json").Length > 0, game);
        WaitFor("a picture", () => ReadScreen().ToArray().Distinct().Count() > 10_000, game);
    }

    /// <summary>Under a window manager a click must not come twice. The right button does nothing in the game; the middle one marks the end.</summary>
    void CountQuickClicks(Process game)
    {
        _screen.Operate(string.Concat(Enumerable.Repeat("click --delay 0 5 click --repeat 5 --delay 10 3 ", 10)));
        WaitFor("the last click", () => _screen.TryOperate("click 2") && Count("button=2 state=released") > 0, game);

        // The window manager itself may drop a few of so quick a series.
        Assert.InRange(Count("MOUSE_WHEEL"), 1, 10);
        Assert.InRange(Count("button=3 state=pressed"), 1, 50);

        int Count(string text) => _terminal.Count(line => line.Contains(text));
    }

    void TurnAwayASecondCopy()
    {
        // Without a display there is no box that waits to be closed.
        var second = Start(display: "", "de_DE");
        WaitFor("the second copy's end", () => second.HasExited);
        second.WaitForExit();
        Assert.Equal(1, second.ExitCode);
        Assert.Contains(_terminal, line => line.Contains("ist schon offen"));
        Assert.False(File.Exists(PathOf("log.last.txt")), "The second copy has begun a log.");
    }

    void End(Process game, Signal signal)
    {
        var before = File.GetLastWriteTimeUtc(PathOf("save.json"));
        game.Send(signal);
        WaitFor("the game's end", () => game.HasExited);
        Assert.Equal(0, game.ExitCode);
        Assert.True(File.GetLastWriteTimeUtc(PathOf("save.json")) > before, $"{signal} did not save.");
        Assert.DoesNotMatch($" ({LogKind.Error}|{LogKind.Exception}|{LogKind.Assertion}): .*", Read("log.txt"));
    }

    void WaitFor(string what, Func<bool> condition, Process? needed = null)
    {
        for (var time = Stopwatch.StartNew(); !condition(); Thread.Sleep(100))
            if (time.Elapsed > _patience || needed is { HasExited: true })
                Assert.Fail($"Waited in vain for {what}.\n{Read("log.txt")}\n{string.Join('\n', _terminal.Where(line => !line.StartsWith("ALSA")).TakeLast(30))}");
    }

    /// <summary>Its pixels from the top, as red, green and blue. They lie in a file, behind a head of numbers and a list of colours.</summary>
    ReadOnlySpan<int> ReadScreen()
    {
        var file = File.ReadAllBytes(Path.Combine(_home, "Xvfb_screen0")).AsSpan();
        var (headLength, colours) = (BinaryPrimitives.ReadInt32BigEndian(file), BinaryPrimitives.ReadInt32BigEndian(file[(19 * 4)..]));
        return MemoryMarshal.Cast<byte, int>(file[(headLength + colours * 12)..])[..(int)(_display.X * _display.Y)];
    }

    /// <summary>Gives the picture's path.</summary>
    string SaveScreen()
    {
        var screen = ReadScreen();
        var (width, height) = ((int)_display.X, (int)_display.Y);
        var pixels = new byte[screen.Length * 4];
        for (var i = 0; i < screen.Length; i++)
            BinaryPrimitives.WriteInt32BigEndian(pixels.AsSpan(((height - 1 - i / width) * width + i % width) * 4), screen[i] << 8 | 255);
        var path = Path.Combine(Directory.CreateDirectory(Repository.PathOf("artifacts/published")).FullName, Path.GetFileName(_home) + ".png");
        new Picture(width, height, pixels).SavePng(path);
        return path;
    }

    string PathOf(string name) => Path.Combine(_home, "KovaneIsland", name);

    /// <summary>Empty while the file is missing or being replaced.</summary>
    string Read(string name)
    {
        try
        {
            using var reader = new StreamReader(new FileStream(PathOf(name), FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
            return reader.ReadToEnd();
        }
        catch (IOException)
        {
            return "";
        }
    }

    public void Dispose()
    {
        foreach (var game in _started)
        {
            game.Kill(entireProcessTree: true);
            game.WaitForExit();
            game.Dispose();
        }
        _screen.Dispose();
        Screen.SetSize((int)Screen.DesignSize.X, (int)Screen.DesignSize.Y);
        Directory.Delete(_home, recursive: true);
    }

    sealed class PublishedFactAttribute : RealInputFactAttribute
    {
        public PublishedFactAttribute() => SkipFor(_program == null ? "PUBLISHED_GAME names no program; .ci/run publishes one."
            : ScreenServer.IsOnPath(SoundServer) ? null : $"The published game plays to the program {SoundServer}.");
    }
}
