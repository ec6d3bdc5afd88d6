namespace TestScenes;

public static partial class States
{
    /// <summary>Monday at midnight: the rota's first season begins.</summary>
    public static readonly DateTime FirstSeason = new(2026, 11, 30, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>The player comes back that many days after the first season began, and its notice is open.</summary>
    public static State SeasonBegun(double days) => AtLevel(15) + Online + new State($"season begun {days} days ago", static () => { })
    {
        Play = player =>
        {
            player.ComeBackAfter(FirstSeason.AddDays(days) - player.Now);
            player.WaitForSeasonNotice();
        },
    };

    /// <summary>The same with so many points, and no window open.</summary>
    public static State InSeason(double days, int points, bool isBought = false) => SeasonBegun(days) + new State($"{points} spoons, bought: {isBought}", static () => { })
    {
        Play = player =>
        {
            player.Escape();
            GiveSpoons(points);
            if (isBought)
                Game.GoldPass.ActivateGoldPass();
            player.Wait(1);
        },
    };

    /// <summary>For a player whose other lessons count as given.</summary>
    public static void ForgetSeasonLesson()
    {
        if (Game.HomeWorld.DoneQuests.TryGet(Game.Tutorial!.GoldPass!.Guid, out Entity record))
            record.Destroy(imidiatly: true);
    }

    public static void GiveSpoons(int points)
    {
        GoldPassService.AddPoints(points, "", IncomeSource.Cheat, default);
        Game.Gui!.DropProfit.Cancel();
    }

    /// <summary>Sets the progress of a season's task to that share of what it asks for.</summary>
    public static void AdvanceTask(Entity task, double share = 1)
    {
        var goal = GamePlayer.GoalOf(task);
        goal.SetCurrentValue((int)(goal.NeedValue * share));
    }
}
