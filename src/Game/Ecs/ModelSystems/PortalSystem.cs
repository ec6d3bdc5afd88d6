namespace VazuZududuv;

public partial class World
{
    /// <summary>Once the bell of the active story island can be reached and is mended, the island is ready to finish.</summary>
    void PortalSystem()
    {
        var islands = Game.IslandsController;
        if (Game.CurrentWorldType != WorldType.Island || islands.activeStoryIsland.Name != Name || islands.IsIslandReadyToFinish(Name) || !HasRingingPortal())
            return;
        islands.ReadyToFinishStoryIsland();
        islands.SendIslandUnlockAnalyticsEvent();
        Game.Save();
    }

    bool HasRingingPortal()
    {
        foreach (var (portal, _) in Group<PortalObject>().Enumerate<PrefabView>())
            if ((!portal.Match(out RestorableObjectBalance restorable, out Level level) || level >= restorable.LevelsCount)
                && (!portal.Match(out QuestRequirement requirement) || Game.Quests.IsQuestCompleted(requirement.Quest))
                && Game.FieldView!.IsReachable(portal))
                return true;
        return false;
    }
}
