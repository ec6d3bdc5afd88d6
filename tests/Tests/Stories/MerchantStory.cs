/*
 * Plays visits of the two merchants, from the first card to the gift and the wait for the next
 * visit. Start sets up known stocks, the player's helpers open the window and hand over goods, and
 * Held, Done and the merchant's components show the outcome. A merchant entity has IsReady when he
 * can be visited, while a Timer counts down an offer or the wait after it. Many tests restart the
 * game, with or without a kill, to check that the gift is neither lost nor paid twice.
 */
namespace Tests;

/// <summary>Trading with Captain Plum and Tia: what is handed over is kept, and the gift comes once, however the visit ends.</summary>
public sealed class MerchantStory : PlayerTest
{
    /// <summary>
    /// Eleven hours are 660 minutes, more than the 240 and 480 that the two merchants stay away.
    /// </summary>
    static readonly TimeSpan _pastEveryWait = TimeSpan.FromHours(11);

    static Entity Ship => Game.MerchantSystem.MerchantShip;

    static string Pay(MerchantType type) => type == MerchantType.Ship ? "coin" : "decoration_point";

    static int Done(MerchantType type) => GamePlayer.OfferOf(type).Count(DealSlotState.Done);

    /// <summary>
    /// False also when the port has no PortView, so a false result alone doesn't prove that the
    /// lamp was put out.
    /// </summary>
    static bool IsLanternLit => GamePlayer.Thing("port").Match(out PortView port) && port.Object.FindChild("_light")!.Active;

    /// <summary>
    /// The stocks are round numbers that the tests count from: 900 crystals, no coins and, unless
    /// told otherwise, 50 of the wares.
    /// </summary>
    void Start(int wares = 50) => _player.StartIn(States.MerchantsIn(11) + States.WithWares(wares) + States.Owning("hard", 900) + States.Owning("coin", 0));

    [Theory]
    [InlineData(MerchantType.Ship, 100, 240)]
    [InlineData(MerchantType.Tia, 7, 480)]
    public void A_whole_visit_takes_the_goods_pays_the_best_gift_and_is_followed_by_the_next(MerchantType type, int pay, int minutesAway)
    {
        Start();
        // The offer is kept from before the trade, so its finished deals can be added up
        // afterwards.
        var (offer, before) = (GamePlayer.OfferOf(type), Held(Pay(type)));
        _player.TradeWith(type);
        Assert.Equal(before + pay, Held(Pay(type)));
        // One resource can be asked for by several deals, so they are added up by name: deals of 3
        // and 4 must leave 43 of the 50.
        Assert.All(offer.Deck.Where(deal => deal.State == DealSlotState.Done).GroupBy(deal => deal.Resource.Name),
            deals => Assert.Equal(50 - deals.Sum(deal => deal.Resource.Count), Held(deals.Key)));
        _player.Wait(6);
        Assert.False(GamePlayer.Hud.IsHidden);
        Assert.NotNull(GamePlayer.Find<MerchantTimer>());
        // The ship sails off only after its own visit. When Tia was the one to trade, it stays at
        // the quay and its lantern stays lit.
        Assert.Equal(type == MerchantType.Tia, GamePlayer.Find<MerchantShip>() != null);
        Assert.Equal(type == MerchantType.Tia, IsLanternLit);

        // The two absences lie on either side of the wait: for the ship 238 minutes are too few,
        // and 3 more make 241, just past 240.
        _player.ComeBackAfter(TimeSpan.FromMinutes(minutesAway - 2));
        Assert.False(Game.MerchantSystem.GetMerchantEntity(type).Has<IsReady>());
        _player.ComeBackAfter(TimeSpan.FromMinutes(3));
        _player.OpenMerchant(type);
        // The new visit starts with no deal done, and the amount is still that of one gift.
        Assert.Equal((0, before + pay), (Done(type), Held(Pay(type))));
    }

