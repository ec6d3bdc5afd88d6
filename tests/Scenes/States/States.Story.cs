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

    /// <summary>As <see cref="StoryToldUpTo"/>, and Kettle shows it: the guests sit, and the Pudding has what it was given.</summary>
    public static State StoryPlayedUpTo(string id) => new State($"story played up to {id}", () =>
    {
        foreach (var quest in Game.Quests.Definitions.TakeWhile(quest => quest.ID != id))
            if (QuestEntity(quest.ID) is { IsNull: false } entity)
            {
                entity.Set(new IsCompleted(finalized: true));
                entity.Set(new Serializable(nameof(Collections.Types.Quests)));
                Game.Quests.Close(entity);
            }
        Guests.OnWorldLoaded();
    }) + StoryToldUpTo(id);

    /// <summary>What grew near the Long Table has been cleared, as it has by the time that guests come.</summary>
    public static State RoomRoundTheTable => new("room round the table", static () =>
    {
        GamePlayer.Thing("altar").Match(out Position table);
        foreach (var (obstacle, position) in Game.HomeWorld.Group<Obstacle>().Enumerate<Position>().ToList())
            if (Math.Abs(position.x - table.x) <= 4 && Math.Abs(position.y - table.y) <= 4)
                Game.FieldView!.DestroyEntity(obstacle, immediately: true);
        Game.FieldView!.UpdateReachable(fullUpdate: true);
    });

    public static QuestSettings QuestOf(string id) =>
        Game.Quests.Definitions.FirstOrDefault(quest => quest.ID == id) ?? throw new ArgumentException($"There is no quest \"{id}\".");
}
