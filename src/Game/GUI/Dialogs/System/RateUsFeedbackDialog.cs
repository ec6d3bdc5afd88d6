namespace VazuZududuv;

/// <summary>Asks a player who doesn't like the game to say why.</summary>
public sealed class RateUsFeedbackDialog : SingletonWindowBehaviour
{
    [Field] Button contactUsButton = null!;

    protected override void OnCreated() => contactUsButton.Init(OnContactUs, addDefaultSound: true);

    public void Open() => Enqueue(WindowPriority.Low);

    static void OnContactUs()
    {
        RateUsDialog.Complated = true;
        SettingsDialog.Support();
    }
}
