namespace VazuZududuv;

public partial class World
{
    /// <summary>
    /// Production: one order after the other runs under its building's countdown. Without one the running order is done.
    /// </summary>
    void QueueSessionSystem()
    {
        foreach (var (entity, _, building) in Group<Multi<ProductionSession>, Level, Without<Timer>>().Enumerate<BuildingLevelView, BuildingBalance>())
            try
            {
                AdvanceQueue(entity, building);
            }
            catch (Exception exception)
            {
                LogFault(entity, exception);
            }
    }

    static void AdvanceQueue(Entity entity, BuildingBalance building)
    {
        var sessions = new Multi<ProductionSession>(entity);
        for (var i = 0; i < sessions.Count; i++)
        {
            var session = sessions[i];
            if (session.IsDone)
                continue;
            if (!TryGetDuration(entity, building, session, out var seconds))
            {
                sessions.RemoveAt(i--);
                Refund(entity, session);
                continue;
            }
            if (session.IsWait)
            {
                entity.Add(new Timer((int)seconds));
                session.StartProgress();
                sessions[i] = session;
                return;
            }
            if ((Game.Now - session.StartTime).TotalSeconds - seconds > 1)
            {
                CorrectionQueue(entity, sessions, building);
                return;
            }
            session.Done();
            sessions[i] = session;
            Game.Settings.Sounds.Game.GrowFinished.Play(fadeIn: true);
        }
    }

    /// <summary>Catches up with a queue that ran on while nobody looked: its orders followed each other without a pause.</summary>
    static void CorrectionQueue(Entity entity, Multi<ProductionSession> sessions, BuildingBalance building)
    {
        var start = DateTime.MinValue;
        for (var i = 0; i < sessions.Count; i++)
        {
            var session = sessions[i];
            if (!TryGetDuration(entity, building, session, out var seconds))
                continue;
            if (session.IsProgress)
                start = session.StartTime;
            var passed = TimeSpan.FromSeconds(Math.Floor((Game.Now - start).TotalSeconds));
            // An order whose time is over gets no countdown: that would bring it back here in every frame.
            if (passed.TotalSeconds >= seconds)
            {
                session.Done();
                sessions[i] = session;
                start += TimeSpan.FromSeconds(seconds);
            }
            else if (passed > TimeSpan.Zero)
            {
                entity.Add(new Timer(passed, TimeSpan.FromSeconds((int)seconds)));
                session.StartSince(Game.Now - passed);
                sessions[i] = session;
                return;
            }
        }
    }

    /// <summary>An upgrade takes the place of a running order's countdown. Afterwards what is left of it goes on.</summary>
    static void ResumeProduction(Entity entity)
    {
        if (!entity.Match(out BuildingBalance building))
            return;
        foreach (var session in new Multi<ProductionSession>(entity))
            if (session.IsProgress && TryGetDuration(entity, building, session, out var seconds))
            {
                var timer = new Timer(Game.Now - session.StartTime, TimeSpan.FromSeconds((int)seconds));
                if (!timer.IsCompleted)
                    entity.Set(timer);
                return;
            }
    }

    /// <summary>False when the building no longer offers the product.</summary>
    static bool TryGetDuration(Entity entity, BuildingBalance building, ProductionSession session, out float seconds)
    {
        seconds = 0;
        if (building.ProductionItems?.ContainsKey(session.Resource) != true
            || Game.BalanceManager.ResourcesBalance.GetDescription(session.Resource) is not { } product)
            return false;
        seconds = product.Time / Resource.GetProductionBoost(entity);
        return true;
    }

    static void Refund(Entity entity, ProductionSession session)
    {
        if (Game.BalanceManager.ResourcesBalance.GetDescription(session.Resource)?.RequiredItems is { } paid)
            Resource.Add(paid, entity, IncomeSource.Refund);
    }
}
