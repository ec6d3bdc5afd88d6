namespace VazuZududuv;

/// <summary>Pages with something to read: on the web when an address is set, else as a message of the game's own.</summary>
public static class Pages
{
    public static void OpenTerms() => Open(Strings.TermsOfService, "terms");

    public static void OpenPrivacy() => Open(Strings.PrivacyPolicy, SharedServerConsent.Address == null ? "privacy" : "privacy_shared");

    /// <param name="name">Finds the local text: "pages/" and the name, with "_header" for its title. It may name the data {folder}.</param>
    public static void Open(string address, string name)
    {
        if (address.Length > 0)
            Engine.Window.OpenLink(address);
        else
            SingletonWindowBehaviour.GetInstance<MessageDialog>(Game.GetTopCanvasTransform()).Open(
                $"pages/{name}_header", Strings.Get($"pages/{name}", ("folder", Strings.DataPath)), TextAlignment.Left, null, WindowPriority.OnTopUltimate);
    }
}
