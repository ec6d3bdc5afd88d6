/*
 * Completes when the island's finished quests reach its total minus one.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for all of an island's quests but one.</summary>
public class GoalCompleteIsland : Goal
{
    [Field] string _id = "";

    public string Island => _id;

    public override void Update()
    {
        // With 8 quests, 7 are enough. An unknown island is ruled out first, since counts of 0
        // would pass as 0 >= -1.
        if (Game.IslandsController.TryGetIsland(_id, out _) && Game.Quests.GetCompleteQuestsCount(_id) >= Game.Quests.GetQuestsCountByWorldName(_id) - 1)
            Complete();
    }

    public override void SetIcon(EntityImage icon) => icon.Init(Game.IslandsController.GetIslandIcon(_id));

    public override void ShowHints() => ShowMapButtonHint(_id);
}
