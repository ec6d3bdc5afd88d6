/*
 * Checks the files of favours, each named after its island, with the goal, key and text checks
 * that the story's quests go through. CheckFavours goes through the files, and CheckFavour wraps
 * each favour in a QuestSettings so that CheckGoal can take it. Run has to make the stock first,
 * because both the maps and the rewards are looked up there.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using VazuZududuv.Goals;

namespace Tests;

// An island's favours are held to the same rules as its story.
sealed partial class QuestsPass
{
    const string FavoursEnding = SideQuests.FileEnding + ".json";

    const int Room = 4;

    /// <summary>The file whose goals are being looked at.</summary>
    string _file = Path;

    /// <summary>
    /// IslandStock leaves these files out of its records by comparing paths as text, so both have
    /// to build them from the same folder.
    /// </summary>
    public static string[] FavourFiles => Directory.GetFiles(ContentFolder.PathOf("balance"), "*" + FavoursEnding);

    void CheckFavours()
    {
        foreach (var file in FavourFiles)
        {
            // The shared checks report against this field. It isn't set back, so checks of the
            // quest file that use it have to run before the favours.
            _file = file;
            if (DataReader.ReadJson(file) is not { } root)
                continue;
            var island = System.IO.Path.GetFileName(file)[..^FavoursEnding.Length];
            if (!_stock.HasMap(island))
                Report(file, root, $"There is no map of \"{island}\".");
            foreach (var json in root["quests"]?.Children<JObject>().AsEnumerable() ?? [])
                CheckFavour(island, json);
            if (root["reward"] is JObject gift)
            {
                // The limit holds only for an island with a reward: five favours are reported
                // there, four are not.
                if (root["quests"]!.Count() > Room)
                    Report(file, root["quests"]!, $"The window of an island's favours has room for {Room}.");
                CheckKeys(new SideQuestIslandRewardSettings(), gift, "");
                CheckReward(gift);
            }
        }
    }

    void CheckFavour(string island, JObject json)
    {
        var favour = new SideQuestSettings();
        try
        {
            ObjectSerializer.Deserialize(json.ToString(), favour);
        }
        catch (JsonException exception)
        {
            Report(_file, json, exception.Message);
            return;
        }
        // A successful TryAdd also makes the guid known, so whatever names this favour later finds
        // it.
        if (favour.Guid == Guid.Empty || !Check.Guids.TryAdd(favour.Guid, favour.ID))
            Report(_file, json, $"\"{favour.ID}\" needs a guid of its own.");
        if (favour.WorldName != island)
            Report(_file, json, $"\"{favour.ID}\" has to name \"{island}\" as its world.");
        CheckKeys(favour, json, "");
        UseText("quest_goals/" + favour.DescriptionKey, json);
        CheckReward(json);
        if (favour.Goals is not [var goal])
        {
            Report(_file, json, "A favour has one goal.");
            return;
        }

        var at = (JObject)json["goals"]![0]!;
        // CheckGoal reads just these four values: the world for the stock, the guid for loops, the
        // id for messages, and whether the goal has to be possible at all.
        CheckGoal(new QuestSettings { ID = favour.ID, Guid = favour.Guid, WorldName = island, Enabled = favour.Enabled }, goal, at);

        // A group is not let off when nothing is left of it, and the island's gift would wait for ever.
        if (goal is RemoveGroupObstacle && at["_obstacles"]?["settingsObjects"]?.Sum(member => _stock.CountOf(island, GuidOf(member["guid"]))) < goal.NeedValue)
            Report(_file, at, $"\"{island}\" has fewer than {goal.NeedValue} of these.");
    }

    void CheckReward(JObject json)
    {
        // A missing list means no rewards. A resource whose guid can't be read becomes the empty
        // guid, which no record matches, so it is reported too.
        foreach (var reward in json["_rewardItems"] ?? new JArray())
            if (_stock.Record("Resources", GuidOf(reward["Resource"])) == null)
                Report(_file, reward, "There is no such resource.");
    }
}
