/*
 * Plays out what happens when a price cannot be met, from the dialog that sells what is missing to
 * the packs of energy and bombs. The constructor gives the player 500 hard, 2 planks and 9 wood,
 * and the amounts expected in the tests are worked out from these. Pay asks for a price and leaves
 * the outcome in _answers through two callbacks. The tests then click through the dialogs that
 * come up and compare that text with what the player holds.
 */
namespace Tests;

/// <summary>What a player who lacks something can do about it.</summary>
public sealed class ShortageStory : PlayerTest
{
    /// <summary>
    /// Appended to and not overwritten, so a callback that runs twice shows up as "paidpaid".
    /// </summary>
    string _answers = "";

    public ShortageStory()
    {
        _player.StartIn(States.ShortOfEverything + States.Owning("hard", 500) + States.Owning("plank", 2) + States.Owning("wood", 9));
        Game.Options.ConfirmHard = false;
    }

    /// <summary>
    /// An id given twice makes ToDictionary throw. The pause matters because a tap 0.15 seconds
    /// after opening buys nothing. Callers that expect some other window ignore the result.
    /// </summary>
    NoResourcesDialog Pay(params (string Id, int Count)[] price)
    {
        var dialog = Resource.Remove("story", price.ToDictionary(part => States.GuidOf(part.Id), part => part.Count), () => _answers += "paid", () => _answers += "failed")!;
        _player.Wait(0.6);
        return dialog;
    }

    /// <summary>
    /// Three planks are missing. _buy sells just these, 2 + 3 - 5 = 0, while _saleBuy takes nine
    /// times their price and leaves 27, so it must have sold 30.
    /// </summary>
    [Theory]
    [InlineData("_buy", 1, 0)]
    [InlineData("_saleBuy", 9, 27)]
    public void What_is_missing_is_bought_and_the_payment_goes_through(string button, int timesThePrice, int planksLeft)
    {
        var price = timesThePrice * Resource.ConvertToHard("plank", 3);
        var dialog = Pay(("plank", 5), ("wood", 4));
        // Wood is covered, 9 against 4, so planks have the one slot.
        Assert.Single(dialog.Object.GetInChildren<ResourceRow>()!.Slots);
        Assert.Contains(price.ToString(), GamePlayer.TextsOf(dialog).Split(" | "));

        _player.Answer(dialog, button);
        Assert.Equal(("paid", 500 - price, planksLeft, 5), (_answers, Held("hard"), Held("plank"), Held("wood")));
        Assert.False(dialog.IsOpen);
    }

    [Fact]
    public void The_second_half_of_a_double_click_buys_nothing()
    {
        var dialog = Resource.Remove("story", new Dictionary<Guid, int> { [States.GuidOf("plank")] = 5 }, () => _answers += "paid", null)!;
        _player.Wait(0.15);
        // Taps the spot directly and too soon to count. The same button pays afterwards, so the
        // early tap is dropped without blocking the dialog.
        _player.Tap(EventSystem.PlaceOf(dialog.Object.GetAllInChildren<Button>().Single(button => button.Object.Name == "_buy").Object));
        Assert.Equal(("", 500), (_answers, Held("hard")));
        _player.Answer(dialog, "_buy");
        Assert.Equal("paid", _answers);
    }

    [Fact]
    public void The_price_follows_what_the_player_has_and_what_was_agreed_is_what_is_sold()
    {
        Game.Options.ConfirmHard = true;
        var dialog = Pay(("plank", 32));
        // At first 30 of the 32 planks are missing. With 12 in hand the dialog has to ask for 20
        // one frame later.
        Resource.SetValue(States.GuidOf("plank"), 12);
        _player.Frame();
        var price = Resource.ConvertToHard("plank", 20);
        Assert.Contains(price.ToString(), GamePlayer.TextsOf(dialog).Split(" | "));

        _player.Answer(dialog, "_buy");
        var question = _player.WaitFor<ConfirmHardDialog>();
        // The deal for 20 planks stands although 15 are in hand by now, so 15 + 20 - 32 = 3
        // remain.
        Resource.SetValue(States.GuidOf("plank"), 15);
        _player.Tap(question.Object.GetInChildren<Switch>()!);
        _player.Answer(question, "yesButton");
        Assert.Equal(("paid", 500 - price, 3), (_answers, Held("hard"), Held("plank")));
        Assert.False(Game.Options.ConfirmHard);
    }

