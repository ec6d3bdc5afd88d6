/*
 * Tells the player that the connection failed, with wording that depends on whether a network is
 * available and whether a callback was given. The button and Escape only close the window;
 * OnClosing then does the actual work.
 */
namespace VazuZududuv;

/// <summary>Says that there is no connection. Closing it tries again, or starts the game anew.</summary>
public class NoInternetDialog : WindowBehaviour
{
    [Field] Label header = null!;
    [Field] Label text = null!;
    [Field] Label buttonText = null!;
    [Field] Button restartButton = null!;

    Action? callback;

    protected override void OnCreated()
    {
        base.OnCreated();
        restartButton.Init(Close, addDefaultSound: true);
    }

    public void Open(Action? callback)
    {
        this.callback = callback;
        var group = Valdrix.ServerBase.IsNetworkAvailable() ? "gui/bad_internet/" : "gui/no_internet/";
        header.Text = Strings.Get(group + "header");
        // Only a missing network has a second text for retrying; a bad connection reads the same
        // with or without a callback.
        text.Text = Strings.Get(group == "gui/no_internet/" && callback != null ? group + "text2" : group + "text");
        buttonText.Text = Strings.Get(callback != null ? "gui/no_internet/button2" : "gui/no_internet/button");
        OpenFromQueue(null, WindowPriority.OnTopUltimate);
        // Escape closes the window only when that leads to the callback, not to a reload.
        CloseOnEscape = callback != null;
    }

    protected override void OnClosing()
    {
        if (callback != null)
            callback();
        else
            Game.Reload(true);
    }
}
