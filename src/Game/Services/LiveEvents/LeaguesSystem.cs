using System.Diagnostics.CodeAnalysis;

namespace VazuZududuv;

/// <summary>
/// Turns the server's competitions into play: accepts one, keeps its islands in step with it, and pays the place at its
/// end. It leaves competitions alone until the event island that needs none is behind the player.
/// </summary>
public static partial class LeaguesSystem
{
    // What was asked of the server, and is not asked again until its lists have come anew.
    static readonly HashSet<long> acceptingCompetitions = [], addScoreCompetitions = [], complateCompetitions = [];

    /// <summary>The service whose lists are followed; null until then.</summary>
    static Server.LeaguesService? _leagues;

    static Competition currentCompetition;

    /// <summary>The event island that starts without a competition.</summary>
    static string? localEvent;

    /// <summary>The player has finished that island, which counts as the first of the next competition.</summary>
    static bool forceSilverLeague;

    static IslandsController Islands => Game.IslandsController;

    public static void Initialize()
    {
        Forget();
        localEvent = Game.Settings.Group().Enumerate<IslandBalance>().ToList().Find(static found => found.Component1.Description is { FirstLocalStart: true }).Component1.Description?.Name;
    }

    public static void Update()
    {
        if (!CloseEndedIslands())
            return;
        Refresh();
        if (_leagues == null || !Game.Server.TryGetTimeStamp(out var now))
            return;
        var competitions = _leagues.Competitions;
        for (var i = 0; i < competitions.Count; i++)
            if (now >= competitions[i].EndTime && competitions[i].ResultId != null)
            {
                Settle(competitions[i]);
                return;
            }

        // Nobody may join on the last day, so one who had to make room on a full server then never hears how it ends.
        if (currentCompetition.Data is { } current && now >= current.EndTime && !competitions.Contains(current))
        {
            currentCompetition = default;
            Game.FieldView?.Gui?.CheckCompetitionButton();
        }
        JoinRunning(now);
    }

    static void Refresh()
    {
        if (_leagues != null || Game.Server is not { Leagues.IsInitialized: true } || !forceSilverLeague && !IsLocalEventDone())
            return;
        _leagues = Game.Server.Leagues;
        _leagues.Competitions.OnChanged += CompetitionList_OnChanged;
        _leagues.Boards.OnChanged += BoardList_OnChanged;
    }

    static bool IsLocalEventDone() => Islands.IsIslandDone(localEvent, accountDeprecated: true) || Islands.TryGetIslandEntity(localEvent, out var entity) && entity.Has<IsCompleted>();

    // ---- beginning

    static void JoinRunning(long now)
    {
        var competitions = _leagues!.Competitions;
        for (var i = 0; i < competitions.Count && currentCompetition.IsNull; i++)
            if (competitions[i].StartTime < now && now < competitions[i].EndTime && !CompetitionLedger.IsSettled(competitions[i].ID))
                Join(competitions[i], now);
    }

    static void Join(CompetitionData competition, long now)
    {
        if (competition.Status == CompetitionStatus.New)
            Accept(competition);
        else if (competition.Location != null && (!forceSilverLeague || SkipFirstIsland(competition, now)))
        {
            currentCompetition = Pair(competition);
            UpdateIslands();
            LeagueUpdateDialog.CheckUpgrade();
        }
    }

    static void Accept(CompetitionData competition)
    {
        if (!acceptingCompetitions.Add(competition.ID))
            return;
        _leagues!.Accept(competition);

        // A server that is new to the player offers him the one that he is in, too.
        if (Game.HomeWorld.Group<EventIteration>().Enumerate<Island>().Any(found => found.Component1.Meta!.CompetitionID == competition.ID))
            return;
        var currency = Game.Settings.Resources.CompetitionCurrency;
        Resource.RemoveWithoutAnalytics(currency, Resource.GetValue(currency), ignoreLogging: true);
        Game.SweetPass.StopSweetPass();
        Game.HomeWorld.Group<WithAny<EventQuestGift, EventSideQuest>>().ForeachDeprecated(static entity => entity.SafeDestroy(immediately: false));
    }

