using System.Text;
using System.Text.RegularExpressions;

namespace TestScenes;

/// <summary>
/// Opens one case after another. Starting the game costs far more than a look at a dialog, so the next case of the same
/// state and language gets the same game, unless the last one left a trace in the save or on the screen.
/// </summary>
public sealed class GalleryVisit : IDisposable
{
    public static readonly (string Name, int Width, int Height)[] Shapes = [("16x9", 1920, 1080), ("4x3", 1440, 1080), ("21x9", 2520, 1080), ("9x16", 1080, 1920)];

    public static readonly string[] Languages = ["en", "de"];

    GamePlayer? _player;
    (string? State, string Language) _game;
    (Field? Field, int Elements, string Save) _untouched;
    Behaviour? _shown;

    /// <summary>What went wrong since the present case was asked for.</summary>
    public List<string> Errors => _player!.Errors;

    /// <summary>Gives the case's subject, open and at rest, in a window of the design size.</summary>
    public Behaviour Open(GalleryCase item, string language)
    {
        if (_player == null || _game != (item.State?.Name, language) || !TryTidy())
            Start(item.State, language);
        _shown = null;
        item.Open(_player!);
        _player!.Wait(item.Seconds);
        return _shown = Stage.Root.GetAllInChildren<Behaviour>().FindLast(item.Subject.IsInstanceOfType)
            ?? throw new InvalidOperationException(string.Join('\n', Errors.Prepend($"{item.Name} shows no {item.Subject.Name}.")));
    }

    /// <summary>Gives the interface the frames that it needs to follow a window of another size. What the window no longer shows of the field is brought back with what hangs over it.</summary>
    public void Settle()
    {
        _player!.Hand.Wait(2);
        if (_shown?.Object.GetInParents<CanvasTarget>() is not { Target: not null } bubble || GamePlayer.IsOnScreen(Camera.Main!.WorldToScreen(bubble.WorldPosition.XY())))
            return;
        Game.Camera!.MoveTo(bubble.WorldPosition, 0, null);
        _player.Hand.Wait(2);
    }

    void Start(State? state, string language)
    {
        Dispose();
        Texts.SystemLanguage = language;
        _player = new GamePlayer();
        if (state == null)
            _player.Start();
        else
            _player.StartIn(state);
        _player.Wait(0.5);
        _game = (state?.Name, language);
        _untouched = Traces();
    }

    bool TryTidy()
    {
        if (_shown == null || Errors.Count > 0 || Game.Gui is not { } gui)
            return false;
        Screen.SetSize(Shapes[0].Width, Shapes[0].Height);
        gui.WindowManager.ClearQueue();
        (_shown as WindowBehaviour)?.Close();
        gui.WindowManager.CloseAll();
        Game.Tutorial?.FinishTutorial();
        _player!.Wait(0.4);
        return Errors.Count == 0 && !Game.IsException && !Loading.IsReloading && Traces() == _untouched;
    }

    static (Field?, int, string) Traces()
    {
        if (Game.HomeWorld == null)
            return (null, 0, "");
        using var save = new MemoryStream();
        Flow.World.Serialize(save, Game.HomeWorld, 0, 0);

        // What stands before the objects changes with every save, and so does the clock.
        var text = Regex.Replace(Encoding.UTF8.GetString(save.ToArray()), "\"GameTime\":{[^}]*}", "");
        return (Game.FieldView, Stage.Root.GetAllInChildren<GuiGraphic>().Count, text[text.IndexOf("\"objects\"", StringComparison.Ordinal)..]);
    }

    public void Dispose()
    {
        _player?.Dispose();
        (_player, _shown) = (null, null);
        Texts.SystemLanguage = Languages[0];
        Screen.SetSize(Shapes[0].Width, Shapes[0].Height);
    }
}
