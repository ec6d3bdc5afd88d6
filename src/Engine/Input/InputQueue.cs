using System.Numerics;

namespace Engine;

/// <summary>
/// What keys, mouse and fingers did, in its order. A frame sees one state of them, so it is given only as much as one state
/// can tell: the press of a quick click, and its release in the frame after, each at its own place.
/// </summary>
class InputQueue : IInputSource
{
    enum Kind { MouseMove, MouseLeave, FingerMove, Wheel, Text, KeyDown, KeyUp, FingerDown, FingerUp }

    /// <param name="Id">The key, the character or the finger.</param>
    /// <param name="Value">The place, or the steps of the wheel.</param>
    readonly record struct Happening(Kind Kind, long Id = 0, Vector2 Value = default);

    readonly Queue<Happening> _waiting = [];
    readonly HashSet<Key> _held = [];
    readonly (long Id, Vector2 Position)?[] _fingers = new (long, Vector2)?[10];

    /// <summary>Something happened that no frame has seen yet.</summary>
    public bool HasMore => _waiting.Count > 0;

    public virtual string Clipboard { get; set; } = "";

    public void MoveMouse(Vector2 position) => _waiting.Enqueue(new(Kind.MouseMove, Value: position));
    public void LeaveWithMouse() => _waiting.Enqueue(new(Kind.MouseLeave));
    public void TurnWheel(Vector2 steps) => _waiting.Enqueue(new(Kind.Wheel, Value: steps));
    public void SetKey(Key key, bool isDown) => _waiting.Enqueue(new(isDown ? Kind.KeyDown : Kind.KeyUp, (long)key));

    public void Type(string text)
    {
        foreach (var character in text)
            _waiting.Enqueue(new(Kind.Text, character));
    }

    /// <summary>The id is any number that no other finger has meanwhile.</summary>
    public void PutFinger(long id, Vector2 position) => _waiting.Enqueue(new(Kind.FingerDown, id, position));
    public void MoveFinger(long id, Vector2 position) => _waiting.Enqueue(new(Kind.FingerMove, id, position));
    public void LiftFinger(long id) => _waiting.Enqueue(new(Kind.FingerUp, id));

    void IInputSource.Read(InputReport report)
    {
        Kind? last = null;
        while (_waiting.TryPeek(out var next) && CanShareFrame(last, next.Kind))
        {
            Apply(_waiting.Dequeue(), report);
            last = next.Kind;
        }
        foreach (var key in _held)
            report.Hold(key);
        for (var i = 0; i < _fingers.Length; i++)
            if (_fingers[i] is { } finger)
                report.Touch(i, finger.Position);
    }

    static bool CanShareFrame(Kind? last, Kind next) => last switch
    {
        null or Kind.MouseMove or Kind.MouseLeave => true,

        // A finger that has left tells no place, so its last move must be seen before.
        Kind.FingerMove => next != Kind.FingerUp,
        Kind.Wheel or Kind.Text => next == last,
        _ => false,
    };

    void Apply(Happening happening, InputReport report)
    {
        var (kind, id, value) = happening;
        switch (kind)
        {
            case Kind.MouseMove:
                report.MousePosition = value;
                report.IsMouseInside = value.X >= 0 && value.Y >= 0 && value.X <= Screen.Width && value.Y <= Screen.Height;
                break;
            case Kind.MouseLeave: report.IsMouseInside = false; break;
            case Kind.Wheel: report.Wheel += value; break;
            case Kind.Text: report.Type((char)id); break;
            case Kind.KeyDown: _held.Add((Key)id); break;
            case Kind.KeyUp: _held.Remove((Key)id); break;
            case Kind.FingerDown: SetFinger(IndexOfFinger(null), (id, value)); break;
            case Kind.FingerMove: SetFinger(IndexOfFinger(id), (id, value)); break;
            case Kind.FingerUp: SetFinger(IndexOfFinger(id), null); break;
        }
    }

    /// <summary>For null the first free index; -1 when there is none.</summary>
    int IndexOfFinger(long? id)
    {
        for (var i = 0; i < _fingers.Length; i++)
            if (_fingers[i]?.Id == id)
                return i;
        return -1;
    }

    void SetFinger(int index, (long, Vector2)? finger)
    {
        if (index >= 0)
            _fingers[index] = finger;
    }
}