    [Theory]
    [InlineData(MerchantType.Ship)]
    [InlineData(MerchantType.Tia)]
    public void The_cards_lie_where_they_lay_when_the_window_opens_again(MerchantType type)
    {
        Start();
        var dialog = _player.OpenMerchant(type);
        _player.HandOver(dialog, atMost: 1);
        _player.Wait(2);
        var cards = Look();
        _player.Escape();
        // A closed window may be destroyed or merely shut, and either will do before the next
        // opening.
        _player.WaitFor(() => !dialog.Exists() || !dialog.IsOpen);
        dialog = _player.OpenMerchant(type);
        Assert.Equal(cards, Look());

        // Reads the dialog variable at the time of the call, so the second call looks at the newly
        // opened window. The order of the list counts as well, which is what ties a wish to its
        // place.
        List<MerchantDealSlot?> Look() => dialog.Object.GetAllInChildren<MerchantDealSlotGui>().ConvertAll(static card => card.DealSlot);
    }

    [Fact]
    public void A_merchant_whose_building_is_being_enlarged_can_be_reached_and_called_back()
    {
        Start();
        (States.BeingEnlarged("tia_house", 9000) + States.BeingEnlarged("port", 9000)).Apply();
        _player.Wait(1);
        foreach (var type in new[] { MerchantType.Tia, MerchantType.Ship })
        {
            _player.TradeWith(type);
            _player.Wait(6);
            var merchant = Game.MerchantSystem.GetMerchantEntity(type);
            merchant.Match(out MerchantTimer timer);
            var place = timer.Object.Get<CanvasTarget>()!.WorldPosition;
            MerchantSystem.GetBuilding(type).Match(out Position cell, out Size size);
            // The countdown has to hang over the middle of the building's footprint, to within one
            // unit sideways.
            Assert.Equal(Game.FieldView!.MiddleOf(cell.Value, size).X, place.X, 1f);
            // The camera goes there first, so that the button can be reached on the screen.
            Game.Camera!.MoveTo(place, 0, null);
            _player.Answer(timer, "_actionButton");
            _player.WaitFor(() => merchant.Has<IsReady>(), atMost: 2);
        }
    }

    [Fact]
    public void A_kill_after_the_last_deal_pays_at_the_next_start_on_another_island_too()
    {
        _player.StartIn(States.ReadyToSail + States.MerchantsIn(11) + States.Owning("coin", 0));
        _player.SailTo(States.FirstIsland);
        Game.MerchantSystem.StartMerchant(MerchantType.Ship);
        // The deals are closed directly in the data, without the merchant's window, so the save
        // holds a finished offer whose gift is still owed.
        GamePlayer.OfferOf(MerchantType.Ship).Deck.ForEach(static deal => deal.State = DealSlotState.Done);
        Game.SaveForce();
        // The kill may come only when the save has reached the disk, or the finished deals would
        // be lost with it.
        GamePlayer.WaitForDisk();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.WaitFor<MerchantRewardDialog>();
        // The gift has to come on the island where the game was left, without a voyage home; the
        // coins started at 0, so 100 is exactly one gift.
        Assert.Equal((States.FirstIsland, 100), (Game.CurrentWorld.Name, Held("coin")));
    }

    [Fact]
    public void The_one_merchant_of_an_old_save_becomes_the_ship_and_keeps_his_offer()
    {
        Start();
        var wishes = Wishes();
        // These steps bring the world into the old shape: no Tia, and a single merchant without a
        // ship tag who is marked as completed.
        Game.MerchantSystem.MerchantTia.Destroy(imidiatly: true);
        Ship.Remove<MerchantShipTag>();
        Ship.Set(new IsCompleted());
        // Building a new MerchantSystem converts the merchant it finds, as the next assertion
        // shows, and the running system takes over the Tia that comes with it.
        Game.MerchantSystem.MerchantTia = new MerchantSystem().MerchantTia;
        Assert.True(Ship.Has<MerchantShipTag>() && Ship.Has<IsReady>() && !Ship.Has<IsCompleted>());

        // A second Tia and a merchant of no kind go at the next start.
        foreach (var isTia in (bool[])[true, false])
        {
            var stray = Game.HomeWorld.CreateEntity();
            stray.Add(new Merchant(11, [], [], MerchantType.Tia));
            // Without this mark the stray would not be part of the save, and the restart would
            // prove nothing.
            stray.Add(new Serializable(nameof(Collections.Types.Merchants)));
            if (isTia)
                stray.Add(new MerchantTiaTag());
        }
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        _player.Wait(1);
        Assert.Equal(2, Game.HomeWorld.Group<Merchant>().GetCount());
        Assert.Equal(wishes, Wishes());
        _player.OpenMerchant(MerchantType.Tia);

        // ConvertAll makes a new list of names, so the wishes noted at the start can't change
        // along with the deck.
        static List<string> Wishes() => GamePlayer.OfferOf(MerchantType.Ship).Deck.ConvertAll(deal => deal.Resource.Name);
    }

