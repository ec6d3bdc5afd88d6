namespace VazuZududuv;

public partial class World
{
    /// <summary>Animals aren't bought: they move in as the player's level and quests allow, and never leave.</summary>
    void AnimalSystem()
    {
        if (Game.CurrentWorldType != WorldType.Home || !Group<CheckAnimals>().HasEntities())
            return;
        Group<CheckAnimals>().ForeachDeprecated(static request => request.Destroy(imidiatly: true));

        var level = Game.PlayerProfile.GetPlayerLevel();
        foreach (var (kind, settings, allowed, condition) in Game.Settings.Group<AnimalBalance>().Enumerate<Settings, CountOnPlayerLevel, QuestCondition>())
            if (condition.IsQuestDone())
                for (var count = Game.FieldView!.GetObjectCount(settings); count < allowed.GetCount(level); count++)
                    CreateEntity(kind);
    }
}
