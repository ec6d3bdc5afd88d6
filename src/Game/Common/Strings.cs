using Engine;

namespace VazuZududuv;

/// <summary>Every text that the player reads, by its key.</summary>
public static partial class Strings
{
    // Pages that the game sends the player to. None of them is set yet.
    public const string StoreUrl = "";
    public const string PrivacyPolicy = "";
    public const string TermsOfService = "";

    /// <summary>The key itself when there is no such text.</summary>
    public static string Get(string key) => Texts.Get(key);

    public static bool TryGet(string key, out string text) => Texts.TryGet(key, out text);
}
