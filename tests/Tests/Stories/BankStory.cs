/*
 * Opens the bank dialog by several routes through a simulated player and checks what it offers,
 * sells and reports. A story first puts the game into a state, then changes packs, clock or store,
 * and only then opens the bank, so that the dialog is built from the changed data. Shelves and
 * holdings are read back afterwards, in places after a kill and restart, which shows that they
 * were stored.
 */
namespace Tests;

/// <summary>The ways into the bank, and what stands on its shelves.</summary>
public sealed class BankStory : PlayerTest
{
    /// <summary>
    /// Pack names joined in the order in which the slots are found on the stage, so a comparison
    /// checks the order as well as the choice.
    /// </summary>
    static string Shelves => string.Join(' ', Stage.Root.GetAllInChildren<BankDialogSlotBase>().Select(slot => slot.Pack.Name));

    [Fact]
    public void The_first_choice_follows_level_payments_and_cohort_and_the_full_list_hardly_does()
    {
        _player.StartIn(States.Online + States.AtLevel(24));
        var packs = Game.BalanceManager.BankBalance;
        // Three packs are held back for three reasons. The full list below brings back hard1 and
        // hard2, but not hard3, which is disabled.
        packs.GetDescription("hard1")!.ExpensivePaymentMin = 5;
        packs.GetDescription("hard2")!.Cohort = ["regular"];
        packs.GetDescription("hard3")!.Enabled = false;
        _player.OpenBank();
        Assert.Equal("pack2 pack3 daily hard4 hard5 hard6", Shelves);

        // The same cohort that leaves hard2 in the full list takes pack2 out of it.
        packs.GetDescription("pack2")!.Cohort = ["regular"];
        _player.Press("gui/bank_more");
        _player.Wait(2);
        Assert.Equal("pack1 pack3 pack4 pack5 daily hard1 hard2 hard4 hard5 hard6", Shelves);
        _player.Buy(GamePlayer.ButtonOfPack("pack5"));
        Assert.Equal(2, Held("premium_storage_currency"));
    }

    [Fact]
    public void A_pack_that_is_turned_over_says_what_its_things_are_good_for_and_is_sold_from_either_side()
    {
        _player.StartIn(States.Online);
        _player.OpenBank(everything: true);
        var card = Stage.Root.GetAllInChildren<BankDialogItem>()[^1];
        var (count, use) = ("x1000", Strings.Get("resources/premium_storage_currency_descr"));
        // The number of turns is odd: description, count, description. The card therefore lies on
        // its back when the pack is bought.
        foreach (var (shown, hidden) in new[] { (use, count), (count, use), (use, count) })
        {
            _player.Answer(card, "infoButton");
            _player.Wait(1);
            Assert.Contains(shown, GamePlayer.TextsOf(card));
            Assert.DoesNotContain(hidden, GamePlayer.TextsOf(card));
        }
        _player.Buy(GamePlayer.ButtonOfPack("pack5"));
        Assert.Equal(2, Held("premium_storage_currency"));
    }

    [Fact]
    public void The_lunch_is_sold_once_to_one_who_came_for_lack_of_crystals()
    {
        // Starting with no bomb makes the one counted at the end come from the pack.
        _player.StartIn(States.Online + States.ShortOfEverything + States.Owning("bomb", 0));
        SingletonWindowBehaviour.GetInstance<BuyManaDialog>().Open();
        _player.Answer(_player.WaitFor<BuyManaDialog>(), "_buyButton");
        _player.Answer(_player.WaitFor<NeedHardDialog>(), "buy");
        _player.WaitFor<BankDialogBigSlot>();
        _player.Buy(GamePlayer.ButtonOfPack("pack1"));
        _player.ComeBackAfter(TimeSpan.Zero, killed: true);

        Assert.Equal((30, 1, 100), (Crystals, Held("bomb"), Held("coin")));
        _player.OpenBank(everything: true);
        // Even the full list now begins with pack2, because pack1 has been sold.
        Assert.StartsWith("pack2 pack3", Shelves);
        Assert.Equal(["is_revenue_event"], Assert.Single(_player.ReadReports(), report => report.Name == "mn_beginner").Keys);
    }

    [Fact]
    public void The_gift_of_the_house_comes_once_a_day_and_the_badge_knows_it()
    {
        _player.StartIn(States.Online + States.ShortOfEverything);
        Assert.Equal(0, GamePlayer.Hud.Object.GetAllInChildren<ObjectsCounter>().Count(badge => badge.Object.Name == "_dailyBankSlot" && badge.IsVisible));
        States.AtLevel(6).Apply();
        // The badge is empty after 23 hours and shows "1" again after one more. With two crystals
        // a day the totals are 2 and 4.
        for (var day = 1; day <= 2; day++)
        {
            Assert.Equal("1", Badge());
            _player.OpenBank();
            _player.Press("gui/bank_free");
            _player.WaitForSave();
            _player.ComeBackAfter(TimeSpan.FromHours(23), killed: true);
            Assert.Equal((2 * day, ""), (Crystals, Badge()));

            _player.OpenBank();
            Assert.Null(GamePlayer.ButtonOfPack("daily"));
            _player.ComeBackAfter(TimeSpan.FromHours(1));
        }

        string Badge()
        {
            _player.Wait(1);
            return GamePlayer.TextsOf(GamePlayer.Hud.Object.GetAllInChildren<Button>().Single(button => button.Object.Name == "hardShopButton1"));
        }
    }

    [Fact]
    public void A_store_that_did_not_start_keeps_the_bank_shut_until_the_player_comes_back_to_the_window()
    {
        _player.GoOnline();
        // The fault is set again after each frame, so it is in force whenever the start turns to
        // the store.
        _player.AfterFrame += CloseStore;
        _player.StartToIsland();
        _player.Answer(Game.FieldView!.Gui, "hardShopButton1");
        _player.WaitFor<MessageDialog>();
        Assert.Equal("4.99$", Game.IAP.GetPriceText("com.valdrix.kovaneisland_hard_3", 4.99f));
        _player.Press("OK");

        // The hook has to go first, or the next frame would shut the store again.
        _player.AfterFrame -= CloseStore;
        Store.Fault = StoreFault.None;
        Stage.Focus(true);

        // Whoever asks while that start runs begins no second one.
        List<Valdrix.IAP.PurchaseResult> starts = [];
        Game.IAP.Initialize(starts.Add);
        _player.OpenBank();
        Assert.Equal([Valdrix.IAP.PurchaseResult.Success], starts);

        static void CloseStore() => Store.Fault = StoreFault.Closed;
    }
}
