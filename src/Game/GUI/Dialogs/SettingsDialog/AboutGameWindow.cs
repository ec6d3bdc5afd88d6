namespace VazuZududuv;

/// <summary>Says what the game is, and leads to its terms and its word on privacy.</summary>
public sealed class AboutGameWindow : WindowBehaviour
{
    [Field] Button rulesButton = null!;
    [Field] Button policyButton = null!;

    protected override void OnCreated()
    {
        rulesButton.Init(Pages.OpenTerms, addDefaultSound: true);
        policyButton.Init(Pages.OpenPrivacy, addDefaultSound: true);
    }

    public void Open() => Enqueue(WindowPriority.OnTop);
}
