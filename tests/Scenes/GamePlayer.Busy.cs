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
    /// <param name="withOffers">An Odd Lot, the Flask and the Stall count down beside the egg timer, which rings again and again.</param>
    /// <param name="withEvents">A season, a contest and a jigsaw are running.</param>
    public void StartBusy(int quests, bool withOffers = false, bool withEvents = false)
    {
        // Eleven days into the first season, the second contest has begun.
        if (withEvents)
            Away(States.FirstSeason.AddDays(11) - Now);
        StartIn(withOffers || withEvents ? States.StoryTold + States.Online : States.StoryTold);
        if (quests > 0)
            ComeBackToQuests(new JArray(Enumerable.Range(1, quests).Select(EndlessQuest)).ToString());
        if (withEvents)
            WaitForEvents();
        States.BusyKettle.Apply();
        LookAt(Thing("house"));
        if (withOffers)
            (States.OddLot("offer_hinges") + States.Flask(350) + States.Stall("stall_shed")).Play!(this);
        for (var second = 0; second < 15; second++)
        {
            Wait(1);
            if (withOffers || withEvents)
                Game.Gui!.WindowManager.CloseAll();
        }
        if (withOffers)
            KeepEggTimerRinging();
    }

    void WaitForEvents()
    {
        (States.AtLevel(30) + States.FirstEventOver).Apply();
        Game.SaveForce();
        Game.UploadSave(force: true);
        WaitForServer();
        ComeBackAfter(TimeSpan.Zero);
        WaitFor(() => Game.GoldPass.IsStarted && Game.PuzzleEvent.IsActive && LeaguesSystem.IsCompetitionActive());
    }

    void KeepEggTimerRinging()
    {
        Game.AdvertisingManager.GetAdvertisingDescriptionForCurrentCohort(AdvertisingPlacementType.MainScreen)!.WatchCountBeforeCooldown = 0;
        WaitFor(() => Find<AdvertisingMainScreenIcon>()!.Object.GetInChildren<Button>() != null);
    }

    static JObject EndlessQuest(int number) => JObject.Parse($$"""
        {
          "guid": {{JObject.FromObject(new SerializableGuid((uint)number, 7, 7, 7))}}, "id": "late_for_supper", "ShowTooltip": false, "ShowTarget": false,
          "goals": [{ "$type": "VazuZududuv.Goals.CollectResource, VazuZududuvAssembly", "_resource": "{{States.GuidOf("wood")}}", "count": 9999 }],
          "autoCompleteConditions": [{ "$type": "VazuZududuv.MainBuildingLevel, VazuZududuvAssembly", "_level": 99 }]
        }
        """);
}
