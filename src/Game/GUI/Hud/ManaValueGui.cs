/*
 * Gives the recovering counter of the base class the ids of energy and its capacity and a time
 * text with short mode off; buying opens the mana dialog, then closes a roulette window if one is
 * found.
 */
namespace VazuZududuv;

/// <summary>The counter of energy.</summary>
public sealed class ManaValueGui : RecoveryResourceGui
{
    protected override Guid Resource => Game.Settings.Resources.Energy;

    protected override Guid CapacityResource => Game.Settings.Resources.EnergyCapacity;

    protected override string TimeSpanToString(TimeSpan span) => Strings.Time(span, shortMode: false);

    protected override void OnBuy()
    {
        SingletonWindowBehaviour.GetInstance<BuyManaDialog>().Open();
        if (Game.Gui!.WindowManager.TryGet(out RouletteWindow? roulette))
            roulette.Close();
    }
}
