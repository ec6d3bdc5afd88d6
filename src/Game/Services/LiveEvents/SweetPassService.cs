namespace VazuZududuv;

/// <summary>
/// The pass of a contest's islands. Each island has its own track and its own points in its world; the purchase is noted
/// at home, and holds for all of them until the next contest is accepted.
/// </summary>
public class SweetPassService
{
    public SweetPassService()
    {
        IsActive = Home.Match(out SweetPassGlobal global) && global.IsActive;

        // Older saves kept the track at home.
        if (!IsActive && Home.Match(out SweetPass pass) && pass.IsActive)
            ActiveateSweetPass();
    }

    /// <summary>It is bought for the current contest.</summary>
    public bool IsActive { get; private set; }

    public static Guid Currency => Game.Settings.Resources.SweetPassCurrency;

    static Entity Home => Game.HomeWorld.Singleton;

    static Entity Here => Game.CurrentWorld.Singleton;

    public void InitSweetPass(bool reset)
    {
        var (islands, name) = (Game.IslandsController, Game.CurrentWorld.Name);
        if (Game.CurrentWorldType != WorldType.Island || !islands.TryGetIslandEntity(name, out var island) || !island.Has<EventIteration>())
            return;
        if (islands.GetIslandBalance(name) is not { FirstLocalStart: false })
        {
            Here.Remove<SweetPass>();
            return;
        }
        if (reset || !Here.Has<SweetPass>())
        {
            var pass = !reset && Home.Match(out SweetPass carried) ? carried : Create();
            Here.Set(pass);
            Resource.SetValue(Currency, pass.CurrentPoints);
            if (!Home.Has<SweetPassGlobal>())
                Home.Set(new SweetPassGlobal { ShowTutorial = true });
        }

        // A counter isn't saved, and only those at home are given back by the load.
        Resource.GetEntity(Currency).Set(new ResourceView(Resource.GetValue(Currency)));
        if (Home.Has<OwedSweetPass>() && IsRunning(island))
        {
            Home.Remove<OwedSweetPass>();
            ActiveateSweetPass();
        }
        UpdateSweetPass();
    }

    static bool IsRunning(Entity island) => island.Match(out Timer timer, out IslandBalance balance) && timer.Remain > TimeSpan.Zero && !balance.Description.FirstLocalStart;

    /// <summary>A pass that was paid for as its contest ended is kept for the next one that the player sails to.</summary>
    public static void KeepIfLate()
    {
        if (!Game.HomeWorld.Group<IsOpen, EventIteration>().Enumerate<Island>().Any(static found => IsRunning(found.Entity)))
            Home.Set(new OwedSweetPass());
    }

    static SweetPass Create()
    {
        var design = Game.BalanceManager.SweetPass.Rewards;
        var pass = new SweetPass { Points = [.. design.Points], FreeReward = Copy(design.Free), SweetPassReward = Copy(design.SweetPass) };
        pass.HasNewRewards = pass.UpdateRewards(-1, 0);
        return pass;

        static SweetPass.Reward[] Copy(List<ItemsSet> row) => [.. row.Select(static items => new SweetPass.Reward { Items = items == null ? [] : new ItemsSet(items) })];
    }

    public void UpdateSweetPass()
    {
        if (!Here.Match(out SweetPass pass))
            return;

        // The purchase awards every paid step that has been reached already.
        var (paidOld, value) = (IsActive && !pass.IsActive ? -1 : pass.CurrentPoints, Resource.GetValue(Currency));
        pass.IsActive |= IsActive;
        pass.HasNewRewards = pass.UpdateRewards(pass.CurrentPoints, value, paidOld, value);
        Here.Set(pass with { CurrentPoints = value });
    }

    public void OnResourceChanged(int value)
    {
        if (Here.Match(out SweetPass pass))
            Here.Set(pass with { HasNewRewards = pass.UpdateRewards(pass.CurrentPoints, value), CurrentPoints = value });
    }

    public void ActiveateSweetPass()
    {
        IsActive = true;
        Home.Match(out SweetPassGlobal global);
        Home.Set(global with { IsActive = true });
        UpdateSweetPass();
        Game.Save();
        if (Game.Gui is { } gui && gui.WindowManager.TryGet(out EventWindow? window))
            window.InitializeSweetPass();
    }

    public void StopSweetPass()
    {
        IsActive = false;
        Home.Remove<SweetPassGlobal>();
        Home.Remove<SweetPass>();
    }

    /// <summary>Pays a step that is reached, open and not yet taken, and gives what it has paid. The caller lets that fly to the counters.</summary>
    /// <param name="factor">For resources; a decoration is given once.</param>
    public ObjectsSet? Take(bool isFree, int index, int factor)
    {
        if (!Here.Match(out SweetPass pass) || IslandLeftovers.AreHandedOver)
            return null;
        ref var reward = ref (isFree ? pass.FreeReward : pass.SweetPassReward)[index];
        if (reward.IsReceived || !isFree && !IsActive || Resource.GetValue(Currency) < pass.Points[index])
            return null;

        reward.IsReceived = true;
        var paid = new ObjectsSet();
        foreach (var (id, item) in reward.Items)
            paid[id] = EventPrize.IsResource(id) ? item.Count * factor : 1;
        EventPrize.Pay(paid, $"sweet_pass_{index + 1}");
        reward.Event("sweet_pass_step_get", isFree ? "free" : "paid", index + 1);
        Here.Set(pass with { HasNewRewards = pass.UpdateRewards(Resource.GetValue(Currency)) });
        Game.Save();
        return paid;
    }

    /// <summary>The steps of an island's track that are reached and not taken. A pass that came too late for it is kept whole for the next.</summary>
    public List<ObjectsSet> ListStepsLeft(World island)
    {
        if (!island.Singleton.Match(out SweetPass pass))
            return [];
        var isBought = (IsActive || pass.IsActive) && !Home.Has<OwedSweetPass>();
        return [.. Left(pass.FreeReward), .. Left(isBought ? pass.SweetPassReward : [])];

        IEnumerable<ObjectsSet> Left(SweetPass.Reward[] row) =>
            row.Where((step, index) => !step.IsReceived && pass.CurrentPoints >= pass.Points[index]).Select(static step => new ObjectsSet(step.Items));
    }
}
