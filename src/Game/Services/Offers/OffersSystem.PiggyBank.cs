namespace VazuZududuv;

// The piggy bank: an offer that fills with the energy which the player spends.
public static partial class OffersSystem
{
    public static int GetFill(Entity piggyBank) => piggyBank.Match(out Resource fill) ? fill.Value : 0;

    public static void SetFill(Entity piggyBank, int energy) => piggyBank.Set(new Resource(energy, Game.Settings.Resources.Energy));

    static void FillPiggyBank(Entity piggyBank)
    {
        var before = GetFill(piggyBank);
        var fill = before;
        var bank = DescriptionOf(piggyBank) as PiggyBankDescription;
        foreach (var (_, spent) in Game.CurrentWorld.Group().Enumerate<SpendEvent>())
            if (bank != null && spent.Settings == Game.Settings.Resources.Energy)
                fill = Math.Min(fill + (bank.Multiplier > 0 ? (int)(bank.Multiplier * spent.Count) : spent.Count), bank.MaxValue);
        if (fill != before || !piggyBank.Has<Resource>())
            SetFill(piggyBank, fill);

        // One without a multiplier keeps quiet.
        if (bank is { Multiplier: > 0 } && (before < bank.MinValue && fill >= bank.MinValue || before < bank.MaxValue && fill >= bank.MaxValue))
            PiggyBankDialog.OpenUnasked(piggyBank);
    }

    /// <summary>A piggy bank that holds enough to be bought outlasts its time until the player has said that he doesn't want it.</summary>
    static bool IsLastChanceOver(Entity piggyBank)
    {
        piggyBank.Match(out ActiveTag active);
        if (active.Wait == ActiveTag.WaitType.Expired || !PiggyBankDialog.IsCanBuy(piggyBank))
            return true;

        // Whatever took the window or its question away without an answer, he is asked again.
        if (Game.Gui is { LoadingAlpha: 0 } && !IsOpenOrQueued<PiggyBankDialog>() && !IsOpenOrQueued<MessageDialog>())
        {
            var wait = PiggyBankDialog.Open(piggyBank, isLastChance: true, showMessage: false) ? ActiveTag.WaitType.Waiting : ActiveTag.WaitType.None;
            if (wait != active.Wait)
                piggyBank.Set(new ActiveTag(wait));
        }
        return false;
    }

    public static void DeclineLastChance(Entity piggyBank)
    {
        if (!piggyBank.Match(out ActiveTag active) || active.Wait != ActiveTag.WaitType.Waiting)
            return;
        piggyBank.Set(new ActiveTag(ActiveTag.WaitType.Expired));
        piggyBank.Remove<Timer>();
    }

    internal static bool IsOpenOrQueued<T>() where T : WindowBehaviour =>
        Game.Gui is { WindowManager: var windows } && (windows.TryGet<T>(out _) || windows.TryGetQueued<T>(out _));

    static void ReportPiggyBankEnd(Entity entity, bool bought)
    {
        if (entity.Match(out Resource fill) && DescriptionOf(entity) is PiggyBankDescription bank)
            Analytics.PiggyBankFinished(bank.InAppId, bought, (float)fill.Value / bank.MaxValue);
    }
}
