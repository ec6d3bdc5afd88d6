namespace VazuZududuv;

/// <summary>Keeps its element of the HUD hidden until some quests are done. Asleep it gets no frames, so the GUI module asks it.</summary>
public class QuestGuiCondition : Behaviour
{
    [Field] public Guid[] Quests = [];

    /// <summary>Away from home it is shown even before that.</summary>
    [Field] public bool AlwaysShowOnIsland;

    protected override void OnStarted()
    {
        if (AllQuestsIsDone())
            return;
        Object.Active = false;
        Game.Gui!.AddConditionObserver(this);
    }

    public bool AllQuestsIsDone()
    {
        foreach (var quest in Quests)
            if (Game.Quests is not { } quests || !quests.IsQuestCompleted(quest))
                return false;
        return true;
    }

    /// <summary>Only the quests end the asking: what an island has shown is hidden again at home.</summary>
    public void CheckState()
    {
        var isDone = AllQuestsIsDone();
        Object.Active = isDone || AlwaysShowOnIsland && Game.CurrentWorldType is WorldType.Island or WorldType.Guest;
        if (isDone)
            Game.Gui!.RemoveConditionObserver(this);
    }
}