    [Theory]
    [InlineData(MerchantType.Ship, "escape", 100)]
    [InlineData(MerchantType.Tia, "escape", 7)]
    [InlineData(MerchantType.Ship, "kill", 100)]
    [InlineData(MerchantType.Tia, "kill", 7)]
    [InlineData(MerchantType.Ship, "kill over the cards", 100)]
    public void Leaving_after_the_last_deal_pays_once(MerchantType type, string how, int pay)
    {
        // The third way, "kill over the cards", passes both branches below: it waits for the
        // reward window and is killed while that is open.
        Start();
        var before = Held(Pay(type));
        _player.HandOver(_player.OpenMerchant(type));
        if (how == "escape")
        {
            _player.Escape();
            // The pay arrives as soon as the merchant's window is left, before a card has been
            // turned.
            Assert.Equal(before + pay, Held(Pay(type)));
        }
        else if (how == "kill")
        {
            Game.SaveForce();
            _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        }
        _player.WaitFor<MerchantRewardDialog>();
        // The first Escape left the merchant, this one leaves the reward cards.
        if (how == "escape")
            _player.Escape();
        _player.WaitForSave();
        // A second restart, long after the next visit is due, would show a gift that is still
        // marked as owed: the amount would grow or the reward window would come back.
        _player.ComeBackAfter(_pastEveryWait, killed: true);
        _player.Wait(3);
        Assert.Equal((0, before + pay), (Done(type), Held(Pay(type))));
        Assert.Null(GamePlayer.Find<MerchantRewardDialog>());
    }

    [Fact]
    public void The_advice_to_turn_the_cards_goes_with_the_last_one()
    {
        Start();
        _player.HandOver(_player.OpenMerchant(MerchantType.Ship));
        var dialog = _player.WaitFor<MerchantRewardDialog>();
        _player.WaitFor(() => dialog.IsOpen);
        var cards = dialog.Object.GetAllInChildren<RewardSlot>();
        // The cards take a moment until they can be turned, so the clicks wait for the last of
        // them.
        _player.WaitFor(() => cards.TrueForAll(card => card.IsReady()));
        foreach (var card in cards)
        {
            // Checked before each click, so the advice has to stay as long as one card is still
            // face down.
            Assert.Contains(Strings.Get("gui/merchant/turn_cards"), GamePlayer.TextsOf(dialog));
            _player.Answer(card, "_selfButton");
            _player.Wait(0.1);
        }
        Assert.DoesNotContain(Strings.Get("gui/merchant/turn_cards"), GamePlayer.TextsOf(dialog));
    }

    [Fact]
    public void Deals_outlast_a_kill_and_an_offer_that_runs_out_meanwhile_pays_what_was_reached()
    {
        Start();
        _player.HandOver(_player.OpenMerchant(MerchantType.Ship), 3);
        _player.WaitForSave();
        // Notes plain values, not the deals themselves, because the restart loads the offer anew
        // and only values can be compared across it.
        var cards = GamePlayer.OfferOf(MerchantType.Ship).Deck.ConvertAll(deal => (deal.Resource.Guid, deal.Resource.Count, deal.State));
        _player.ComeBackAfter(TimeSpan.FromMinutes(5), killed: true);
        var dialog = _player.OpenMerchant(MerchantType.Ship);
        Assert.Equal(cards, GamePlayer.OfferOf(MerchantType.Ship).Deck.ConvertAll(deal => (deal.Resource.Guid, deal.Resource.Count, deal.State)));
        // The window has to show the open deals in the order of the deck, with the finished ones
        // left out.
        Assert.Equal(cards.Where(deal => deal.State == DealSlotState.Open).Select(deal => deal.Guid),
            GamePlayer.CardsOf(dialog).Select(card => card.DealSlot!.Resource.Guid));

        _player.ComeBackAfter(_pastEveryWait);
        _player.TurnCards(_player.WaitFor<MerchantRewardDialog>());
        // The three deals made before the kill are worth 30 coins, against 100 for the whole
        // offer.
        Assert.Equal(30, Held("coin"));
        Assert.True(Ship.Has<IsReady>());
    }

