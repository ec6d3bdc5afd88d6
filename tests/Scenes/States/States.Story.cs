namespace TestScenes;

public static partial class States
{
    /// <summary>Every quest counts as done, so none starts, speaks or pays. It comes before the first one has started.</summary>
    public static State StoryTold => new("story told", static () =>
    {
        foreach (var quest in Game.Quests.Definitions)
            Game.Quests.SetQuestDone(quest.Guid);
        Game.Gui!.UpdateBlock();
    });
}
