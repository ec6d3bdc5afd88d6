using Newtonsoft.Json.Linq;

namespace TestScenes;

// The game at its fullest, for those who measure it.
public sealed partial class GamePlayer
{
    /// <summary>Starts the game anew with these quests in place of the story, as if the server had sent them.</summary>
    public void ComeBackToQuests(string json) => ComeBackToBalance("quests", json);

    /// <summary>The same with any file of the design data.</summary>
    public void ComeBackToBalance(string file, string json)
    {
        var folder = Directory.CreateDirectory(Path.Combine(DataPath, "Resources/Balance"));
        File.WriteAllText(Path.Combine(folder.FullName, $"{file}.json"), json);
        ComeBackAfter(TimeSpan.Zero);
    }

    /// <summary>Starts in <see cref="States.BusyKettle"/> with so many open quests, and looks at the bubbles until all has settled.</summary>
    public void StartBusy(int quests)
    {
        StartIn(States.StoryTold);
        if (quests > 0)
            ComeBackToQuests(new JArray(Enumerable.Range(1, quests).Select(EndlessQuest)).ToString());
        States.BusyKettle.Apply();
        LookAt(Thing("house"));
        Wait(15);
    }

    static JObject EndlessQuest(int number) => JObject.Parse($$"""
        {
          "guid": {{JObject.FromObject(new SerializableGuid((uint)number, 7, 7, 7))}}, "id": "late_for_supper", "ShowTooltip": false, "ShowTarget": false,
          "goals": [{ "$type": "VazuZududuv.Goals.CollectResource, VazuZududuvAssembly", "_resource": "{{States.GuidOf("wood")}}", "count": 9999 }],
          "autoCompleteConditions": [{ "$type": "VazuZududuv.MainBuildingLevel, VazuZududuvAssembly", "_level": 99 }]
        }
        """);
}