    /// <summary>Gets the score that a league asks for, then has the first island counted. True when the server has agreed to both.</summary>
    static bool SkipFirstIsland(CompetitionData competition, long now)
    {
        if (competition.UserScore < competition.QualificationPoints)
        {
            if (addScoreCompetitions.Add(competition.ID))
                _leagues!.AddScore(competition, Math.Max(competition.QualificationPoints - _leagues.GetScore(competition), 0));
            return false;
        }
        if (competition.LeagueID == null)
            return false;
        if (competition.GetIslandIndex() == 1)
        {
            if (complateCompetitions.Add(competition.ID))
                _leagues!.Complete(competition);
            return false;
        }
        if (Islands.TryGetIslandEntity(localEvent, out var entity))
        {
            entity.Set(new Timer(TimeSpan.FromSeconds(competition.EndTime - now)));
            entity.Set(new IsCompleted());
        }
        forceSilverLeague = false;
        return true;
    }

    // ---- while it runs

    public static bool IsCompetitionActive() => !currentCompetition.IsNull;

    public static bool TryGetCurrentCompetition(out Competition competition) => !(competition = currentCompetition).IsNull;

    public static bool IsAtLastIsland(Competition competition) => competition.Data!.GetIslandIndex() >= competition.Data.IslandsCount;

    /// <summary>Until the server has been heard, the island says which competition it is for, and the save keeps the score.</summary>
    public static void AddScore(int score)
    {
        if (currentCompetition.Data is { } competition)
            _leagues!.AddScore(competition, score);
        else if (FindCompetitionOf(Game.CurrentWorld.Name) is { } id)
            CompetitionLedger.SetEarned(id, CompetitionLedger.GetEarned(id) + score);
    }

    /// <summary>The competition for which an island runs, as the save has it.</summary>
    public static long? FindCompetitionOf(string worldName) =>
        Islands.TryGetIslandEntity(worldName, out var entity) && entity.Match(out Island island, out Timer _) && island.Meta!.CompetitionID is not 0 and var id ? id : null;

    /// <summary>All quests of the event island are done.</summary>
    /// <param name="cheat">On the last island it ends the competition.</param>
    public static void CompleteCurrentIsland(bool cheat)
    {
        if (currentCompetition.Data is not { } competition)
            forceSilverLeague |= localEvent != null && (localEvent == Game.CurrentWorld.Name || localEvent == Islands.activeEventIsland.Name);
        else if (!IsAtLastIsland(currentCompetition))
            CompleteIsland(competition);
        else if (cheat)
            competition.EndTime = int.MinValue;
    }

    /// <summary>Asked twice before the server has answered, it would skip an island.</summary>
    static void CompleteIsland(CompetitionData competition)
    {
        if (Islands.TryGetIsland(competition.Location, out var island) && island.Meta!.State == IslandState.Active && complateCompetitions.Add(competition.ID))
            _leagues!.Complete(competition);
    }

    static void CompetitionList_OnChanged(BindingChangedType type, int index)
    {
        if (type == BindingChangedType.Cleared)
            ForgetRequests();
        if (type is not (BindingChangedType.Added or BindingChangedType.Changed) || currentCompetition.Data is not { } before || _leagues!.Competitions[index].ID != before.ID)
            return;

        // The board of a new league may still be on its way.
        var next = Pair(_leagues.Competitions[index]);
        Follow(next.Board == null ? new Competition(next.Data, currentCompetition.Board) : next);

        // The server no longer knows the player.
        if (next.Data!.Status == CompetitionStatus.New)
            Accept(next.Data);
        if (next.Data!.GetIslandIndex() != before.GetIslandIndex())
        {
            complateCompetitions.Remove(before.ID);
            UpdateIslands();
        }
        else if (type == BindingChangedType.Added)
        {
            // The server may not have heard of an island that was finished while the line was down.
            LeagueUpdateDialog.CheckUpgrade();
        }
    }

    static void BoardList_OnChanged(BindingChangedType type, int index)
    {
        if (type is not (BindingChangedType.Added or BindingChangedType.Changed) || !_leagues!.TryGetCompetition(_leagues.Boards[index], out var competition))
            return;
        var pair = new Competition(competition, _leagues.Boards[index]);
        if (competition.ID == currentCompetition.Data?.ID)
            Follow(pair);
        else
            UpdateEntities(pair);
    }

