namespace VazuZududuv;

/// <summary>Ends the countdown of an object on the field for hard currency.</summary>
public static class TimerHaste
{
    const int HighestAdPrice = 9;

    /// <summary>0 when it is free.</summary>
    public static int GetPrice(Timer timer) => Math.Max(Game.BalanceManager.ConvertTimeToHard(timer.Remain, HasteType.Process), 0);

    /// <summary>A wait that is worth little may be skipped for an ad.</summary>
    public static bool IsAdOffered(int price) =>
        price is > 0 and <= HighestAdPrice && Game.AdvertisingManager.GetPlacementState(AdvertisingPlacementType.X2, out _, checkReady: true).IsAvailable();

    /// <summary>The very countdown still runs: it has neither ended nor given way to the next one while the player was asked.</summary>
    public static bool IsRunning(Entity entity, Timer timer) =>
        entity.Has<Timer>() && entity.Match(out Timer now) && now.StartTime == timer.StartTime && now.Length == timer.Length;

    /// <param name="onPaid">Gets the seconds that were left and the price.</param>
    public static void Buy(Entity entity, Action<int, int> onPaid) => Buy(entity, "haste", Finish, onPaid);

    /// <param name="item">What the statistics call it.</param>
    /// <param name="finish">Takes the countdown away.</param>
    /// <param name="onPaid">Gets the seconds that were left and the price.</param>
    /// <param name="category">For what has no id of its own.</param>
    public static void Buy(Entity entity, string item, Action<Entity> finish, Action<int, int> onPaid, string? category = null)
    {
        if (!entity.Match(out Timer timer))
            return;
        var (hard, price) = (Game.Settings.Resources.Hard, GetPrice(timer));
        category ??= entity.GetId() ?? "";
        CheckedPayment.Pay(category, hard, price, () => IsRunning(entity, timer), () =>
        {
            Analytics.LogResourceExchange(category, item, 1, ResourcesSettings.GetResourceName(hard), price);
            Game.Settings.Sounds.Game.ActionWithHard.Play(fadeIn: true);
            finish(entity);
            onPaid((int)timer.Remain.TotalSeconds, price);
        });
    }

    public static void Finish(Entity entity)
    {
        entity.Remove<Timer>();
        if (entity.Match(out BaseFieldGui panel))
        {
            panel.Hide();
            entity.Remove<BaseFieldGui>();
            entity.Remove<Select>();
        }
        Game.Save();
    }
}
