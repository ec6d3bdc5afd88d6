using System.Numerics;

namespace Engine;

/// <summary>
/// A hand that tests and demonstrations move: mouse, fingers and keyboard. Every movement takes the frames that a real
/// one takes, and when a call returns, the stage has answered it.
/// </summary>
public sealed class ScriptedInput : IInputSource
{
    readonly HashSet<Key> _held = [];
    readonly Vector2?[] _fingers = new Vector2?[10];
    readonly Action _nextFrame;
    string _typed = "";
    Vector2 _wheel;

    /// <summary>Takes over the stage's input. <paramref name="nextFrame"/> runs a frame; left out, the stage does 1/60 s without a picture.</summary>
    public ScriptedInput(Action? nextFrame = null)
    {
        _nextFrame = nextFrame ?? (static () => Stage.Step(1 / 60.0));
        Input.Source = this;
    }

    public string Clipboard { get; set; } = "";

    /// <summary>Where the mouse is, in window pixels.</summary>
    public Vector2 Position { get; private set; }

    void IInputSource.Read(InputReport report)
    {
        report.MousePosition = Position;
        report.IsMouseInside = Position.X >= 0 && Position.Y >= 0 && Position.X < Screen.Width && Position.Y < Screen.Height;
        report.Wheel = _wheel;
        foreach (var key in _held)
            report.Hold(key);
        for (var finger = 0; finger < _fingers.Length; finger++)
            if (_fingers[finger] is { } place)
                report.Touch(finger, place);
        foreach (var character in _typed)
            report.Type(character);
        _wheel = Vector2.Zero;
        _typed = "";
    }

    public void Wait(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
            _nextFrame();
    }

    // ---- mouse

    public void MoveTo(Vector2 position, int frames = 1)
    {
        var start = Position;
        for (var i = 1; i <= frames; i++)
        {
            Position = Vector2.Lerp(start, position, (float)i / frames);
            _nextFrame();
        }
    }

    public void Press(Key key = Key.MouseLeft)
    {
        _held.Add(key);
        _nextFrame();
    }

    public void Release(Key key = Key.MouseLeft)
    {
        _held.Remove(key);
        _nextFrame();
    }

    public void Click(Vector2 position)
    {
        MoveTo(position);
        Press();
        Release();
    }

    public void Click(SceneObject target) => Click(EventSystem.PlaceOf(target));

    public void Drag(Vector2 from, Vector2 to, int frames = 10)
    {
        MoveTo(from);
        Press();
        MoveTo(to, frames);
        Release();
    }

    public void Scroll(float steps)
    {
        _wheel = new Vector2(0, steps);
        _nextFrame();
    }

    // ---- keyboard

    /// <summary>Presses a key and lets it go, together with those that are held meanwhile.</summary>
    public void Strike(Key key, params ReadOnlySpan<Key> held)
    {
        foreach (var other in held)
            _held.Add(other);
        Press(key);
        foreach (var other in held)
            _held.Remove(other);
        Release(key);
    }

    /// <summary>Types a text, one character a frame.</summary>
    public void Type(string text)
    {
        foreach (var character in text)
        {
            _typed = character.ToString();
            _nextFrame();
        }
    }

    // ---- fingers

    /// <summary>Puts a finger down, or moves the one that lies there.</summary>
    public void Touch(int finger, Vector2 position)
    {
        _fingers[finger] = position;
        _nextFrame();
    }

    public void Lift(int finger)
    {
        _fingers[finger] = null;
        _nextFrame();
    }

    public void Tap(Vector2 position)
    {
        Touch(0, position);
        Lift(0);
    }

    /// <summary>Two fingers round a centre, their distance changing from one value to another.</summary>
    public void Pinch(Vector2 center, float fromDistance, float toDistance, int frames = 10)
    {
        for (var i = 0; i <= frames; i++)
        {
            var half = new Vector2(float.Lerp(fromDistance, toDistance, (float)i / frames) / 2, 0);
            _fingers[0] = center - half;
            _fingers[1] = center + half;
            _nextFrame();
        }
        _fingers[0] = _fingers[1] = null;
        _nextFrame();
    }
}
