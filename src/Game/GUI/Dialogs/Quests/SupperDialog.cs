/*
 * Swaps the background music for a tune of its own while it is open, and on closing, by the button
 * or otherwise, brings the music back and lets the guests cheer.
 */
namespace VazuZududuv;

/// <summary>The end of the story: everybody at the table, and the band of pans.</summary>
public class SupperDialog : WindowBehaviour
{
    [Field] Button _stayButton = null!;
    [Field] Image[] _guests = [];
    [Field] SoundInstanceSettings _tune;

    protected override void OnCreated()
    {
        base.OnCreated();
        _stayButton.Init(Close, addDefaultSound: true);
    }

    public void Open() => Enqueue(WindowPriority.Low);

    protected override void OnOpen()
    {
        Game.FieldView!.Gui!.Hide(includeResource: true);
        Motion.Pop(_guests);
        // Stopped before the tune starts, so that the two don't sound together.
        Game.Settings.Sounds.Game.BackgroundMusic.Stop();
        _tune.Play(fadeIn: false);
    }

    protected override void OnClosing()
    {
        _tune.Stop();
        Game.Settings.Sounds.Game.BackgroundMusic.Play(fadeIn: true);
        Game.FieldView?.Gui?.Show();
        Guests.Cheer();
    }
}
