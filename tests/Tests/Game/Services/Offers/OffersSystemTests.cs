/*
 * Checks which offers are activated, how offers are grouped into a packet, who is paid for a
 * shared product and how a piggy bank fills. Each test adds its own descriptions to the balance
 * through Add, which also makes their entities. It then runs OffersSystem and reads the outcome
 * from tags, resources or open windows. The player starts at level 10 with 500 energy.
 */
namespace Tests;

/// <summary>The rules of choosing and filling that the game's own offers make no use of.</summary>
public sealed class OffersSystemTests : PlayerTest
{
    /// <summary>Below the level of every offer of the game.</summary>
    public OffersSystemTests() => _player.StartIn(States.AtLevel(10) + States.Owning("energy", 500) + States.Offered);

    /// <summary>
    /// The limits differ in kind. The lowest level is included and the highest is not, while a
    /// total of 5 fails a minimum of 5 but passes a maximum of 5. Average payments include both
    /// ends. A start time holds an offer back only when an end is given as well. Requirements on an
    /// undecided or unknown offer wait, and those that can no longer be met end in "never".
    /// </summary>
    [Fact]
    public void An_offer_comes_only_to_those_it_is_meant_for()
    {
        var now = Game.GetServerTimeStamp();
        Game.HomeWorld.Singleton.Set(new PurchasingData { TotalDollarsSpent = 5, AveragePurchase = 2, LastPaymentTime = Game.GetServerTime() });
        // Being disabled keeps these two from being activated themselves, while their tags still
        // tell the other offers how they ended.
        Add(new OfferDescription { Name = "bought", IsEnabled = false }).Add(new Purchased("bought", default));
        Add(new OfferDescription { Name = "expired", IsEnabled = false }).Add(new TimeExpiredTag());
        (string Fate, OfferDescription Offer)[] cases =
        [
            ("comes", new() { MinLevel = 10, MaxLevel = 11 }),
            ("waits", new() { MaxLevel = 10 }),
            ("waits", new() { CumulativePayMin = 5 }),
            ("comes", new() { CumulativePayMax = 5, ExpensivePaymentMin = 2, ExpensivePaymentMax = 2 }),
            ("waits", new() { ExpensivePaymentMax = 1.5f }),
            ("waits", new() { Cohort = ["nobody"] }),
            ("waits", new() { TimestampStart = now + 60, TimestampEnd = now + 120 }),
            ("comes", new() { TimestampStart = now + 60 }),
            ("comes", After("bought", OfferState.Bought)),
            ("never", After("bought", OfferState.Bought, reverse: true)),
            ("never", After("bought", OfferState.TimeExpired)),
            ("never", After("expired", OfferState.Bought)),
            ("comes", After("expired", OfferState.Bought, reverse: true)),
            ("waits", After("offer_sofa", OfferState.Bought)),
            ("waits", After("offer_sofa", OfferState.WaitForCondition, reverse: true)),
            ("waits", After("unknown", OfferState.WaitForCondition)),
        ];
        // ToList runs each case just once and in order. A lazy sequence could be walked again by
        // the assertion and would add the same offers twice.
        Assert.Equal(cases.Select(row => row.Fate), cases.Select((row, index) => FateOf(row.Offer, $"case{index}")).ToList());

        static OfferDescription After(string other, OfferState state, bool reverse = false) =>
            new() { Requirements = [new() { RequiredOfferName = other, RequiredOfferState = state, ReverseRequirement = reverse }] };

        static string FateOf(OfferDescription offer, string name)
        {
            offer.Name = name;
            var entity = Add(offer);
            OffersSystem.CheckAndRunOffer<UsualOfferTag>(Game.HomeWorld, packet: false);
            var fate = entity.Has<ActiveTag>() ? "comes" : entity.Has<DeprecatedTag>() ? "never" : "waits";
            // The active state and timer are taken away and the offer is disabled, so that it
            // cannot influence the cases after it.
            entity.Remove<ActiveTag>();
            entity.Remove<Timer>();
            offer.IsEnabled = false;
            return fate;
        }
    }

    [Fact]
    public void A_packet_takes_three_rising_prices_and_a_shared_product_pays_the_offer_that_was_pressed()
    {
        var product = Game.BalanceManager.OffersBalance.GetDescription("offer_sofa")!.InAppId;
        Entity[] offers = [.. ((int[])[1, 2, 4]).Select(price => Add(new OfferDescription
        {
            Name = $"at{price}", Price = price, Duration = 3600, InAppId = product, Reward = new() { ["hard"] = new ResourceMeta(Game.Settings.Resources.Hard, price) },
        }))];
        Add(new OfferDescription { Name = "longer", Price = 9, Duration = 7200 });
        OffersSystem.CheckAndRunOffer<UsualOfferTag>(Game.HomeWorld, packet: true);
        Assert.Equal(["at1", "at2", "at4"], OffersSystem.GetBatch(OfferType.Usual));

        // Emptying the purse first makes the 2 below the reward of the pressed offer alone. All
        // three share a product id, so that id cannot tell which of them to pay.
        States.Owning("hard", 0).Apply();
        OffersSystem.Buy(offers[1]);
        _player.AnswerStore(yes: true);
        _player.TakePurchase();
        Assert.Equal(2, Resource.GetValue(Game.Settings.Resources.Hard));
        Assert.Equal([true, false, true], offers.Select(offer => offer.Has<ActiveTag>()));
    }

    [Fact]
    public void A_piggy_bank_with_a_multiplier_speaks_up_at_its_minimum_and_when_it_is_full()
    {
        var bank = (PiggyBankDescription)Game.BalanceManager.OffersBalance.GetDescription("piggy_small")!;
        (bank.MinValue, bank.MaxValue, bank.Multiplier) = (50, 200, 1.5f);
        States.Flask(40).Play!(_player);
        _player.WaitForOffer<PiggyBankDialog>().Close();
        // The bank starts at 40, and each energy spent adds 1.5: 3 gives 44.5, shown as 44, and 4
        // more gives 50, the minimum. After 65, spending 100 would give 215 but stops at 200. A
        // dialog opens only on reaching a limit, not on staying there.
        Assert.Equal([(44, false), (50, true), (65, false), (200, true), (200, false)], ((int[])[3, 4, 10, 100, 5]).Select(Spend).ToList());

        (int, bool) Spend(int energy)
        {
            Resource.Remove("work", Game.Settings.Resources.Energy, energy, onSuccess: null);
            _player.Wait(1);
            var hasOpened = Game.Gui!.WindowManager.HasOpen();
            // Windows are closed after the check, otherwise the next spending would find the old
            // dialog still open.
            Game.Gui.WindowManager.CloseAll();
            return (OffersSystem.GetFill(OffersSystem.GetOfferEntity<PiggyBankTag>()), hasOpened);
        }
    }

    static Entity Add(OfferDescription offer)
    {
        Game.BalanceManager.OffersBalance.Add(offer, null, AbGroupType.A);
        // Initialize makes the entity for the new description, so it has to come between adding
        // and looking up. It runs again for each offer and must leave the tags of earlier entities
        // alone.
        OffersSystem.Initialize();
        return OffersSystem.GetOfferEntity<UsualOfferTag>(offer.Name);
    }
}
