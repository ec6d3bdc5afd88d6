namespace TestScenes;

// What the player does in the Spoon Drawer.
public sealed partial class GamePlayer
{
    public static List<Entity> SeasonTasks(bool daily) =>
        [.. Game.HomeWorld.Group().Enumerate<GoldPassQuest>().Select(static found => found.Entity).Where(task => task.Has<Daily>() == daily)];

    public static VazuZududuv.Goals.Goal GoalOf(Entity task) =>
        task.Match(out QuestRuntime runtime) ? (VazuZududuv.Goals.Goal)runtime.Actions[0] : throw new InvalidOperationException("The task doesn't run.");

    /// <summary>Whoever was long away is greeted by other windows first.</summary>
    public void CloseGreetings(Type? until = null)
    {
        for (Wait(1); Stage.Root.GetAllInChildren<WindowBehaviour>().Find(static window => window.IsOpen) is { } open && open.GetType() != until; Wait(1))
            open.Close();
    }

    public void WaitForSeasonNotice()
    {
        CloseGreetings(until: typeof(GoldPassSrartDialog));
        WaitForOffer<GoldPassSrartDialog>();
    }

    /// <param name="tab">"rewards", "tasks" or "perks".</param>
    public GoldPassDialog OpenDrawer(string tab = "rewards")
    {
        if (Find<GoldPassDialog>() is not { IsOpen: true })
            Tap(Hud.GoldPassButton);
        var drawer = WaitForOffer<GoldPassDialog>();
        TurnTo(drawer, "gui/goldpass/tab_" + tab);
        return drawer;
    }

    /// <summary>The buttons of that name on the page that shows.</summary>
    public static List<Button> ButtonsOf(Behaviour window, string name) => window.Object.GetAllInChildren<Button>().FindAll(button => button.Object.Name == name);

    /// <summary>Takes all that waits on a page of the drawer, and tells how many that were.</summary>
    public int TakeFromDrawer(string tab)
    {
        var drawer = OpenDrawer(tab);
        var buttons = ButtonsOf(drawer, "getButton");
        foreach (var button in buttons)
        {
            if (button.Object.GetInParents<ScrollView>() is { } track)
                track.ScrollToX(button.Object, center: true, fast: true);
            Frame();
            Tap(button);
        }
        WaitFor(() => !Game.Gui!.DropProfit.IsFlying);
        return buttons.Count;
    }
}
