namespace VazuZududuv;

// The event islands of a competition: started for it, timed by it, and closed when their time is up, server or no server.
public static partial class LeaguesSystem
{
    /// <summary>False when the player stands on one, and has to be taken home first.</summary>
    static bool CloseEndedIslands()
    {
        var ended = Game.HomeWorld.Group<IsOpen, EventIteration, Without<Timer>, Without<Endless>>();
        if (!ended.HasEntities())
            return true;
        var islands = ended.Enumerate<Island>().ToList();
        islands.RemoveAll(static found => TryProlong(found.Entity, found.Component1));
        if (Game.CurrentWorldType == WorldType.Island && islands.Exists(static found => found.Component1.Name == Game.CurrentWorld.Name))
        {
            Game.Save();
            Game.ToHomeView();
            return false;
        }
        foreach (var (_, island) in islands)
            Islands.CloseIsland(island, straightFinish: true);
        Game.FieldView?.Gui?.CheckEventButton();
        return true;
    }

    /// <summary>
    /// The game's clock runs ahead after the device's was set back and right again. An island that was closed by it would begin anew for
    /// the same competition, so the server has the last word where it can be heard.
    /// </summary>
    static bool TryProlong(Entity entity, Island island)
    {
        if (Game.Server is not { Leagues.IsInitialized: true } server || !server.TryGetTimeStamp(out var now)
            || server.Leagues.Competitions.FirstOrDefault(known => known.ID == island.Meta!.CompetitionID && now < known.EndTime) is not { } running)
            return false;
        entity.Set(new Timer(TimeSpan.FromSeconds(running.EndTime - now)));
        return true;
    }

    static void UpdateIslands()
    {
        if (currentCompetition.Data is not { Location: { } location } competition || !Game.Server.TryGetTimeStamp(out var now))
            return;

        // The island that needed no competition stands in for the first one.
        var completed = competition.ComplatedLocations ?? [];
        var standIns = Game.HomeWorld.Group<IsOpen, EventIteration, Timer>().Enumerate<IslandBalance>().ToList().Count(static found => found.Component1.Description.FirstLocalStart);
        foreach (var name in completed.Skip(standIns))
            UpdateIsland(name, now, completed: true, force: false);
        UpdateIsland(location, now, completed: false, force: completed.Length > 0);
        Islands.SetActiveEventIsland(location);
        Game.FieldView?.Gui?.CheckEventButton();
        Game.FieldView?.Gui?.CheckCompetitionButton();
    }

    static void UpdateIsland(string name, long now, bool completed, bool force)
    {
        if (!Islands.TryGetIslandEntity(name, out var entity) || !entity.Match(out Island island, out IslandBalance balance) || balance.Description.IslandType != IslandType.Event)
            return;
        if (island.Meta!.CompetitionID != currentCompetition.ID)
            CloseIfRun(name);
        entity.Set(currentCompetition);
        if (island.Meta.State is IslandState.Closed or IslandState.WaitForCondition)
            Islands.StartIsland(name, currentCompetition.ID, force);
        entity.Set(new Timer(TimeSpan.FromSeconds(currentCompetition.EndTime - now)));
        if (completed)
            entity.Set(new IsCompleted());
        else
            entity.Remove<IsCompleted>();
    }

    static void UpdateEntities(Competition competition)
    {
        foreach (var (entity, known) in Game.HomeWorld.Group().Enumerate<Competition>().ToList())
            if (known.Data?.ID == competition.ID)
                entity.Set(competition);
    }

    /// <summary>One that has been started for a later competition meanwhile stays.</summary>
    static void CloseIslands(CompetitionData competition)
    {
        CloseIfRun(localEvent);
        foreach (var name in (competition.ComplatedLocations ?? []).Append(competition.Location))
            if (Islands.TryGetIsland(name, out var island) && island.Meta!.CompetitionID <= competition.ID)
                CloseIfRun(name);
    }

    /// <summary>Closing an island that never ran would report it as finished.</summary>
    static void CloseIfRun(string? name)
    {
        if (Islands.TryGetIsland(name, out var island) && island.Meta!.State != IslandState.WaitForCondition)
            Islands.CloseIsland(island, straightFinish: true);
    }
}