    [Theory]
    [InlineData(MerchantType.Ship, "_hardTransform")]
    [InlineData(MerchantType.Tia, "_rerollButton")]
    public void An_offer_that_runs_out_under_a_question_takes_nothing_more_and_leaves_the_next_one_alone(MerchantType type, string button)
    {
        // Without wares the cards lack their goods, which is what brings up the button that pays
        // with crystals.
        Start(wares: 0);
        States.AskingBeforeCrystals.Apply();
        var (dialog, entity) = (_player.OpenMerchant(type), Game.MerchantSystem.GetMerchantEntity(type));
        _player.Answer(dialog, button);
        _player.WaitFor(() => Game.Gui!.WindowManager.HasOpenBeside(dialog));
        // Replaces the offer's remaining time, so that it runs out during the wait below while the
        // question is still open.
        entity.Set(new Timer(1));
        _player.Wait(3);
        // Both the question and the merchant's window have to go by themselves, and the counters
        // have to come back.
        Assert.False(Game.Gui!.WindowManager.HasOpen() || GamePlayer.Hud.IsHidden);
        Assert.Equal(900, Held("hard"));
        Assert.True(entity.Has<IsReady>());
    }

    [Fact]
    public void Crystals_buy_what_is_lacking_or_another_wish()
    {
        Start(wares: 0);
        var card = GamePlayer.CardsOf(_player.OpenMerchant(MerchantType.Ship)).First(card => UpgradeDialogUseButton.CanBuy(card.DealSlot!.Resource));
        // The price is read before the click, since the card may hold another wish afterwards.
        var price = Resource.GetHardOfLacksResource(card.DealSlot!.Resource);
        _player.Answer(card, "_hardTransform");
        Assert.Equal((1, 900 - price), (Done(MerchantType.Ship), Held("hard")));

        // The open wishes are noted before the exchange, so the new one can be checked against
        // them, including the one it replaces. An exchange costs 2 crystals.
        var shown = GamePlayer.OfferOf(MerchantType.Ship).Deck.FindAll(deal => deal.State == DealSlotState.Open).ConvertAll(deal => deal.Resource.Guid);
        _player.Answer(card, "_rerollButton");
        Assert.Equal(900 - price - 2, Held("hard"));
        Assert.DoesNotContain(card.DealSlot.Resource.Guid, shown);
        Assert.Contains(card.DealSlot, GamePlayer.OfferOf(MerchantType.Ship).Deck);

        // With nothing else to wish for, the price stays with the player.
        GamePlayer.OfferOf(MerchantType.Ship).Description!.Requests.Clear();
        _player.Answer(card, "_rerollButton");
        Assert.Equal(900 - price - 2, Held("hard"));
    }

    /// <summary>
    /// The expected values are those of a single click: another wish costs 2 of 900 crystals and
    /// closes no deal, while handing over closes one deal and costs none.
    /// </summary>
    [Theory]
    [InlineData("_rerollButton", 0, 898)]
    [InlineData("_useTransform", 1, 900)]
    public void Quick_clicks_in_a_row_leave_the_next_wish_alone(string button, int done, int crystals)
    {
        Start();
        var card = GamePlayer.CardsOf(_player.OpenMerchant(MerchantType.Ship)).First();
        _player.Wait(1);
        // The clicks go to a fixed spot on the screen, as a hand would, whatever card lies there
        // by then.
        var place = EventSystem.PlaceOf(card.Object.GetAllInChildren<Button>().Single(found => found.Object.Name == button).Object);
        _player.Answer(card, button);
        for (var click = 0; click < 3; click++)
        {
            _player.Wait(0.25);
            _player.Tap(place);
        }
        _player.Wait(1);
        Assert.Equal((done, crystals), (Done(MerchantType.Ship), Held("hard")));
        // After a second of rest the same button has to work again, so the guard against quick
        // clicks doesn't last.
        _player.Answer(card, button);
        Assert.NotEqual((done, crystals), (Done(MerchantType.Ship), Held("hard")));
    }

