/*
 * Buys crystal packs and a gold pass through a simulated player and checks what reaches the
 * balance, the payment record and the reports. The constructor starts the game and notes the
 * crystals held; `Gained` and `Paid` are then read afresh whenever a check needs them. A purchase
 * runs in three steps: the product is asked for, the store is answered, and the grant is waited
 * for. `Store.Fault` is set between the asking and the answer, so that it strikes the payment and
 * not the request. `Store.ReadOpenSales` shows the other side: a sale that is paid but not yet
 * settled is still listed there.
 */
namespace Tests;

/// <summary>What is paid for is granted exactly once, whatever the player, the store and the machine do meanwhile.</summary>
public sealed class PurchaseStory : PlayerTest
{
    const string Cupful = "com.valdrix.kovaneisland_hard_3";
    const int InCupful = 135;

    /// <summary>
    /// Stays in the test while the game is killed and started again, so `Gained` also measures
    /// across restarts.
    /// </summary>
    readonly int _before;

    public PurchaseStory()
    {
        _player.StartIn(States.Online);
        _before = Crystals;
    }

    /// <summary>
    /// The order of the members matters: `moment &gt;= Moment.Granted` takes in `Granted`,
    /// `ConfirmationLost` and `SaveRefused`, the cases in which the crystals are waited for before
    /// the kill.
    /// </summary>
    public enum Moment { Asked, Paid, StoreSilent, Granted, ConfirmationLost, SaveRefused }

    int Gained => Crystals - _before;

    /// <summary>
    /// Without a record in the home world this gives the default, whose payment count is 0, so it
    /// can be compared before the first payment too.
    /// </summary>
    static PurchasingData Paid => Game.HomeWorld.Singleton.Match(out PurchasingData data) ? data : default;

    void AskForCupful()
    {
        _player.OpenBank();
        _player.Tap(GamePlayer.ButtonOfPack("hard3"));
    }

    /// <summary>
    /// The second of waiting leaves the new start time to take up sales that are still open.
    /// </summary>
    void Restart()
    {
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(1);
    }

    string[] Reported(string name) => [.. _player.ReadReports().Where(report => report.Name.StartsWith(name)).Select(report => report.ToString())];

    [Fact]
    public void The_price_on_the_button_is_the_one_asked_for_charged_and_reported()
    {
        AskForCupful();
        Assert.Equal("$4.99", GamePlayer.TextsOf(GamePlayer.ButtonOfPack("hard3")));
        Assert.Contains("$4.99 | No money is charged", GamePlayer.TextsOf(_player.WaitFor<StoreSheet>()));
        _player.AnswerStore(yes: true);
        _player.TakePurchase();
        _player.WaitForCounters();

        Assert.Null(GamePlayer.Find<BankDialog>());
        Assert.Equal((InCupful, true, 1, 4.99f), (Gained, Paid.IsPaying, Paid.PaymentsCount, Paid.TotalDollarsSpent));
        // The expected average is 0.6 of the one price paid: 4.99 × 0.6 = 2.994, compared to three
        // decimals.
        Assert.Equal(2.994, Paid.AveragePurchase, 3);
        Assert.Empty(Store.ReadOpenSales());
        Assert.Equal(4.99, (double)_player.ReadReports().Single(report => report.Name == "$purchase").Values["price"]!);
        Assert.StartsWith("mn_iap r=4.99 session=", Assert.Single(Reported("mn_iap")));
        // The second word of each report is compared, so both the number of bank reports and their
        // order are checked: opened by a click, the pack's button, closed.
        Assert.Equal(["reason=click", "button=" + Cupful, "button=close"], Reported("bank_").Select(line => line.Split(' ')[1]));
    }

    [Theory]
    [InlineData(Moment.Asked, 0)]
    [InlineData(Moment.Paid, 1)]
    [InlineData(Moment.StoreSilent, 1)]
    [InlineData(Moment.Granted, 1)]
    [InlineData(Moment.ConfirmationLost, 1)]
    [InlineData(Moment.SaveRefused, 1)]
    public void A_kill_neither_loses_nor_doubles_a_purchase(Moment moment, int grants)
    {
        AskForCupful();
        Store.Fault = moment switch { Moment.StoreSilent => StoreFault.Hangs, Moment.ConfirmationLost => StoreFault.Deaf, _ => StoreFault.None };
        // A directory takes the path at which the next save file of the home island would be
        // written, so that the save fails. It is deleted after the kill, before the first restart.
        var inTheWay = moment == Moment.SaveRefused ? Directory.CreateDirectory(DataFolder.PathOf(SaveFiles.NameOf(Game.HomeIslandName) + DataFolder.Next)) : null;

        // The button itself is pressed, so that no frame passes between the payment and the kill.
        if (moment != Moment.Asked)
            _player.WaitFor<StoreSheet>().Object.GetAllInChildren<Button>()[^1].Click();
        if (moment == Moment.StoreSilent)
            _player.Wait(3);
        if (moment >= Moment.Granted)
            _player.WaitFor(() => Gained > 0);
        // Nothing is paid yet in `Asked`, and in `Granted` the sale is already settled, so no sale
        // is open. In the other four cases one sale is left for the next start to deal with.
        Assert.Equal(moment is Moment.Asked or Moment.Granted ? 0 : 1, Store.ReadOpenSales().Count);
        _player.Kill();
        inTheWay?.Delete();
        // Only errors that name the blocking directory are expected; others stay in the list.
        _player.Errors.RemoveAll(error => inTheWay != null && error.Contains(inTheWay.Name));

        // The first start shows that the purchase arrives, the second that it is not granted
        // again: 135 crystals and one payment both times, or 0 and 0 for `Asked`.
        for (var starts = 0; starts < 2; starts++)
        {
            Restart();
            Assert.Equal((grants * InCupful, grants), (Gained, Paid.PaymentsCount));
            Assert.Empty(Store.ReadOpenSales());
        }
    }

