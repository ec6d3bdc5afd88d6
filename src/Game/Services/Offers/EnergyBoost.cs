namespace VazuZududuv;

/// <summary>Clearing obstacles costs less energy for a while, because the player was away for long.</summary>
public struct EnergyBoost(float discount, DateTime endTime) : IComponent, ISerializable
{
    static bool isActive;
    static DateTime boostEnd;
    static float factor;

    /// <summary>The share that is taken off.</summary>
    public float Discount = discount;
    public DateTime EndTime = endTime;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Discount, "Discount");
        serializer.Serialize(ref EndTime, "EndTime");
    }

    /// <summary>What an energy price comes to now.</summary>
    public static int Modifier(int count) => isActive ? (int)MathF.Floor(factor * count) : count;

    /// <summary>The boost for players like this one.</summary>
    /// <param name="saveDelay">How long the player was away.</param>
    /// <param name="delay">How much longer it would have to be; negative when it was long enough.</param>
    public static bool TryGet(TimeSpan saveDelay, out Balance.EnergyBoost.Item? boost, out TimeSpan delay)
    {
        var cohort = Game.AdvertisingManager.GetCurrentCohortName();
        boost = Game.BalanceManager.EnergyBoost.Items.Find(item => item.CohortName == cohort);
        delay = boost == null ? TimeSpan.Zero : boost.Delay - saveDelay;
        return boost != null;
    }

    /// <summary>Gives one to a player who was away for long enough, and returns the values for analytics.</summary>
    public static (string? Reason, int Minutes) Grant(TimeSpan absence)
    {
        if (!TryGet(absence, out var boost, out var missing) || missing >= TimeSpan.Zero || boost == null)
            return (null, 0);
        Game.HomeWorld.Singleton.Set(new EnergyBoost(boost.Discount, Game.GetServerTime() + boost.Length));
        return ($"energy_boost_{(int)MathF.Round(boost.Discount * 100)}", (int)boost.Length.TotalMinutes);
    }

    /// <summary>Goes on with the boost of the home world, if one is running.</summary>
    public static void Initialize()
    {
        isActive = Game.HomeWorld.Singleton.Match(out EnergyBoost boost);
        if (isActive)
        {
            (boostEnd, factor) = (boost.EndTime, 1 - boost.Discount);
            Update();
        }
        if (isActive)
            Icon?.Show(fast: true);
        else
            Icon?.Hide(fast: true);
    }

    /// <summary>Tells the player of the boost that is running, if any.</summary>
    public static void Announce()
    {
        if (isActive && Game.Gui != null)
            SingletonWindowBehaviour.GetInstance<EnergyBoostDialog>().Open();
    }

    /// <summary>Ends it when its time has passed, or would last for years, because it was given under a clock that was far ahead.</summary>
    public static void Update()
    {
        if (!isActive || Game.GetServerTime() is var now && now < boostEnd && !TimeUtils.IsFarAhead(boostEnd, now))
            return;
        Icon?.Hide(fast: false);
        isActive = false;
        Game.HomeWorld.Singleton.Remove<EnergyBoost>();
    }

    static EnergyBoostIcon? Icon => Game.FieldView?.Gui?.BoostersPanel.EnergyBoost;

    public static void Forget() => (isActive, boostEnd, factor) = (false, default, 0);
}
