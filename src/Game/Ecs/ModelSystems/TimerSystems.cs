namespace VazuZududuv;

// A countdown that has run out goes; whoever waits for it looks for its absence.
public partial class World
{
    static readonly Action<Entity, Timer> _removeCompleted = static (entity, timer) =>
    {
        if (timer.IsCompleted)
            entity.Remove<Timer>("TimerSystem");
    };

    /// <summary>Countdowns of what stands on the field. They end while the player is there.</summary>
    void TimerSystem() =>
        Group<Without<BankItem, Offer, Island, DailyQuestTag>>().ForeachDeprecated(_removeCompleted);

    /// <summary>Countdowns that end wherever the player is.</summary>
    void IdleTimerSystem()
    {
        Group<WithAny<BankItem, Offer, Island, DailyQuestTag>>().ForeachDeprecated(_removeCompleted);
        Group<Upgrading, StorageObject>().ForeachDeprecated(_removeCompleted);
    }

    /// <summary>What can't be reached stands still.</summary>
    void TimerFrozenSystem()
    {
        Group<FieldNotReachable, Without<AlwaysReachable>>().ForeachDeprecated<Timer>(static (entity, timer) => SetFrozen(entity, timer, true));
        Group<WithAny<AlwaysReachable, Without<FieldNotReachable>>>().ForeachDeprecated<Timer>(static (entity, timer) => SetFrozen(entity, timer, false));
    }

    static void SetFrozen(Entity entity, Timer timer, bool isFrozen)
    {
        if (timer.IsFrozen == isFrozen)
            return;
        timer.IsFrozen = isFrozen;
        entity.Set(timer);
    }
}
