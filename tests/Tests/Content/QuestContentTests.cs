/*
 * Runs the whole content check on a small made-up island with two quests, and looks at the
 * problems reported for the quest file. The island has a stump, which yields wood, and a bell,
 * which the second quest locks. Clay and oak have records but can't be had there. The second quest
 * requires the first, and each case gives the first quest another goal or other keys.
 */
namespace Tests;

public sealed class QuestContentTests : StageTest
{
    const string First = "aaaaaaaa-0000-0000-0000-000000000001", Second = "aaaaaaaa-0000-0000-0000-000000000002";
    const string Wood = "bbbbbbbb-0000-0000-0000-000000000001", Clay = "bbbbbbbb-0000-0000-0000-000000000002";
    const string Stump = "bbbbbbbb-0000-0000-0000-000000000003", Oak = "bbbbbbbb-0000-0000-0000-000000000004";

    /// <summary>
    /// A row holds the goal's type and fields, further keys for the first quest, and words of the
    /// expected problem, or null for none. Wood can be collected from the stump, but that is
    /// revenue and not production, so ProductionCollectResource fails. The bell waits for the
    /// second quest and that one for the first, so a goal of the first that needs the bell can't be
    /// reached. In the last row the later "guid" key replaces the earlier one, and both quests have
    /// the same guid.
    /// </summary>
    [Theory]
    [InlineData($$"""CollectResource "_resource": "{{Wood}}" """, "", null)]
    [InlineData($$"""CollectResource "_resource": "{{Clay}}" """, "", "can't be had on \"rock\"")]
    [InlineData($$"""ProductionCollectResource "_resource": "{{Wood}}" """, "", "can't be had")]
    [InlineData($$"""RemoveObstacle "_obstacle": "{{Stump}}" """, "", null)]
    [InlineData($$"""RemoveObstacle "_obstacle": "{{Oak}}" """, "", "can't be had")]
    [InlineData($$"""RemoveObstacle "obstacle": "{{Stump}}" """, "", "has no \"obstacle\"")]
    [InlineData("""RemoveSpecificObstacle "_tag": "gate", "count": 2""", "", "too few objects with the tag \"gate\"")]
    [InlineData("""VisitIsland "_id": "atlantis" """, "", "can't be had")]
    [InlineData("""VisitIsland "_id": "atlantis" """, """ "Enabled": false, """, null)]
    [InlineData("""RestoreFullSpecificObject "_tag": "bell" """, "", "\"bell\" is locked")]
    [InlineData("""WatchAd "count": 1""", "", "WatchAd")]
    [InlineData("VisitHomeIsland ", $$""" "_questRequirements": [{ "$type": "VazuZududuv.Actions.RequiredQuest, VazuZududuvAssembly", "quest": "{{Second}}" }], """, "waits for itself")]
    [InlineData("VisitHomeIsland ", $$""" "Enabled": false, "_questRequirements": [{ "$type": "VazuZududuv.Actions.RequiredQuest, VazuZududuvAssembly", "quest": "{{Oak}}" }], """, "take over")]
    [InlineData("VisitHomeIsland ", $""" "guid": "{Second}", """, "guid of its own")]
    public void A_quest_that_cannot_be_done_is_named(string goal, string more, string? words)
    {
        World.Register(ComponentRegistry.Table);
        // Only the first space splits, so the fields keep theirs. "VisitHomeIsland " needs its
        // trailing space, as without it there would be no second part to put in below.
        var parts = goal.Split(' ', 2);
        GiveContent(
            ("texts/en.txt", "quests/first = First\nquests/second = Second"),
            ("islands/rock.objects", "Obstacles:\nstump 1 1 tag:gate\nRestorables:\nbell 3 3 tag:bell"),
            ("balance/resources.json", $$"""{ "Resources": [{ "Name": "wood", "AssetGuid": "{{Wood}}" }, { "Name": "clay", "AssetGuid": "{{Clay}}" }] }"""),
            ("balance/obstacles.json", $$"""{ "Obstacles": [{ "Name": "stump", "AssetGuid": "{{Stump}}", "RevenueResources": { "wood": 1 } }, { "Name": "oak", "AssetGuid": "{{Oak}}" }] }"""),
            ("balance/restorables.json", $$"""{ "Restorables": [{ "Name": "bell", "Levels": [{ "RequiredQuest": "{{Second}}" }] }] }"""),
            ("balance/quests.json", $$"""
                [{ "id": "first", "guid": "{{First}}", "_worldName": "rock", {{more}}
                   "goals": [{ "$type": "VazuZududuv.Goals.{{parts[0]}}, VazuZududuvAssembly", "guid": "{{Guid.NewGuid()}}", {{parts[1]}} }] },
                 { "id": "second", "guid": "{{Second}}", "_worldName": "rock",
                   "_questRequirements": [{ "$type": "VazuZududuv.Actions.RequiredQuest, VazuZududuvAssembly", "quest": "{{First}}" }] }]
                """));

        // The records here have no settings objects.
        var problems = ContentCheck.Run().Where(problem => problem.StartsWith("content/balance/quests.json") && !problem.Contains("Nothing has the guid"));
        // With null no problem may be left; otherwise one that fits is enough, and others may
        // stand beside it.
        if (words == null)
            Assert.Empty(problems);
        else
            Assert.Contains(problems, problem => problem.Contains(words));
    }
}
