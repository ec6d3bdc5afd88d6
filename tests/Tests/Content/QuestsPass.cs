/*
 * Reads the quest file and checks that its quests name things that exist, can begin and can be
 * done on their island. Run works in two rounds: Read fills the table of quests, and only then
 * does CheckQuest look at each, because a requirement may name a quest further down. Settings and
 * JSON travel together: the settings hold the values as the serializer reads them, the JSON has
 * the line for a report and the raw keys. The favours come last and share the stock, the guids and
 * the goal checks.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;
using VazuZududuv.Actions;
using VazuZududuv.Goals;

namespace Tests;

/// <summary>Every quest can be read, can begin, and can be done on its island. One that is switched off only has to name what exists.</summary>
sealed partial class QuestsPass : ContentPass
{
    /// <summary>
    /// Within this class the name hides System.IO.Path, which therefore has to be written in full.
    /// </summary>
    public static string Path => ContentFolder.PathOf("balance/quests.json");

    /// <summary>
    /// Holds only quests with a guid of their own. One whose guid is empty or taken is reported by
    /// Read and not checked further.
    /// </summary>
    readonly Dictionary<Guid, (QuestSettings Settings, JObject Json)> _quests = [];
    /// <summary>
    /// Shared by story and favours, so a goal's guid may not come back in either.
    /// </summary>
    readonly HashSet<Guid> _goals = [];
    IslandStock _stock = null!;

    public override void Run()
    {
        if (!File.Exists(Path))
            return;
        try
        {
            // The whole array is loaded before the first quest is read. A syntax error anywhere in
            // it therefore leaves the table of quests empty, and the later checks go on without
            // any.
            using var reader = new JsonTextReader(File.OpenText(Path));
            foreach (var element in JArray.Load(reader).Children<JObject>())
                Read(element);
        }
        catch (JsonReaderException exception)
        {
            Report(Path, exception.LineNumber, exception.Message);
        }
        _stock = new IslandStock();
        foreach (var (quest, json) in _quests.Values)
            CheckQuest(quest, json);
        CheckNamedQuests();
        CheckFavours();
    }

    void Read(JObject json)
    {
        var quest = new QuestSettings();
        // Each quest is read on its own, so a broken one is reported and the rest still get their
        // turn.
        try
        {
            ObjectSerializer.Deserialize(json.ToString(), quest);
        }
        catch (JsonException exception)
        {
            Report(Path, json, exception.Message);
            return;
        }
        // TryAdd tests and registers in one step. It also fails when something other than a quest
        // already has the guid.
        if (quest.Guid == Guid.Empty || !Check.Guids.TryAdd(quest.Guid, quest.ID))
            Report(Path, json, $"\"{quest.ID}\" needs a guid of its own.");
        else
            _quests[quest.Guid] = (quest, json);
    }

    void CheckQuest(QuestSettings quest, JObject json)
    {
        // The game passes over this key. It is there so that a search for the Guid, as everything else writes it, finds the quest.
        if (json["guidText"] is { } text && (string?)text != quest.Guid.ToString())
            Report(Path, text, $"The guid reads {quest.Guid}.");
        CheckKeys(quest, json, "guidText");
        UseText("quests/" + quest.ID, json);
        if (quest.Enabled && !_stock.HasMap(quest.WorldName))
            Report(Path, json, $"There is no map of \"{quest.WorldName}\".");

        // A quest that is off counts as done, so what requires it could begin too early. If A
        // requires B, and B is off and requires C, then A has to require C itself.
        foreach (var (required, at) in quest.QuestRequirements.Zip(json["_questRequirements"] ?? new JArray()))
            if (required is not RequiredQuest earlier || !_quests.ContainsKey(earlier.Quest))
                Report(Path, at, "There is no such quest.");
            else if (quest.Enabled && _quests[earlier.Quest].Settings is { Enabled: false } off && !Requirements(off).All(Requirements(quest).Contains))
                Report(Path, at, $"\"{off.ID}\" is switched off and counts as done: \"{quest.ID}\" has to take over its requirements.");
        // Starting and ending at the same quest finds a loop, as WaitsFor compares only
        // requirements and not the quest it starts from.
        if (WaitsFor(quest.Guid, quest.Guid))
            Report(Path, json, $"\"{quest.ID}\" waits for itself.");

        foreach (var (goal, at) in quest.Goals.Zip(json["goals"] ?? new JArray()))
            CheckGoal(quest, goal, (JObject)at);
        foreach (var (condition, at) in quest.AutoCompleteConditions.Zip(json["autoCompleteConditions"] ?? new JArray()))
            CheckPart(quest, condition, (JObject)at);
        // The keys have to match the file letter for letter: one that isn't found gives an empty
        // array, and its actions go unchecked without a report.
        foreach (var (actions, key) in new[] { (quest.ActionsStart, "actionsStart"), (quest.ActionsComplete, "actionsAfterComplate") })
            foreach (var (action, at) in actions.Zip(json[key] ?? new JArray()))
                CheckPart(quest, action, (JObject)at);
        CheckReward(json);
    }

    /// <summary>What goals, actions and conditions have in common: the Guids, tags and lines that they name.</summary>
    void CheckPart(QuestSettings quest, object part, JObject json)
    {
        CheckKeys(part, json, "$type");
        // The part's own "guid" names nothing else and is left out. A value that is no guid, such
        // as a tag, reads as empty and is passed over.
        foreach (var member in json.Properties().Where(member => member.Name != "guid"))
            if (GuidOf(member.Value) is var guid && guid != Guid.Empty)
                Check.Expect(() => Check.Guids.ContainsKey(guid), _file, member, $"Nothing has the guid {guid}.");
        if (part is PhraseAction phrase)
            UseText("dialogs/" + phrase.id, json);
        // A goal needs as many tagged objects as its NeedValue, an action or condition just one.
        // With one object tagged "gate" and a goal that needs 2, 1 < 2 is reported.
        var needed = (part as VazuZududuv.Goals.Goal)?.NeedValue ?? 1;
        if (quest.Enabled && (string?)json["_tag"] is { } tag && _stock.Tagged(quest.WorldName, tag).Count() < needed)
            Report(_file, json, $"\"{quest.WorldName}\" has too few objects with the tag \"{tag}\".");
    }

    void CheckGoal(QuestSettings quest, VazuZududuv.Goals.Goal goal, JObject json)
    {
        CheckPart(quest, goal, json);
        if (goal.Guid == Guid.Empty || !_goals.Add(goal.Guid))
            Report(_file, json, "A goal needs a guid of its own.");
        // Names and guids are checked above even for a quest that is off; whether the goal can be
        // done matters only for one that is on.
        if (!quest.Enabled)
            return;

        var island = quest.WorldName;
        // Null when the goal has neither key. The comparisons with true below then count a group
        // goal as one that can't be had.
        var members = (json["_resourceGroup"] ?? json["_obstacles"])?["settingsObjects"]?.Select(member => GuidOf(member["guid"])).ToList();
        // The first key present wins. Without any of them the guid is empty, and the stock has
        // nothing for it.
        var kind = GuidOf(json["_resource"] ?? json["building"] ?? json["_building"] ?? json["decor"] ?? json["_restorable"] ?? json["_animal"] ?? json["_obstacle"]);
        // The FeedAnimal arm with a condition stands before the plain one: a named animal has to
        // be on the island, while an unnamed one only asks for the home island. A goal type
        // without an arm passes.
        var canBeHad = goal switch
        {
            CollectResource => _stock.Gives(island, kind),
            CollectGroupResource => members?.TrueForAll(member => _stock.Gives(island, member)) == true,
            AccumulateResource => _stock.Gives(island, kind) || _stock.Gives(Game.HomeIslandName, kind),
            ProductionCollectResource or UnlockResource => _stock.Makes(island, kind),
            RemoveGroupObstacle => members?.TrueForAll(member => _stock.Has(island, member)) == true,
            FeedAnimal when kind != Guid.Empty => _stock.Has(island, kind),
            RemoveObstacle or RestoreFullObject or ObjectCountGoal or BuildingProductionResource => _stock.Has(island, kind),
            VisitIsland or GoalCompleteIsland => _stock.HasMap((string?)json["_id"] ?? ""),
            FeedAnimal or GardenHarvestAnyResource or GoalMerchantDeal or OpenPandoraBoxGoal or VazuZududuv.Goals.Match3 => island == Game.HomeIslandName,
            _ => true,
        };
        if (!canBeHad)
            Report(_file, json, $"What this goal asks for can't be had on \"{island}\".");

        // A tag picks objects placed on this island, otherwise the records with the goal's guid
        // are taken wherever they stand. Each is then tested for a lock that opens only after this
        // quest. A lock that opens once its quest has begun may name this very quest; one that
        // needs it done may not.
        var subjects = (string?)json["_tag"] is { } tag ? _stock.Tagged(island, tag) : _stock.Records.Where(record => GuidOf(record["AssetGuid"]) == kind);
        // This goal names its island by id and not by guid, so the record is found by name.
        if (goal is VisitIsland)
            subjects = _stock.Records.Where(record => (string?)record["Name"] == (string?)json["_id"]);
        // What is locked can still be found.
        foreach (var record in goal is RevealObject ? [] : subjects)
            if (Gates(record).Any(gate => WaitsFor(gate.Quest, quest.Guid) || gate.MustBeDone && gate.Quest == quest.Guid))
                Report(_file, json, $"\"{quest.ID}\" waits for itself: \"{record["Name"]}\" is locked until it is done.");
    }

    /// <summary>An animal or an island waits until its quest is done, the first step of an object only until its quest has begun.</summary>
    static IEnumerable<(Guid Quest, bool MustBeDone)> Gates(JObject record) =>
    [
        (GuidOf(record["Quest"] ?? record["RequiredQuest"]), true),
        (GuidOf((record["BuildLevels"] ?? record["Levels"])?.FirstOrDefault()?["RequiredQuest"]), false),
    ];

    /// <summary>
    /// Follows the requirements back, depth first, until one of them is the earlier quest. The set
    /// of quests already seen ends the walk in a loop that doesn't contain it, and an unknown quest
    /// gives false. If A requires B and B requires A, WaitsFor(A, A) goes from A to B, meets A
    /// there and gives true.
    /// </summary>
    bool WaitsFor(Guid quest, Guid earlier, HashSet<Guid>? seen = null)
    {
        seen ??= [];
        return seen.Add(quest) && _quests.TryGetValue(quest, out var known)
            && Requirements(known.Settings).Any(required => required == earlier || WaitsFor(required, earlier, seen));
    }

    static IEnumerable<Guid> Requirements(QuestSettings quest) => quest.QuestRequirements.OfType<RequiredQuest>().Select(required => required.Quest);

    void CheckNamedQuests()
    {
        var file = ContentFolder.PathOf("settings/Settings/quests.json");
        // Apart from "type", each property has to hold the guid of a quest in the table. A missing
        // file is no problem.
        foreach (var member in File.Exists(file) ? DataReader.ReadJson(file)!.Properties() : [])
            if (member.Name != "type" && !_quests.ContainsKey(GuidOf(member.Value)))
                Report(file, member, "There is no such quest.");
    }

    void CheckKeys(object part, JObject json, string ignored)
    {
        // The contract lists the names under which the serializer knows the type's members, so a
        // misspelled key is caught here, case included. RemoveObstacle with "obstacle" is
        // reported, with "_obstacle" it passes.
        var known = ((JsonObjectContract)ObjectSerializer.JsonSettings.ContractResolver!.ResolveContract(part.GetType())).Properties;
        foreach (var member in json.Properties())
            if (member.Name != ignored && !known.Contains(member.Name))
                Report(_file, member, $"{part.GetType().Name} has no \"{member.Name}\".");
    }

    /// <summary>
    /// The line comes from the token, so it has to be one loaded from the file and not one parsed
    /// again from its text.
    /// </summary>
    void UseText(string key, JToken at) => Check.Uses.Add(new KeyUse(KeyKind.Text, key, _file, ((IJsonLineInfo)at).LineNumber));

    /// <summary>Empty for what is neither of a Guid's two forms.</summary>
    public static Guid GuidOf(JToken? json) =>
        json is JObject parts ? parts.ToObject<SerializableGuid>() : Guid.TryParse(json?.ToString(), out var guid) ? guid : Guid.Empty;
}
