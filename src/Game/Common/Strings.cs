using System.Globalization;

namespace VazuZududuv;

/// <summary>Every text that the player reads, by its key.</summary>
public static partial class Strings
{
    static ServerSettings Addresses => AddressableResources.LoadAsset<ServerSettings>("Settings/server") ?? new ServerSettings();

    // Pages that the game sends the player to; empty while there are none.
    public static string StoreUrl => Addresses.StoreUrl;
    public static string PrivacyPolicy => Addresses.PrivacyPolicy;
    public static string TermsOfService => Addresses.TermsOfService;

    /// <summary>The key itself when there is no such text.</summary>
    public static string Get(string key) => Texts.Get(key);

    /// <summary>The text with "{name}" replaced by a value, for each of the parameters in turn.</summary>
    public static string Get(string key, params ReadOnlySpan<(string Name, string? Value)> parameters) => Texts.Get(key, parameters);

    public static bool TryGet(string key, out string text) => Texts.TryGet(key, out text);

    public static string Number(int value) => value.ToString(CultureInfo.CurrentCulture);

    /// <summary>What the player calls the thing.</summary>
    public static string Name(Entity entity) =>
        GetId(entity) is not { } id ? "name" : IsResource(entity) ? Resources.Name(id) : Buildings.Name(id);

    /// <param name="guid">The Guid of its settings.</param>
    public static string Name(Guid guid) => Game.Settings.TryGet((Settings)guid, out Entity entity) ? Name(entity) : "name";

    public static string Name(string id) => Game.Settings.TryGet(id, out Entity entity) ? Name(entity) : "name";

    /// <summary>What there is to say about the thing.</summary>
    public static string Description(Entity entity) =>
        GetId(entity) is not { } id ? "description" : IsResource(entity) ? Resources.Description(id) : Buildings.Description(id);

    /// <param name="guid">The Guid of its settings.</param>
    public static string Description(Guid guid) => Game.Settings.TryGet((Settings)guid, out Entity entity) ? Description(entity) : "description";

    static string? GetId(Entity entity) =>
        entity.Match(out LocalizationID text) && !string.IsNullOrEmpty(text.Value) ? text.Value
        : entity.Match(out ID id) && !string.IsNullOrEmpty(id.Value) ? id.Value
        : null;

    static bool IsResource(Entity entity) => entity.Has<Resource>() || entity.Has<ResourceInitializer>();
}
