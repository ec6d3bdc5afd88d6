namespace VazuZududuv;

/// <summary>Tells the player of his new league, before he sails to its island.</summary>
public class LeagueUpdateDialog : SingletonWindowBehaviour
{
    [Field] Label leagueText = null!;
    [Field] Image leagueImage = null!;

    Action? action;

    /// <summary>Reports the event island to the leagues when it has quests, and all of them are done.</summary>
    public static void CheckUpgrade()
    {
        var (islands, name) = (Game.IslandsController, Game.GetCurrentWorldName());
        if (islands.IsEventIslandActive() && (Game.CurrentWorldType == WorldType.Home || islands.GetIslandBalance(name) is { IslandType: IslandType.Story }))
            name = islands.activeEventIsland.Name;
        if (name != islands.activeEventIsland.Name || !islands.TryGetIslandEntity(name, out var island) || island.Has<IsCompleted>())
            return;
        if (Game.Quests.GetQuestsCountByWorldName(name) is > 0 and var quests && Game.Quests.GetCompleteQuestsCount(name) >= quests)
            LeaguesSystem.CompleteCurrentIsland(cheat: false);
    }

    /// <param name="action">Runs when it closes.</param>
    public static void Open(int leagueID, Action? action) => GetInstance<LeagueUpdateDialog>().OpenInternal(leagueID, action);

    void OpenInternal(int leagueID, Action? action)
    {
        this.action = action;
        LeagueQualificationDialog.ShowLeague(leagueID, leagueText, leagueImage);
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        Game.FieldView?.Gui?.Hide(includeResource: true);
        Game.Settings.Sounds.Gui.OpenRewardWindow.Play();
        Motion.Pop([leagueImage]);
    }

    protected override void OnClosing() => Game.FieldView?.Gui?.Show();

    protected override void OnClosed() => action?.Invoke();
}
