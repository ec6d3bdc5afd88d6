using System.Globalization;
using System.Text;

namespace VazuZududuv;

/// <summary>Every text that the player reads, by its key.</summary>
public static partial class Strings
{
    /// <summary>The file with texts that may take the place of the built-in ones.</summary>
    public static readonly LoadingInput Input = new("localization.txt", static () => ServerSettings.Current.LocalizationTableID);

    [Lasting] static readonly StringBuilder stringBuilder = new();

    // Pages that the game sends the player to; empty while there are none.
    public static string StoreUrl => ServerSettings.Current.StoreUrl;
    public static string PrivacyPolicy => ServerSettings.Current.PrivacyPolicy;
    public static string TermsOfService => ServerSettings.Current.TermsOfService;

    /// <summary>Where the player's game lies. Each of the folders may end a line.</summary>
    public static string DataPath => DataFolder.Path.Replace("/", "/\u200b").Replace("\\", "\\\u200b");

    /// <summary>The key itself when there is no such text.</summary>
    public static string Get(string key) => Texts.Get(key);

    /// <summary>The text with "{name}" replaced by a value, for each of the parameters in turn.</summary>
    public static string Get(string key, params ReadOnlySpan<(string Name, string? Value)> parameters) => Texts.Get(key, parameters);

    public static bool TryGet(string key, out string text) => Texts.TryGet(key, out text);

    /// <summary>Begins a text whose parameters come one by one, until <see cref="FormatEnd"/>. Only one can be under way.</summary>
    public static void FormatBegin(string key) => stringBuilder.Clear().Append(Get(key));

    public static void FormatParam((string Name, string? Value) param) => Texts.Fill(stringBuilder, param.Name, param.Value);

    public static string FormatEnd() => stringBuilder.ToString();

    /// <summary>Prepares what a player has written for a label. Labels deal with emoji themselves, so the text stays as it is.</summary>
    public static string CorrectEmoji(string text) => text;

    public static string Number(int value) => value.ToString(CultureInfo.CurrentCulture);

    /// <summary>With the point or comma of the player's language.</summary>
    public static string Number(float value) => value.ToString(CultureInfo.InvariantCulture).Replace(".", Get("common/decimal_point"), StringComparison.Ordinal);

    /// <summary>"40%", or "40 %" where the player's language wants it so.</summary>
    public static string Percent(int value) => Get("common/percent", ("value", Number(value)));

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
