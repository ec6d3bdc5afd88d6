/*
 * Builds a goal's caption by pairing a localized deed, chosen by the goal's type, with the name of
 * its thing. Of gets the first half from Deed and looks up the second itself; QuestGoalSlot hides
 * its label when the result is empty.
 */
using VazuZududuv.Goals;

namespace VazuZududuv;

/// <summary>What a goal asks for, in a word or two: a picture of a bed doesn't tell whether to build it or to reap it.</summary>
public static class GoalWords
{
    /// <param name="pictured">The thing that the goal's icon shows; null for a plain picture.</param>
    public static string Of(Goals.Goal goal, Entity pictured)
    {
        var deed = Deed(goal);
        // The two island goals take the island's name and ignore the picture.
        var thing = goal switch
        {
            VisitIsland voyage => Strings.Islands.IslandName(voyage.Island),
            GoalCompleteIsland story => Strings.Islands.IslandName(story.Island),
            _ => pictured.IsNull ? "" : Strings.Name(pictured),
        };
        // "Build" and "Bed" give "Build:" with "Bed" below it. A deed without a thing stands
        // alone, but a thing without a deed is dropped.
        return thing.Length == 0 || deed.Length == 0 ? deed : $"{deed}:\n{thing}";
    }

    /// <summary>
    /// Arms are tried from the top, so the energy case has to stand above the plain
    /// ProductionCollectResource. Types without an arm fall back to the goal's own description.
    /// </summary>
    static string Deed(Goals.Goal goal) => goal switch
    {
        RemoveObstacle or RemoveGroupObstacle or RemoveSpecificObstacle => Strings.Get("quest_goals/remove_obstacle"),
        BuildBuilding or BuildCultureBuilding or RestoreBuilding => Strings.Get("quest_goals/build"),
        UpgradeBuilding or UpgradeDecor => Strings.Get("gui/upgrade/button"),
        RestoreFullObject or RestoreFullSpecificObject or RestoreSpecificObject => Strings.Get("quest_goals/restore"),
        CollectResource or CollectGroupResource => Strings.Get("quest_goals/collect"),
        AccumulateResource => Strings.Get("quest_goals/have"),
        ProductionCollectResource made when made.Wanted == Game.Settings.Resources.Energy => Strings.Get("quest_goals/energy"),
        ProductionCollectResource => Strings.Get("quest_goals/make"),
        BuildingProductionResource => Strings.Get("quest_goals/use"),
        UnlockResource => Strings.Get("quest_goals/learn"),
        GardenHarvestAnyResource => Strings.Get("quest_goals/harvest"),
        FeedAnimal => Strings.Get("quest_goals/feed"),
        RevealObject => Strings.Get("quest_goals/find"),
        VisitIsland => Strings.Get("quest_goals/sail"),
        VisitHomeIsland => Strings.Get("quest_goals/sail_home"),
        GoalCompleteIsland => Strings.Get("quest_goals/finish_island"),
        _ => goal.Description ?? "",
    };
}
