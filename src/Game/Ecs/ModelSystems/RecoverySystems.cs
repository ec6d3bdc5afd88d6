namespace VazuZududuv;

public partial class World
{
    /// <summary>Energy and its like come back by themselves, up to their maximum.</summary>
    void RecoveryResourcesSystem()
    {
        Group<Resource, Maximum, RecoveryTimeSpan, Without<RecoveryDateTime>>().ForeachDeprecated(static entity => entity.Add(new RecoveryDateTime(Game.Now)));
        Group<RecoveryDateTime>().ForeachDeprecated<Resource, Maximum, RecoveryTimeSpan>(Recover);
    }

    static void Recover(Entity entity, Resource resource, Maximum maximum, RecoveryTimeSpan span)
    {
        if (span.Value <= 0 || !entity.Match(out RecoveryDateTime since, out Settings settings))
            return;
        var units = Math.Floor((Game.Now - since).TotalMinutes / span.Value);
        if (units < 1)
            return;
        var gain = (int)Math.Min(units, (long)maximum.Value - resource.Value);
        if (gain > 0)
            Resource.Add(settings.Value, gain, entity, IncomeSource.Reward);

        // The time for which it was full doesn't count, should the maximum ever rise.
        entity.Set(new RecoveryDateTime(since.Value + TimeSpan.FromMinutes((double)span.Value * (gain > 0 ? gain : units))));
    }

    /// <summary>From when on the bank counts its days.</summary>
    void BankSystem()
    {
        if (!Singleton.IsNull && !Singleton.Has<BankUpdateTime>())
            Singleton.Add(new BankUpdateTime(Game.Now));
    }
}
