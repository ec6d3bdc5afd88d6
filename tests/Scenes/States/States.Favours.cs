namespace TestScenes;

public static partial class States
{
    /// <summary>The first island that has favours is open.</summary>
    public static State BoundForFavours => ReadyToSail + AtLevel(9) + BellRung(3) + Unlocked("saucer") + StoryTold;

    /// <summary>The current island's favour at that place in its file has come so far; without a count it is done.</summary>
    public static void AdvanceFavour(int index, int? count = null)
    {
        var goal = SideQuests.SettingsOf(Game.SideQuests.GetQuests()[index])!.Goals[0];
        goal.SetCurrentValue(count ?? goal.NeedValue);
    }
}
