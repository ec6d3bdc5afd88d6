namespace TestScenes;

// The window of an event island.
public sealed partial class GamePlayer
{
    public void TapEventButton()
    {
        Wait(0.6);
        Tap(Hud.Object.GetInChildren<EventButton>()!);
    }

    public EventWindow OpenEvent()
    {
        TapEventButton();
        var window = WaitFor<EventWindow>();
        Wait(0.8);
        return window;
    }

    public EventWindow OpenSugarBowl()
    {
        var window = OpenEvent();
        TurnTo(window, "gui/event_window/sugar");
        Wait(0.3);
        return window;
    }

    /// <summary>Taps each button of that name until none is left, and scrolls to those out of sight.</summary>
    public int TapAll(Behaviour window, string name)
    {
        var count = 0;
        for (; window.Object.GetAllInChildren<Button>().Find(button => button.Object.Name == name) is { } due; count++)
        {
            Tap(due);
            Wait(0.3);
        }
        return count;
    }
}
