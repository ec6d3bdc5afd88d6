/*
 * Buys timed offers through the real windows and checks that the goods come once, whether the
 * payment goes smoothly, the sale ends meanwhile or the game is killed. A test starts from Late
 * plus the offers it needs, opens a window with OpenFromHud or waits for one that opens by itself,
 * and then compares holdings. Tests that take a Trouble hand the payment to Pay, which must be
 * followed by collecting the goods. Pay steers the store through the static Store.Fault and sets
 * it back before any restart.
 */
namespace Tests;

/// <summary>Odd Lots, the Market Stall, the Flask and Plum's crate, by taps and across kills.</summary>
public sealed class OfferStory : PlayerTest
{
    /// <summary>One level before the first offer, so that none comes but those asked for.</summary>
    static State Late => States.AtLevel(18) + States.Owning("energy", 500) + States.Owning("hard", 0);

    /// <summary>
    /// Looked up at each use, so that after a restart the tests ask about the flask of the running
    /// game and not about an entity from before.
    /// </summary>
    static Entity Flask => OffersSystem.GetOfferEntity<PiggyBankTag>("piggy_small");

    /// <summary>
    /// A window in the queue counts as open, because it would still pop up a moment later.
    /// </summary>
    static bool IsAnythingOpen => Game.Gui!.WindowManager.HasOpen() || Game.Gui.WindowManager.HasAnyWindowInQueue();

    /// <summary>
    /// What goes wrong between the tap on the price and the goods. RunsOutWhilePaying lets the sale
    /// end while the game lives on; the two Arrives cases make the store hang and kill the game, to
    /// return after a minute or after the end of the sale.
    /// </summary>
    public enum Trouble { None, RunsOutWhilePaying, ArrivesAfterARestart, ArrivesAfterItsEnd }

    [Theory]
    [InlineData(Trouble.None)]
    [InlineData(Trouble.RunsOutWhilePaying)]
    [InlineData(Trouble.ArrivesAfterARestart)]
    [InlineData(Trouble.ArrivesAfterItsEnd)]
    public void An_odd_lot_is_granted_once_and_never_comes_again(Trouble trouble)
    {
        _player.StartIn(Late + States.OddLot("offer_hinges"));
        var window = OpenFromHud<OffersDialog>("_specialOfferButton");
        Assert.Contains("$1.99", GamePlayer.TextsOf(window));
        Pay(window, trouble, TimeSpan.FromDays(1.1));
        _player.TakePurchase();
        // Late starts with 0 crystals, so all 15 come from this purchase.
        Assert.Equal((15, 3), (Held("hard"), Held("premium_storage_currency")));

        // A long absence, a kill and a higher level are all occasions on which the lot could be
        // offered or granted again.
        _player.ComeBackAfter(TimeSpan.FromDays(6), killed: true);
        Reach(level: 24);
        Assert.Equal((15, 3), (Held("hard"), Held("premium_storage_currency")));
        Assert.Empty(Store.ReadOpenSales());
        Assert.True(OffersSystem.GetOfferEntity<UsualOfferTag>().IsNull);
    }

