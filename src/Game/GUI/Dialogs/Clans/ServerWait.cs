using Valdrix;

namespace VazuZududuv;

/// <summary>Keeps the wait panel up for as long as the server is asked.</summary>
public static class ServerWait
{
    /// <param name="request">Ends in exactly one of its two callbacks, and tells the player itself why it failed.</param>
    public static void For(Action<Action, Action<ServerBase.Error>> request, Action? onSuccess = null, Action? onFailed = null)
    {
        var panel = Game.Gui!.WaitPanel;
        panel.Show();
        request(() => End(onSuccess), _ => End(onFailed));

        void End(Action? then)
        {
            panel.Hide();
            then?.Invoke();
        }
    }
}