    [Fact]
    public void A_second_button_and_the_echo_of_an_earlier_sale_leave_a_purchase_as_it_is()
    {
        AskForCupful();
        // The fault is not reset in this test, so both sales are answered twice; 2 × 135 crystals
        // and two payments must still come out.
        Store.Fault = StoreFault.AnswersTwice;
        _player.AnswerStore(yes: true);
        _player.WaitFor(() => Gained > 0);

        // The first call is still in progress when the second comes, so the second is turned down
        // as busy instead of waiting its turn. The half seconds show the rounding in the reports,
        // which goes to the even number: 90.5 becomes 90 and 91.5 becomes 92.
        Game.IAP.Purchase(Cupful, new PurchaseInfo("first", TimeSpan.FromSeconds(90.5)));
        Game.IAP.Purchase("com.valdrix.kovaneisland_hard_6", new PurchaseInfo("second", TimeSpan.FromSeconds(91.5)));
        _player.Wait(2);
        Assert.True(Valdrix.IAP.PurchaseInProgress && Game.Gui!.WaitPanel.IsVisible);
        Assert.Equal(InCupful, Gained);

        _player.AnswerStore(yes: true);
        _player.Wait(2);
        Assert.Equal((2 * InCupful, 2), (Gained, Paid.PaymentsCount));
        Assert.False(Valdrix.IAP.PurchaseInProgress || Game.Gui!.WaitPanel.IsVisible);
        Assert.Matches("preset_id=second .* time_remaining=92 .* reason=Busy", Assert.Single(Reported("purchase_process_failed")));
        // Index 1, because the purchase from the bank has already left the first success report.
        Assert.Matches($"pack_name={Cupful} preset_id=first .* time_remaining=90 ", Reported("purchase_process_success")[1]);
    }

    [Fact]
    public void A_no_is_taken_silently_and_a_refusal_is_explained_and_the_bank_stays_open()
    {
        AskForCupful();
        // Escape dismisses the store sheet, which counts as `UserCancelled` and brings no message.
        _player.Escape();
        _player.Wait(1);
        Assert.Null(GamePlayer.Find<MessageDialog>());

        Store.Fault = StoreFault.DeclinesPayment;
        _player.Buy(GamePlayer.ButtonOfPack("hard3"));
        Assert.Contains($"Sorry. Purchase failed: PaymentDeclined ({Cupful})", GamePlayer.TextsOf(_player.WaitFor<MessageDialog>()));
        _player.Press("OK");
        Assert.Equal(0, Gained);
        Assert.Equal(["UserCancelled", "PaymentDeclined"], _player.ReadReports().Where(report => report.Name == "purchase_process_failed").Select(report => report.Text("reason")));

        Store.Fault = StoreFault.None;
        _player.Buy(GamePlayer.ButtonOfPack("hard3"));
        Assert.Equal(InCupful, Gained);
    }

    [Fact]
    public void A_sale_that_comes_during_a_reload_waits_for_the_island()
    {
        AskForCupful();
        _player.WaitFor<StoreSheet>().Object.GetAllInChildren<Button>()[^1].Click();
        // The reload follows the click with no frame between them, so the answer of the store
        // meets a game that has no island yet.
        Game.Reload(superForce: true);
        _player.WaitFor<RevenueDialog>(30);

        Assert.Equal(InCupful, Gained);
        Assert.Empty(Store.ReadOpenSales());
        Assert.False(Valdrix.IAP.PurchaseInProgress);
    }

    [Fact]
    public void An_offer_that_is_no_longer_on_sale_is_granted_from_its_record_and_an_unknown_product_stays_open()
    {
        AskForCupful();
        var pack = Game.BalanceManager.BankBalance.GetDescription("hard3")!;
        // With its product id changed, the pack no longer answers to `Cupful`. The paid sale finds
        // nothing to grant and stays open.
        pack.InAppId = "withdrawn";
        _player.AnswerStore(yes: true);
        _player.Wait(1);
        Assert.Equal((0, 0, 1), (Gained, Paid.PaymentsCount, Store.ReadOpenSales().Count));

        ((Dictionary<string, OfferDescription>)Game.BalanceManager.OffersBalance.Settings)["ended"] = new OfferDescription { Name = "ended", InAppId = Cupful, Reward = pack.Reward };
        _player.Buy(GamePlayer.ButtonOfPack("hard2"));
        // Taken anew, since the purchase of the other pack has changed the balance. From here one
        // sale of `Cupful` adds 135 by the offer's reward, and the sale left open above adds
        // another 135 after the restart.
        var gained = Gained;
        Game.IAP.Purchase(Cupful, new PurchaseInfo(OfferGiverId: "gone"));
        _player.AnswerStore(yes: true);
        _player.Wait(0.1);
        Assert.Equal(gained + InCupful, Gained);

        Restart();
        Assert.Equal(gained + 2 * InCupful, Gained);
    }

    [Fact]
    public void A_gold_pass_that_finds_no_season_is_kept_across_a_restart()
    {
        _player.WaitFor(() => Game.IAP.IsOpen);
        Game.IAP.Purchase(Game.BalanceManager.GoldPass.InApp, default);
        _player.AnswerStore(yes: true);
        _player.TakePurchase();
        Restart();

        Assert.True(Game.HomeWorld.Singleton.Match(out OwedGoldPasses owed));
        // The price is recorded as spent although the pass could not be applied; what the player
        // is due is kept as a count of one.
        Assert.Equal((1, Game.BalanceManager.GoldPass.Price), (owed.Count, Paid.TotalDollarsSpent));
    }
}