    [Theory]
    [InlineData(Trouble.None)]
    [InlineData(Trouble.RunsOutWhilePaying)]
    [InlineData(Trouble.ArrivesAfterARestart)]
    [InlineData(Trouble.ArrivesAfterItsEnd)]
    public void The_flask_keeps_spent_energy_and_pays_what_is_in_it_once(Trouble trouble)
    {
        // With 239 in the flask the window opens but has no buy button yet; the energy spent on
        // the thistle below fills it far enough to be sold.
        _player.StartIn(Late + States.Flask(239));
        Assert.DoesNotContain(_player.WaitForOffer<PiggyBankDialog>().Object.GetAllInChildren<Button>(), button => button.Object.Name == "_buyButton");
        _player.Escape();
        _player.Wait(1);
        _player.Clear(GamePlayer.Things("thistle").First(Game.FieldView!.IsReachable));
        _player.Wait(6);
        var (fill, energy) = (OffersSystem.GetFill(Flask), Held("energy"));
        // Spent energy moves into the flask one for one, so the sum stays 239 + 500 = 739 however
        // much the thistle costs. The second half makes sure that something was spent at all.
        Assert.Equal((239 + 500, true), (fill + energy, fill > 239));
        Assert.Contains($"{fill}", GamePlayer.TextsOf(GamePlayer.Hud.OffersPanel));

        Pay(OpenFromHud<PiggyBankDialog>("_piggyOfferButton"), trouble, TimeSpan.FromDays(2.1));
        // The reward window can be there before its button is, and the press needs the button.
        _player.WaitFor(() => GamePlayer.Find<PiggyBankRewardWindow>()?.Object.GetInChildren<Button>() != null);
        _player.Press("gui/revenue/take");
        _player.WaitForCounters();
        _player.Wait(3);
        // The whole fill is paid out on top of what was left, which makes 739 again, and no dialog
        // about the flask or a failure stays behind.
        Assert.Equal((energy + fill, false), (Held("energy"), GamePlayer.Find<PiggyBankDialog>() != null || GamePlayer.Find<MessageDialog>() != null));
        Assert.Contains("bought=1", Assert.Single(_player.ReadReports(), report => report.Name == "pig_finished").ToString());

        _player.ComeBackAfter(TimeSpan.FromDays(40), killed: true);
        Reach(level: 24);
        Assert.Equal((energy + fill, false), (Held("energy"), Flask.Has<ActiveTag>()));
    }

    /// <summary>
    /// The end of its time doesn't remove the flask: it stays active through a refused payment and
    /// a lost network, and goes only when the player answers the closing question with no.
    /// </summary>
    [Fact]
    public void A_flask_whose_time_is_up_is_offered_until_the_player_says_no()
    {
        _player.StartIn(Late + States.Flask(300));
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromDays(2.1), killed: true);

