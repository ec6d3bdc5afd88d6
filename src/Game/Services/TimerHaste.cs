namespace VazuZududuv;

/// <summary>Ends the countdown of an object on the field for hard currency.</summary>
public static class TimerHaste
{
    /// <summary>0 when it is free.</summary>
    public static int GetPrice(Timer timer) => Math.Max(Game.BalanceManager.ConvertTimeToHard(timer.Remain, HasteType.Process), 0);

    /// <summary>The very countdown still runs: it has neither ended nor given way to the next one while the player was asked.</summary>
    public static bool IsRunning(Entity entity, Timer timer) =>
        entity.Has<Timer>() && entity.Match(out Timer now) && now.StartTime == timer.StartTime && now.Length == timer.Length;

    /// <param name="onPaid">Gets the seconds that were left and the price.</param>
    public static void Buy(Entity entity, Action<int, int> onPaid)
    {
        if (!entity.Match(out Timer timer))
            return;
        var (hard, price, category) = (Game.Settings.Resources.Hard, GetPrice(timer), entity.GetId() ?? "");
        CheckedPayment.Pay(category, hard, price, () => IsRunning(entity, timer), () =>
        {
            Analytics.LogResourceExchange(category, "haste", 1, ResourcesSettings.GetResourceName(hard), price);
            Game.Settings.Sounds.Game.ActionWithHard.Play(fadeIn: true);
            Finish(entity);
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
