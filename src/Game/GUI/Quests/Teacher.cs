using System.Numerics;

namespace VazuZududuv;

/// <summary>Who speaks in a lesson: smaller than in a dialogue, in a corner in front of the overlay, and in the way of no touch.</summary>
public class Teacher : Behaviour, IGuiBehaviour
{
    [Field] CharacterGui _speaker = null!;

    Vector2 _corner;

    public bool IsSpeaking => _speaker.Object.Active;

    public bool StandsAt(Orientation side) => IsSpeaking && _corner == CornerOf(side);

    static Vector2 CornerOf(Orientation side) => new(side == Orientation.Left ? 0 : 1, 0);

    public void Say(Entity lesson, Entity character, string text, Orientation orientation, Vector2 phraseOffset)
    {
        _corner = CornerOf(orientation);
        _speaker.Show(lesson, character, text, needClick: false, orientation, phraseOffset, showSkipButton: false);
    }

    public void Close() => _speaker.Close();

    /// <summary>The corner changes when the speaker turns round, which is after the one before has faded.</summary>
    protected override void OnFrameEnd()
    {
        if (IsSpeaking && _speaker.Object.LocalScale.X < 0 == (_corner.X == 0))
            Object.Gui!.AnchorMin = Object.Gui.AnchorMax = Object.Gui.Pivot = _corner;
    }
}
