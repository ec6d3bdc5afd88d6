using System.Numerics;

namespace Engine;

/// <summary>Where input comes from: the window, or a script.</summary>
public interface IInputSource
{
    /// <summary>Tells how things stand at the start of a frame.</summary>
    void Read(InputReport report);

    /// <summary>The text that the system keeps for pasting.</summary>
    string Clipboard { get; set; }
}

/// <summary>
/// How keys, mouse and fingers stand in one frame. It comes to the source with nothing held, no wheel, no text and no
/// touches; the mouse stays where it was.
/// </summary>
public sealed class InputReport
{
    internal readonly bool[] Held = new bool[(int)Key.Count];
    internal readonly List<(int Id, Vector2 Position)> Touches = [];
    internal readonly List<char> Typed = [];

    /// <summary>In window pixels, (0, 0) at the lower left.</summary>
    public Vector2 MousePosition { get; set; }

    public bool IsMouseInside { get; set; }

    /// <summary>Steps of the wheel; y grows when it turns away from the hand.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>The key or mouse button is down.</summary>
    public void Hold(Key key)
    {
        if (key > Key.None && key < Key.Count)
            Held[(int)key] = true;
    }

    /// <summary>A finger lies there. Its id stays the same until it leaves and is the smallest one free when it comes.</summary>
    public void Touch(int id, Vector2 position) => Touches.Add((id, position));

    public void Type(char character) => Typed.Add(character);

    internal void Clear()
    {
        Array.Clear(Held);
        Touches.Clear();
        Typed.Clear();
        Wheel = Vector2.Zero;
    }
}
