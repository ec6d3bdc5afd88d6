namespace TestScenes;

public static partial class States
{
    /// <summary>Every quest counts as done, so none starts, speaks or pays, and no lesson is left. It comes before the first one has started.</summary>
    public static State StoryTold => new("story told", static () =>
    {
        foreach (var quest in Game.Quests.Definitions)
            Game.Quests.SetQuestDone(quest.Guid);
        LessonsGiven.Apply();
        Game.Gui!.UpdateBlock();
    });

    /// <summary>The quests that stand before this one in the file count as done. It is for a player who <see cref="GamePlayer.FollowsTheStory"/>.</summary>
    public static State StoryToldUpTo(string id) => new($"story told up to {id}", () =>
    {
        var next = QuestOf(id);
        foreach (var quest in Game.Quests.Definitions.TakeWhile(quest => quest != next))
            Game.Quests.SetQuestDone(quest.Guid);
        PassLessonsOfDoneQuests();
        Game.HomeWorld.CreateEntity().Add(new CheckAnimals());
        Game.Gui!.UpdateBlock();
        Game.Quests.CheckQuestsToStart();
    });

    public static QuestSettings QuestOf(string id) =>
        Game.Quests.Definitions.FirstOrDefault(quest => quest.ID == id) ?? throw new ArgumentException($"There is no quest \"{id}\".");
}
