namespace TestScenes;

public static partial class States
{
    /// <summary>The event island that needs no contest has come and gone, so contests can begin.</summary>
    public static State FirstEventOver => new("first event over", static () =>
    {
        foreach (var (name, design) in Game.BalanceManager.IslandsBalance)
            if (design.FirstLocalStart && Game.IslandsController.TryGetIsland(name, out var island))
            {
                Game.IslandsController.CloseIsland(island, straightFinish: false);
                IslandsController.KeepInSave(Game.IslandsController.GetIslandEntity(island));
            }
    });

    const string Contests = "u_location_league/Competition";

    /// <summary>The game is started an hour into the first contest of the rota.</summary>
    public static State AtFirstContest => Online + new State("at the first contest", static () => { })
    {
        Play = static player =>
        {
            player.ComeBackAfter(Valdrix.ServerBase.LongToDateTime(player.Server!.Server.Leagues.Contests[0].Start).AddHours(1) - player.Now);
            player.WaitForServer();
        },
    };

    /// <summary>The game is started an hour into the second contest, when the first season runs too, and offers come.</summary>
    public static State Live => Online + Playing("live", static player =>
    {
        player.ComeBackAfter(Valdrix.ServerBase.LongToDateTime(player.Server!.Server.Leagues.Contests[1].Start).AddHours(1) - player.Now);
        player.WaitForServer();
    }) + Offered;

    /// <summary>The player takes part with this score, and has put away all that greeted him.</summary>
    public static State Contestant(int score) => ReadyToSail + AtLevel(16) + FirstEventOver + AtFirstContest + new State($"contestant with {score}", static () => { })
    {
        Play = player =>
        {
            player.WaitFor(LeaguesSystem.IsCompetitionActive);
            Resource.Add(Game.Settings.Resources.CompetitionCurrency, score, "", IncomeSource.Cheat);
            player.WaitFor(() => LeaguesSystem.TryGetCurrentCompetition(out var contest) && contest.UserScore == score);
            player.HearEverybodyOut();
        },
    };

    /// <summary>Others have joined the running contest, each with his score.</summary>
    public static State Rivals(params (string Name, int Score)[] rivals) => new($"{rivals.Length} rivals", static () => { })
    {
        Play = player =>
        {
            string[] portraits = ["avatar_ines", "avatar_dunya", "avatar_plum", "avatar_tia"];
            foreach (var (index, (name, score)) in rivals.Index())
            {
                player.Befriend(name, level: 16, portraits[index % portraits.Length]);
                AskInContest(player, name, "accept");
                AskInContest(player, name, "add-score", score);
            }
            player.Wait(1);
        },
    };

    public static void AskInContest(GamePlayer player, string rival, string action, int score = 0) =>
        _ = player.Others[rival].Ask(Contests, action, new { id = player.Server!.Server.Leagues.Contests[0].Id, score }).Data ?? throw new InvalidOperationException($"{rival} may not {action}.");
}
