using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using VazuZududuv.Actions;

namespace VazuZududuv;

public partial class Quests
{
    const string FileName = "quests";

    readonly Dictionary<Guid, QuestSettings> quests = [];

    /// <summary>What this player never gets: switched off, the other group's, or broken. It counts as done, so that the story goes on.</summary>
    readonly Dictionary<Guid, QuestSettings> _disabledQuests = [];

    /// <summary>The quests that this player gets.</summary>
    public IReadOnlyCollection<QuestSettings> Definitions => quests.Values;

    void ParseQuests()
    {
        var group = Game.GetAbGroup();
        foreach (var settings in ParseQuests(fromResources: false))
        {
            var quest = settings.Guid;
            if (settings.GroupType != AbGroupType.A && settings.GroupType != group)
                _disabledQuests.TryAdd(quest, settings);
            else if (settings.Enabled)
                quests[quest] = settings;
            else
                _disabledQuests[quest] = settings;
        }
        foreach (var quest in quests.Keys)
            _disabledQuests.Remove(quest);
    }

    /// <summary>Every definition of the file. In place of a downloaded file that is no list stands the built-in one.</summary>
    public static List<QuestSettings> ParseQuests(bool fromResources)
    {
        var isDownloaded = false;
        try
        {
            var text = BalanceManager.ReadBalanceTextAsset(FileName, !fromResources && Game.BalanceManager.LoadBalanceFromAppData, out isDownloaded);
            return text == null ? [] : ReadDefinitions(text);
        }
        catch (Exception exception) when (exception is JsonException or IOException)
        {
            Log.Error($"The design data \"{FileName}\" can't be read: {exception.Message}");
            return isDownloaded ? ParseQuests(fromResources: true) : [];
        }
    }

    /// <summary>Of two quests with one Guid the later is kept.</summary>
    static List<QuestSettings> ReadDefinitions(string text)
    {
        var elements = ContentMemory.Of(text, static text => JArray.Load(BalanceManager.OpenReader(text)));
        var definitions = new List<QuestSettings>();
        foreach (var settings in elements.Select(ReadDefinition).Where(static settings => settings.Guid != Guid.Empty))
        {
            if (definitions.Find(other => other.Guid == settings.Guid && other.GroupType == settings.GroupType) is { } twin)
            {
                Log.Error($"The quest \"{twin.ID}\" is skipped: \"{settings.ID}\" has the same Guid.");
                definitions.Remove(twin);
            }
            definitions.Add(settings);
        }
        return definitions;
    }

    /// <summary>A broken one is named in the log and comes back switched off.</summary>
    static QuestSettings ReadDefinition(JToken element, int index)
    {
        var settings = new QuestSettings();
        if (Fill(settings, element) is not { } flaw)
            return settings;

        // Its Guid may stand behind the place at which reading stopped.
        if (element is JObject keys && keys.Property("guid") is { } guid)
            Fill(settings, new JObject(guid));
        Log.Error($"The quest \"{(element as JObject)?["id"] ?? $"number {index + 1}"}\" is skipped: {flaw}");
        settings.Enabled = false;
        return settings;
    }

    /// <summary>Says what is wrong with the element; null when nothing is.</summary>
    static string? Fill(QuestSettings settings, JToken element)
    {
        try
        {
            ObjectSerializer.Deserialize(element.ToString(Formatting.None), settings);
        }
        catch (Exception exception)
        {
            return exception.Message;
        }
        object?[] parts = [.. settings.Goals, .. settings.ActionsStart, .. settings.ActionsComplete, .. settings.AutoCompleteConditions];
        return settings.Guid == Guid.Empty ? "It has no Guid."
            : parts.Contains(null) ? "One of its lists has an empty place."
            : !settings.QuestRequirements.TrueForAll(static requirement => requirement is RequiredQuest) ? "One of its requirements is no quest."
            : null;
    }
}
