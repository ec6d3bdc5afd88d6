using System.Numerics;
using Raylib_cs;

namespace Engine;

/// <summary>Keyboard and mouse of the window. The window system looks at a finger as a mouse.</summary>
sealed class WindowInput : IInputSource
{
    static readonly MouseButton[] _buttons = [MouseButton.Left, MouseButton.Right, MouseButton.Middle, MouseButton.Side, MouseButton.Extra];
    static readonly KeyboardKey[] _keys = Enum.GetValues<KeyboardKey>().Distinct().Where(key => key != KeyboardKey.Null).ToArray();

    readonly bool[] _clicked = new bool[_buttons.Length];
    Vector2 _wheel;

    public string Clipboard
    {
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }

    /// <summary>Gathers what would be forgotten with the next look at the window's events.</summary>
    public void Gather()
    {
        _wheel += Raylib.GetMouseWheelMoveV();
        for (var i = 0; i < _buttons.Length; i++)
            _clicked[i] |= Raylib.IsMouseButtonDown(_buttons[i]);
    }

    void IInputSource.Read(InputReport report)
    {
        var scale = new Vector2(Screen.Width, Screen.Height) / new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var mouse = Raylib.GetMousePosition() * scale;
        report.MousePosition = new Vector2(mouse.X, Screen.Height - mouse.Y);
        report.IsMouseInside = Raylib.IsCursorOnScreen();
        report.Wheel = _wheel;
        _wheel = Vector2.Zero;

        for (var i = 0; i < _buttons.Length; i++)
        {
            if (_clicked[i])
                report.Hold(Key.MouseLeft + i);
            _clicked[i] = false;
        }

        foreach (var key in _keys)
            if (Raylib.IsKeyDown(key))
                report.Hold((Key)key);
        while (Raylib.GetKeyPressed() is not 0 and var key)
            report.Hold((Key)key);
        while (Raylib.GetCharPressed() is not 0 and var character)
            foreach (var unit in new System.Text.Rune(character).ToString())
                report.Type(unit);
    }
}
