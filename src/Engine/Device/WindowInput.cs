using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Engine;

/// <summary>Keyboard and mouse of the window. The window system looks at a finger as a mouse.</summary>
sealed class WindowInput : IInputSource
{
    static readonly MouseButton[] _buttons = [MouseButton.Left, MouseButton.Right, MouseButton.Middle, MouseButton.Side, MouseButton.Extra];
    static readonly KeyboardKey[] _keys = [.. Enum.GetValues<KeyboardKey>().Distinct().Where(key => key != KeyboardKey.Null)];

    /// <summary>What happened since the last frame, however short it was.</summary>
    readonly HashSet<Key> _pressed = [];
    readonly List<char> _typed = [];
    Vector2 _wheel;

    public string Clipboard
    {
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }

    /// <summary>Collects what the window would forget with the next look at its events.</summary>
    public void Gather()
    {
        _wheel += Raylib.GetMouseWheelMoveV();
        for (var i = 0; i < _buttons.Length; i++)
            if (Raylib.IsMouseButtonDown(_buttons[i]))
                _pressed.Add(Key.MouseLeft + i);
        while (Raylib.GetKeyPressed() is not 0 and var key)
            _pressed.Add((Key)key);

        Span<char> units = stackalloc char[2];
        while (Raylib.GetCharPressed() is not 0 and var character)
            if (Rune.TryCreate(character, out var rune))
                _typed.AddRange(units[..rune.EncodeToUtf16(units)]);
    }

    void IInputSource.Read(InputReport report)
    {
        var scale = new Vector2(Screen.Width, Screen.Height) / new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var mouse = Raylib.GetMousePosition() * scale;
        report.MousePosition = new Vector2(mouse.X, Screen.Height - mouse.Y);
        report.IsMouseInside = Raylib.IsCursorOnScreen();
        report.Wheel = _wheel;
        foreach (var key in _pressed)
            report.Hold(key);
        foreach (var key in _keys)
            if (Raylib.IsKeyDown(key))
                report.Hold((Key)key);
        foreach (var character in _typed)
            report.Type(character);
        _pressed.Clear();
        _typed.Clear();
        _wheel = Vector2.Zero;
    }
}
