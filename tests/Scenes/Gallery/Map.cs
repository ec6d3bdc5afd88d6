/*
 * Sets up pictures of the sea chart, of the dialogs for unlocking an island and of two dialogs
 * that belong to islands. The states build on one another, from ReadyToSail through
 * TwoIslandsBehind to FirstClosed, so a change to an early one reaches the later ones. Most chart
 * cases go through OpenChart, and an island to be pointed at must be marked before that call.
 */
namespace TestScenes;

static class MapGallery
{
    /// <summary>
    /// Read from left to right, the sum tells a voyage: the bell rung three times, saucer unlocked,
    /// then the bell rung twice more.
    /// </summary>
    static State TwoIslandsBehind => States.ReadyToSail + States.AtLevel(14) + States.BellRung(3) + States.Unlocked("saucer") + States.BellRung(2);

    static State InTheMiddleTier => States.Contestant(340) + new State("in the middle tier", static () => { })
    {
        // The work is done in Play, not in the state's plain action, because HearEverybodyOut
        // needs the player.
        Play = static player =>
        {
            LeaguesSystem.CompleteCurrentIsland(cheat: false);
            player.HearEverybodyOut();
        },
    };

    public static GalleryCase FirstVoyage => GalleryCase.Of<MapWindow>(States.StoryTold + States.AtLevel(4), OpenChart) with { Seconds = 2 };

    static State FirstClosed => TwoIslandsBehind + States.Unlocked("ladle") + States.EventRunning + new State("first closed", static () =>
    {
        Game.IslandsController.TryGetIsland(States.FirstIsland, out var island);
        Game.IslandsController.CloseIsland(island, straightFinish: true);
    });

    public static GalleryCase FarOut => GalleryCase.Of<MapWindow>(FirstClosed, OpenChart) with { Seconds = 2 };

    public static GalleryCase ClosedIsland => GalleryCase.Of<MapWindow>(FirstClosed, player =>
    {
        OpenChart();
        // Gives the chart a second to settle before the slot of the closed island is pressed.
        player.Wait(1);
        player.Answer(player.WaitFor<MapWindow>().GetSlot(States.FirstIsland), "_selfButton");
    });

    public static GalleryCase ThreeTiers => GalleryCase.Of<MapWindow>(InTheMiddleTier, OpenChart) with { Seconds = 2 };

    public static GalleryCase TierPointedAt => PointingAtTheEvent(InTheMiddleTier);

    public static GalleryCase EventPointedAt => PointingAtTheEvent(TwoIslandsBehind + States.EventRunning);

    public static GalleryCase SecondPage => GalleryCase.Of<MapWindow>(States.ReadyToSail, () =>
    {
        OpenChart();
        // Looks for the window at once, without waiting, so this relies on OpenChart having made
        // it by the time it returns.
        GamePlayer.Find<MapWindow>()!.OnRightButtonClick();
    });

    /// <summary>
    /// TwoIslandsBehind leaves ladle locked, as FirstClosed has to unlock it on top, so there is
    /// still something to ask for.
    /// </summary>
    public static GalleryCase Provisions => GalleryCase.Of<UnlockIslandDialog>(TwoIslandsBehind + States.Owning("plank", 20), () =>
        UnlockIslandDialog.Open(Game.IslandsController.GetIslandEntity(new Island("ladle"))));

    /// <summary>
    /// Stops short of unlocking saucer, which TwoIslandsBehind does next.
    /// </summary>
    public static GalleryCase ProvisionsWithAllFound => GalleryCase.Of<UnlockIslandDialog>(States.ReadyToSail + States.AtLevel(14) + States.BellRung(3), () =>
        UnlockIslandDialog.Open(Game.IslandsController.GetIslandEntity(new Island("saucer"))));

    public static GalleryCase Bell => GalleryCase.Of<PortalDialog>(States.ReadyToSail + new State("to go ashore", static () => { }), player =>
    {
        // Sails only from home, since the game may already be at an island when the action runs.
        if (Game.CurrentWorldType == WorldType.Home)
            player.SailTo(States.FirstIsland);
        Game.CurrentWorld.CreateEntity().Set(new SideQuest());
        SingletonWindowBehaviour.GetInstance<PortalDialog>().Open(Game.CurrentWorld);
    });

    public static GalleryCase IslandBeginsAnew => GalleryCase.Of<IslandVersionDialog>(States.NewPlayer, () =>
        SingletonWindowBehaviour.GetInstance<IslandVersionDialog>().Show(RewardsGallery.Reward, new Island("teaspoon")));

    public static GalleryCase LaterContestIsland => GalleryCase.Of<MapWindow>(States.Contestant(0), () =>
    {
        MapWindow.MarkToOpen("cakestand", null);
        OpenChart();
    }) with
    { Seconds = 2 };

    /// <summary>
    /// Marks the running event's island and then opens the chart, so the state must include an
    /// active event.
    /// </summary>
    static GalleryCase PointingAtTheEvent(State state) => GalleryCase.Of<MapWindow>(state, () =>
    {
        MapWindow.MarkToOpen(Game.IslandsController.activeEventIsland.Name, null);
        OpenChart();
    }) with
    { Seconds = 1.2 };

    static void OpenChart() => GamePlayer.Hud.OnMapClick();
}
