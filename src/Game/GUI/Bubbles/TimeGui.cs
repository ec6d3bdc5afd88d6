namespace VazuZududuv;

// Not built yet.
/// <summary>Counts down to a moment of the server's clock.</summary>
public class TimeGui : Behaviour, IGuiBehaviour
{
    [Field] Label text = null!;

    TimeText _shown;
    DateTime _end;

    public void Init(DateTime end, bool isActive) => (_end, Enabled) = (end, isActive);

    protected override void OnFrame() => _shown.Show(text, _end - Game.GetServerTime());
}
