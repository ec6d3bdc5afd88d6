namespace TestScenes;

public sealed partial class GamePlayer
{
    /// <summary>A favour is done and not collected, or the island's gift waits.</summary>
    public static bool HasFavoursToCollect =>
        Game.CurrentWorld.Group<SideQuest, IsCompleted, Without<IsCollected, EventSideQuest>>().HasEntities() || Game.CurrentWorld.Singleton.Has<SideQuestsNotCollected>();

    public SideQuestsDialog OpenFavours()
    {
        if (Find<SideQuestsDialog>() is { IsOpen: true } open)
            return open;
        Tap(Hud.SideQuestButton);
        return WaitFor<SideQuestsDialog>();
    }

    /// <summary>Takes the reward of every favour that is done, the island's gift if that was all of them, and closes the list.</summary>
    public void CollectFavours()
    {
        var list = OpenFavours();
        while (list.Object.GetAllInChildren<Button>().Find(button => button.Object.Name == "_collectButton") is { } due)
        {
            Tap(due);
            Wait(0.7);
        }
        if (list.IsAllSideQuestCollected())
        {
            TapIslandGift(list);
            Wait(0.7);
        }
        Answer(list, "close");
        Wait(0.5);
    }

    public void TapIslandGift(SideQuestsDialog list) => Tap(list.Object.GetAllInChildren<Button>().Single(button => button.Object.Parent!.Name == "gift"));
}