        // Neither a purchase that is called off nor a lost network leaves it waiting for nothing.
        _player.Tap(GamePlayer.BuyButtonOf(_player.WaitForOffer<PiggyBankDialog>()));
        _player.AnswerStore(yes: false);
        _player.Wait(1);
        _player.Escape();
        _player.Server!.HasNetwork = false;
        _player.Press("common/yes");
        _player.Wait(2);
        // Without a network the yes leads to no purchase and no window, yet the flask must remain
        // active, or it couldn't be offered again below.
        Assert.Equal((true, false), (Flask.Has<ActiveTag>(), IsAnythingOpen));
        _player.Server.HasNetwork = true;
        // Nothing is tapped here: the return of the network alone has to bring the window back.
        _player.WaitForOffer<PiggyBankDialog>();
        _player.Escape();
        _player.Press("common/no");
        _player.Wait(3);
        Assert.Equal((false, 0, false), (Flask.Has<ActiveTag>(), OffersSystem.GetFill(Flask), GamePlayer.Find<PiggyBankDialog>() != null));
        Assert.EndsWith("bought=0 percent=0.75", Assert.Single(_player.ReadReports(), report => report.Name == "pig_finished").ToString());
    }

    /// <summary>
    /// The trouble strikes only the third purchase, the one that makes the bonus due.
    /// </summary>
    [Theory]
    [InlineData(Trouble.None)]
    [InlineData(Trouble.ArrivesAfterItsEnd)]
    public void Three_things_at_the_stall_bring_their_bonus_once(Trouble withTheThird)
    {
        _player.StartIn(Late + States.Stall("stall_shed"));
        var compliments = Held("decoration_point");
        var stall = _player.WaitForOffer<MultiOfferDialog>();
        Assert.Equal(["$2.99", "$1.99", "$0.99"], stall.Object.GetAllInChildren<Label>().Select(label => label.Text).Where(text => text.StartsWith('$')));
        for (var bought = 0; bought < 3; bought++)
        {
            // Checked before each purchase, so it also proves that the first and the second thing
            // bring no bonus.
            Assert.Equal(compliments, Held("decoration_point"));
            Pay(bought == 0 ? stall : OpenFromHud<MultiOfferDialog>("_dailyOfferButton"), bought == 2 ? withTheThird : Trouble.None, TimeSpan.FromDays(1));
            _player.TakePurchase();
        }
        // The loop has taken the three things; this fourth take is for the bonus.
        _player.TakePurchase();
        // From 0 crystals and 500 energy, the three things add 42 and 190, and the bonus adds 5
        // compliments.
        Assert.Equal((42, 690, compliments + 5), (Held("hard"), Held("energy"), Held("decoration_point")));
        Assert.StartsWith(
            "daily_offer_show slot1=kovaneisland_stall_tea slot2=kovaneisland_stall_nails slot3=kovaneisland_stall_pepper hard_balance=0 energy_balance=500 reason=auto type=daily island=base",
            _player.ReadReports().First(report => report.Name == "daily_offer_show").ToString());

        // The choice of another kind of offer doesn't make the bonus due again.
        States.OddLot("offer_sofa").Play!(_player);
        _player.Buy(GamePlayer.BuyButtonOf(OpenFromHud<OffersDialog>("_specialOfferButton")));
        _player.TakePurchase();
        _player.Wait(2);
        Assert.Equal((compliments + 5, false), (Held("decoration_point"), IsAnythingOpen));
    }

    /// <summary>
    /// A request while no stall is there opens nothing and must not use up the one automatic
    /// opening. The first stall therefore still opens by itself, and the second one, after that,
    /// doesn't.
    /// </summary>
    [Fact]
    public void Asking_for_a_stall_that_is_shut_leaves_it_its_one_opening()
    {
        _player.StartIn(Late + States.OddLot("offer_hinges"));
        OffersSystem.OpenDailyOffersDialog("auto");
        _player.Wait(3);
        Assert.False(IsAnythingOpen);
        States.Stall("stall_shed").Play!(_player);
        _player.WaitForOffer<MultiOfferDialog>().Close();
        States.Stall("stall_house").Play!(_player);
        _player.Wait(4);
        Assert.False(IsAnythingOpen);
    }

    /// <summary>
    /// The crate's offer opens in three ways: by itself once the way is clear, by a tap on the
    /// crate, and by a tap on its bubble. Buying it removes both crate and bubble.
    /// </summary>
    [Theory]
    [InlineData(Trouble.None)]
    [InlineData(Trouble.RunsOutWhilePaying)]
    [InlineData(Trouble.ArrivesAfterARestart)]
    [InlineData(Trouble.ArrivesAfterItsEnd)]
    public void Plums_crate_opens_when_it_is_reached_and_leaves_when_it_is_bought(Trouble trouble)
    {
        _player.StartIn(Late + States.OnColander);
        _player.Wait(3);
        Assert.False(IsAnythingOpen);
        States.ClearTheWay();
        _player.WaitForOffer<OffersDialog>().Close();
        _player.Wait(1);
        _player.Tap(GamePlayer.Thing("plums_crate"));
        _player.WaitForOffer<OffersDialog>().Close();
        _player.Wait(1);
        _player.Tap(_player.WaitFor<OfferBubble>().Object.GetInChildren<Button>()!);
        var window = _player.WaitForOffer<OffersDialog>();
        // The last report is the one from the bubble, so the reason must be a click and not the
        // automatic opening.
        Assert.EndsWith("reason=click type=predefined island=colander", _player.ReadReports().Last(report => report.Name == "daily_offer_show").ToString());

        Pay(window, trouble, TimeSpan.FromDays(7.1));
        _player.TakePurchase();
        // The second round repeats the checks after a kill, to show that the goods and the missing
        // crate were saved.
        for (var start = 0; start < 2; start++)
        {
            _player.Wait(3);
            Assert.Equal((10, 650, "colander"), (Held("hard"), Held("energy"), Game.CurrentWorld.Name));
            Assert.Equal((0, null), (GamePlayer.Things("plums_crate").Count, GamePlayer.Find<OfferBubble>()));
            _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        }
    }

    [Fact]
    public void A_giver_on_another_players_island_offers_nothing_to_a_visitor()
    {
        _player.StartIn(Late + States.Offered);
        _player.Wait(2);
        var giver = GamePlayer.Things("thistle").First(Game.FieldView!.IsReachable);
        giver.Set(new OfferGiver("offer_crate"));
        giver.Set(new ObjectTag("theirs"));
        // Guest has to come first, while nothing has started the offer. The turn of Home then
        // proves that the same giver does start one, so the first result isn't due to a badly made
        // giver.
        foreach (var type in (WorldType[])[WorldType.Guest, WorldType.Home])
        {
            Game.CurrentWorldType = type;
            PredefinedOffersSystem.CheckPredefinedOffers();
            Assert.Equal(type == WorldType.Home, PredefinedOffersSystem.IsOfferStillActive("offer_crate", "theirs"));
        }
    }

    /// <summary>
    /// A purchase 31 days back no longer sets the player apart, neither in the advertising cohort
    /// nor in the energy boost.
    /// </summary>
    [Fact]
    public void One_who_paid_long_ago_was_missed_like_anybody_else()
    {
        _player.StartIn(Late + States.OddLot("offer_hinges"));
        _player.Buy(GamePlayer.BuyButtonOf(OpenFromHud<OffersDialog>("_specialOfferButton")));
        _player.ComeBackAfter(TimeSpan.FromDays(31));
        Assert.Equal(("regular_passive", 6), (Game.AdvertisingManager.GetCurrentCohortName(), EnergyBoost.Modifier(8)));
    }

    [Fact]
    public void Offers_on_sale_leave_no_garbage()
    {
        _player.StartIn(Late + States.OnColander + States.OddLot("offer_hinges") + States.Flask(350) + States.Stall("stall_shed"));
        States.ClearTheWay();
        // Lets the windows that open by themselves come and go first, so that their allocations,
        // and those of first calls, fall outside the measurement.
        for (var second = 0; second < 12; second++)
        {
            _player.Wait(1);
            Game.Gui!.WindowManager.CloseAll();
        }
        // Counts this thread only, so the work of other threads can't disturb the result.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 100; frame++)
        {
            OffersSystem.Process(Game.HomeWorld);
            GamePlayer.Hud.OffersPanel.Refresh();
        }
        // Zero is meant exactly: one small object in any of the 100 frames fails the test.
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// Raises the level and asks for the check of offers by hand, then waits long enough for a new
    /// offer to show itself.
    /// </summary>
    void Reach(int level)
    {
        States.AtLevel(level).Apply();
        Game.HomeWorld.CreateEntity().Add(new CheckOffers());
        _player.Wait(5);
    }

    /// <summary>
    /// Presses the HUD button of the given name and returns the window it opens; fails if no window
    /// of type T comes.
    /// </summary>
    T OpenFromHud<T>(string button) where T : WindowBehaviour
    {
        _player.Wait(1);
        _player.Answer(GamePlayer.Hud.OffersPanel, button);
        return _player.WaitForOffer<T>();
    }

    /// <param name="beyondItsEnd">Longer than the sale lasts.</param>
    void Pay(WindowBehaviour window, Trouble trouble, TimeSpan beyondItsEnd)
    {
        var isLate = trouble is Trouble.ArrivesAfterARestart or Trouble.ArrivesAfterItsEnd;
        // The save must hold the offer before the payment starts, since a kill returns the game to
        // what was last saved.
        _player.WaitForSave();
        // Has to be set before the tap, which is what starts the purchase.
        Store.Fault = isLate ? StoreFault.Hangs : StoreFault.None;
        _player.Tap(GamePlayer.BuyButtonOf(window));
        if (trouble == Trouble.RunsOutWhilePaying)
        {
            _player.Away(beyondItsEnd);
            _player.Wait(2);
        }
        _player.AnswerStore(yes: true);
        _player.Wait(1);
        // The store must work again before the restart, or the late purchase couldn't arrive in
        // the next run.
        Store.Fault = StoreFault.None;
        if (isLate)
            _player.ComeBackAfter(trouble == Trouble.ArrivesAfterItsEnd ? beyondItsEnd : TimeSpan.FromMinutes(1), killed: true);
    }
}