    /// <summary>The price of another wish lies under that button.</summary>
    [Fact]
    public void A_double_click_on_no_pays_nothing_on_the_card_behind()
    {
        Start();
        var card = GamePlayer.CardsOf(_player.OpenMerchant(MerchantType.Ship))[1];
        SingletonWindowBehaviour.GetInstance<ConfirmHardDialog>().Open(5, static () => { }, null);
        _player.Wait(1.5);
        var place = EventSystem.PlaceOf(card.Object.GetAllInChildren<Button>().Single(static found => found.Object.Name == "_rerollButton").Object);
        // The first tap answers the question and closes it. The second lands 0.3 seconds later on
        // the card behind, where it must cost nothing.
        for (var clicks = 0; clicks < 2; clicks++)
        {
            _player.Tap(place);
            _player.Wait(0.3);
        }
        _player.Wait(1);
        Assert.Equal((null, 900), (GamePlayer.Find<ConfirmHardDialog>(), Held("hard")));
        _player.Tap(place);
        // The same spot pays once the pause is over. The range shows only that something was
        // spent, and not the lot.
        Assert.InRange(Held("hard"), 1, 899);
    }

    /// <summary>Whoever hands over one card after the other clicks on at his own pace, which is no double click any more.</summary>
    [Fact]
    public void A_price_in_crystals_can_be_read_before_a_steady_hand_pays_it()
    {
        Start();
        var card = GamePlayer.CardsOf(_player.OpenMerchant(MerchantType.Ship)).First();
        _player.Wait(1);
        var place = EventSystem.PlaceOf(card.Object.GetAllInChildren<Button>().Single(static found => found.Object.Name == "_useTransform").Object);
        _player.Tap(place);
        // The wares vanish after the first deal, so the next card shows a price in crystals under
        // the same spot.
        States.WithWares(0).Apply();
        _player.Wait(0.6);
        _player.Tap(place);
        _player.Wait(0.6);
        _player.Tap(place);
        // The taps 0.6 and 1.2 seconds after the first have paid nothing, as the price must have
        // time to be read.
        Assert.Equal((1, 900), (Done(MerchantType.Ship), Held("hard")));
        _player.Wait(1);
        _player.Tap(place);
        _player.Wait(0.6);
        _player.Tap(place);
        // After a rest, two taps 0.6 seconds apart both count, which makes three deals with the
        // first.
        Assert.Equal(3, Done(MerchantType.Ship));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_wait_is_paid_for_only_while_it_lasts(bool endsUnderTheQuestion)
    {
        Start();
        States.AskingBeforeCrystals.Apply();
        _player.TradeWith(MerchantType.Ship);
        _player.Tap(GamePlayer.Hud.Merchant);
        Assert.Null(GamePlayer.Find<MerchantDialog>());
        _player.Answer(_player.WaitFor<MerchantTimer>(), "_actionButton");
        var question = _player.WaitFor<ConfirmHardDialog>();
        if (endsUnderTheQuestion)
            Ship.Remove<Timer>();
        _player.Wait(1);
        _player.Answer(question, "yesButton");
        _player.Wait(1);
        // Yes costs crystals only if there was still a wait to shorten. The ship is ready in both
        // cases.
        Assert.Equal(endsUnderTheQuestion, Held("hard") == 900);
        Assert.True(Ship.Has<IsReady>());
        Assert.Null(GamePlayer.Find<MerchantTimer>());
    }

    [Fact]
    public void Tia_asks_before_deals_are_given_up_and_pays_what_was_reached()
    {
        Start();
        var (dialog, before) = (_player.OpenMerchant(MerchantType.Tia), Held("decoration_point"));
        _player.HandOver(dialog, 3);
        _player.Answer(dialog, "_resetButton");
        _player.Press("common/no");
        // After a no, the visit must go on as before, in the window as well as in the entity's
        // state.
        Assert.True(dialog.IsOpen && Game.MerchantSystem.MerchantTia.Has<IsOpen>());
        _player.Answer(dialog, "_resetButton");
        _player.Press("common/yes");
        _player.WaitFor<MerchantRewardDialog>();
        // Three deals with Tia earn 3 points, against 7 for the whole offer, and then her next
        // wait begins.
        Assert.Equal(before + 3, Held("decoration_point"));
        Assert.True(Game.MerchantSystem.MerchantTia.Has<Timer>());
    }

    [Fact]
    public void The_ship_lies_at_a_lit_quay_after_a_voyage()
    {
        _player.StartIn(States.ReadyToSail + States.MerchantsIn(9));
        _player.Wait(5);
        _player.SailTo(States.FirstIsland);
        _player.SailTo(Game.HomeIslandName);
        _player.OpenMerchant(MerchantType.Ship);
        Assert.True(IsLanternLit);
        // Looks through the whole stage, so a second ship left over from before the voyage would
        // be found.
        Assert.Single(Stage.Root.GetAllInChildren<MerchantShip>());
    }

    [Fact]
    public void The_buoy_names_the_level_at_which_the_ship_comes()
    {
        _player.StartIn(States.AtLevel(7));
        // The buoy is no entity here, so the tap goes to the middle of its collider.
        _player.TapPlace(GamePlayer.Find<MerchantLighthouse>()!.Object.GetInChildren<Collider>()!.Bounds.Center);
        _player.Wait(0.5);
        Assert.Contains(Stage.Root.GetAllInChildren<Label>(), label => label.Text == Strings.Merchant.LevelRequirement(8));
        Assert.Null(GamePlayer.Find<MerchantShip>());
    }

    [Fact]
    public void Offers_follow_the_pools_and_the_buildings_level()
    {
        Start();
        // Both branches return the same set; the condition is only there to call TryAdd within an
        // expression. A name given twice keeps its first amount.
        static ItemsSet Set(params (string Name, int Count)[] amounts) =>
            amounts.Aggregate(new ItemsSet(), (set, amount) => set.TryAdd(amount.Name, ResourcesSettings.CreateResourceMeta(amount.Name, amount.Count)) ? set : set);

        var deck = MerchantSystem.GenerateDeal(MerchantType.Tia, 5, Set(("wood", 1), ("clay", 2), ("egg", 0), ("plank", 3)), Set(("wood", 50))).ConvertAll(deal => deal.Resource.Name);
        Assert.Equal(["clay", "plank", "wood"], deck.Take(3).Order());
        // Five deals are asked for, but only three kinds have an amount above zero, so two of them
        // come again. Except also drops duplicates, so a count of 2 means that these two differ
        // from each other and neither is egg.
        Assert.Equal(2, deck.Skip(3).Except(["egg"]).Count());
        Assert.Equal(5 + 4, GamePlayer.OfferOf(MerchantType.Ship).Deck.Count);

        var (rewards, pool) = (GamePlayer.OfferOf(MerchantType.Ship).Description!.RewardsSlots, Set(("coin", 1)));
        // The same reward slots give more coins at a higher level: 31 at -1, 39 at 1 and 61 at 9.
        // The empty set leaves coins as the only choice.
        Assert.Equal([31, 39, 61], new[] { -1, 1, 9 }.Select(level => MerchantSystem.GenerateReward(rewards, pool, [], level)[0]["coin"].Count));
        Assert.True(Game.MerchantSystem.RewardContainsResource(States.GuidOf("coin"), MerchantType.Ship));
        Assert.False(Game.MerchantSystem.RewardContainsResource(States.GuidOf("coin"), MerchantType.Tia));
    }
}