    static void Follow(Competition competition)
    {
        var hasQualified = !currentCompetition.IsQualified() && competition.IsQualified() && !forceSilverLeague;
        currentCompetition = competition;
        UpdateEntities(competition);
        if (!hasQualified || Game.Gui is not { } gui)
            return;

        // The board waits for what can't simply be closed: a talk would begin anew, and a game of dominoes be lost.
        if (!gui.WindowManager.HasUnfinished())
            gui.WindowManager.CloseAll();
        LeagueTableDialog.Open();
    }

    static Competition Pair(CompetitionData competition) => new(competition, _leagues!.TryGetBoard(competition, out var board) ? board : null);

    // ---- the end

    /// <summary>The server offers it again until it has heard that it is settled, so the save says so, too.</summary>
    static void Settle(CompetitionData competition)
    {
        var board = Pair(competition).Board;

        // Closing an island may save, and no save must call it settled without its reward.
        if (!CompetitionLedger.IsSettled(competition.ID))
            CloseIslands(competition);
        if (CompetitionLedger.TrySettle(competition.ID) && TryGetCompetitionUserData(competition, board, out var entry))
            PayPlace(competition, board, entry);
        if (competition.ID == currentCompetition.Data?.ID)
            currentCompetition = default;
        Game.FieldView?.Gui?.CheckCompetitionButton();

        // A reward that isn't on the disk must be offered again. Another computer finds it in the save that the server gets first.
        if (Game.SaveForce())
        {
            Game.UploadSave(force: true);
            _leagues!.Finalize(competition);
        }
        else
        {
            _leagues!.Competitions.Remove(competition);
        }
    }

    static void PayPlace(CompetitionData competition, BoardData? board, BoardEntry entry)
    {
        if (Islands.TryGetIsland(competition.Location, out var island))
            Analytics.SendCompetitionEndAnalyticsEvent(island.Name, entry.Place, entry.UserScore, island.Meta!, board?.Id ?? 0, competition.LeagueID ?? 0);
        if (!TryGetReward(competition, board, entry.Place, out var reward))
            return;
        Resource.Add(reward, $"leaderboard_{entry.Place}", IncomeSource.Reward, UpdateMode.Model);
        LeagueTableDialog.Open(new Competition(competition, board));
        SingletonWindowBehaviour.GetInstance<CompetitionRewardWindow>().Open(reward, entry.Place, WindowPriority.Low);
    }

    /// <summary>What a place in the competition's league pays.</summary>
    public static bool TryGetReward(CompetitionData competition, BoardData? board, int userPlace, [NotNullWhen(true)] out ItemsSet? reward)
    {
        var league = competition.LeagueID is { } id ? Game.BalanceManager.IslandsBalance.GetDescription($"IslandEventLeague_{id}") : null;
        return (reward = league?.RatingRewardList.FindLast(bracket => userPlace >= bracket.Rating)?.Reward) != null;
    }

    public static BoardEntry[] GetOpponentsOrderedByPlace(CompetitionData? competition, BoardData? board)
    {
        var entries = board?.BoardEntries ?? [];
        Array.Sort(entries, static (first, second) => first.Place.CompareTo(second.Place));
        return entries;
    }

    public static bool TryGetCompetitionUserData(CompetitionData? competition, BoardData? board, [NotNullWhen(true)] out BoardEntry? entry) =>
        (entry = Array.Find(board?.BoardEntries ?? [], static entry => entry.UserId == Game.Server.UserId)) != null;

    public static bool TryGetCurrentCompetitionUserData([NotNullWhen(true)] out BoardEntry? entry) =>
        TryGetCompetitionUserData(currentCompetition.Data, currentCompetition.Board, out entry);

    static void ForgetRequests()
    {
        acceptingCompetitions.Clear();
        addScoreCompetitions.Clear();
        complateCompetitions.Clear();
    }

    public static void Forget()
    {
        _leagues?.Competitions.OnChanged -= CompetitionList_OnChanged;
        _leagues?.Boards.OnChanged -= BoardList_OnChanged;
        (_leagues, currentCompetition, localEvent, forceSilverLeague) = (null, default, null, false);
        ForgetRequests();
    }
}