    [Fact]
    public void Every_way_out_answers_the_caller_once()
    {
        Game.Options.ConfirmHard = true;
        // The player can afford 3 of 500, so what Escape turns down is the question about spending
        // hard.
        Pay(("hard", 3));
        _player.Escape();
        AssertFailed();

        Game.Options.ConfirmHard = false;
        // More than 500 hard can buy, so _buy leads on to NeedHardDialog, and the caller must not
        // have an answer yet.
        var dialog = Pay(("plank", 50_000));
        _player.Answer(dialog, "_buy");
        Assert.Equal("", _answers);
        _player.Answer(_player.WaitFor<NeedHardDialog>(), "buy");

        // Without a server the bank says why it is shut.
        _player.Press("OK");
        AssertFailed();

        Pay(("plank", 5), ("candle", 1));
        Assert.Contains(Strings.Name("candle"), GamePlayer.TextsOf(GamePlayer.Find<PopupMessage>()!));
        AssertFailed();

        // Expects exactly one "failed", untouched hard and no window left, then clears the text
        // for the next way out.
        void AssertFailed()
        {
            _player.Wait(0.6);
            Assert.Equal(("failed", 500, false), (_answers, Held("hard"), Game.Gui!.WindowManager.HasOpen()));
            Assert.Null(GamePlayer.Find<WindowBehaviour>());
            _answers = "";
        }
    }

    [Fact]
    public void The_magnifier_leads_to_where_it_grows()
    {
        var before = Game.Camera!.Object.Position;
        _player.Answer(Pay(("grass", 5)), "_magnifierButton");
        _player.Wait(0.6);
        Assert.Equal(("failed", false), (_answers, Game.Gui!.WindowManager.HasOpen()));
        Assert.NotEqual(before, Game.Camera.Object.Position);
    }

    [Theory]
    [InlineData("energy", 20, 5)]
    [InlineData("bomb", 1, 10)]
    public void Packs_are_bought_one_after_another_and_outlast_a_kill(string id, int count, int price)
    {
        var before = Held(id);
        // The energy packs come up through a payment that falls short, the bomb packs are opened
        // directly.
        if (id == "energy")
            Pay((id, 1));
        else
            SingletonWindowBehaviour.GetInstance<BuyBombDialog>().Open();
        var pack = _player.WaitFor<BuyResourceDialogItem>();
        _player.Wait(0.6);

        // No earlier save is still on its way to the disk then.
        Game.SaveForce();
        _player.Answer(pack, "_buyButton");
        // Keeps the second purchase from counting as the other half of a double click.
        _player.Wait(GUI.DoubleClickTime);
        _player.Answer(pack, "_buyButton");
        _player.WaitFor(() => Resource.GetValueView(States.GuidOf(id)) == before + 2 * count);
        // A kill keeps just what is on disk, so both purchases have to be written first.
        _player.WaitForSave();

        _player.ComeBackAfter(TimeSpan.Zero, killed: true);
        Assert.Equal((before + 2 * count, 500 - 2 * price), (Held(id), Held("hard")));
    }

    [Fact]
    public void A_tired_player_buys_energy_and_goes_on_clearing()
    {
        var thistle = GamePlayer.Things("thistle").First(Game.FieldView!.IsReachable);
        TapTwice();
        var pack = _player.WaitFor<BuyResourceDialogItem>();
        _player.Answer(pack, "_buyButton");
        _player.Escape();
        _player.Wait(1);

        TapTwice();
        _player.WaitFor(() => !GamePlayer.Things("thistle").Contains(thistle));
        // One pack at 5 was paid for, and the second try needed no other.
        Assert.Equal(495, Held("hard"));

        void TapTwice()
        {
            _player.Tap(thistle);
            _player.Wait(0.5);
            _player.Tap(thistle);
        }
    }

    [Fact]
    public void Packs_without_a_slot_are_left_out()
    {
        // The added pack becomes the fourth, at index 3, and is taken out again before the
        // asserts, so a failing one cannot leave it in the balance.
        Game.BalanceManager.BombsBalance.First().Value.PackDescription.Add(new BombsPackDescription { BombToGet = 99, CrystalCost = 1 });
        var dialog = SingletonWindowBehaviour.GetInstance<BuyBombDialog>();
        dialog.Open();
        Game.BalanceManager.BombsBalance.First().Value.PackDescription.RemoveAt(3);
        Assert.True(dialog.IsOpen);
        Assert.DoesNotContain("+99", GamePlayer.TextsOf(dialog));
    }
}
