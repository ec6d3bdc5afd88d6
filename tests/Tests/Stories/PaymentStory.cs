/*
 * Checks what Resource.Remove does when the player can't pay or has to confirm, and that quick
 * double clicks neither confirm nor buy twice. Pay starts a payment, presses one button of the
 * expected dialog and returns which callback ran. The tests about clicks tap a fixed place on the
 * screen instead, because a second click lands there whatever has opened meanwhile.
 */
namespace Tests;

public sealed class PaymentStory : PlayerTest
{
    /// <summary>
    /// A price is paid whole or not at all: the 7 wood would cover the 3 asked, but stay untouched
    /// when energy or clay is short. Energy has a dialog of its own.
    /// </summary>
    [Fact]
    public void Who_lacks_something_is_told_and_keeps_the_rest()
    {
        _player.StartToIsland();
        var known = Game.Settings.Resources;
        Resource.SetValue(known.Energy, 5);
        Resource.SetValue(known.Wood, 7);
        Resource.SetValue(known.Clay, 0);

        Assert.Equal("failed", Pay<BuyManaDialog>(new() { [known.Wood] = 3, [known.Energy] = 6 }));
        Assert.Equal("failed", Pay<NoResourcesDialog>(new() { [known.Wood] = 3, [known.Clay] = 1 }));
        Assert.Equal((5, 7), (Resource.GetValue(known.Energy), Resource.GetValue(known.Wood)));
    }

    [Fact]
    public void Crystals_go_only_when_the_player_says_so()
    {
        var hard = StartCautiouslyWithNineCrystals();

        // The cross and "No".
        Assert.Equal("failed", Pay<ConfirmHardDialog>(new() { [hard] = 4 }, button: 0));
        Assert.Equal("failed", Pay<ConfirmHardDialog>(new() { [hard] = 4 }, button: 1));
        Assert.Equal(9, Resource.GetValue(hard));
        // Button 2 is the yes: 9 - 4 = 5.
        Assert.Equal("paid", Pay<ConfirmHardDialog>(new() { [hard] = 4 }, button: 2));
        Assert.Equal(5, Resource.GetValue(hard));
    }

    [Fact]
    public void The_second_half_of_a_double_click_is_no_yes()
    {
        var hard = StartCautiouslyWithNineCrystals();

        Resource.Remove("story", new Dictionary<Guid, int> { [hard] = 4 }, null, null);
        var question = _player.WaitFor<ConfirmHardDialog>();
        _player.Wait(0.15);
        // A yes only 0.15 seconds after the question appears must be ignored, with the question
        // still open and all 9 crystals there. The later answer shows that the button does work.
        _player.Tap(EventSystem.PlaceOf(question.Object.GetAllInChildren<Button>()[2].Object));
        Assert.Equal((true, 9), (question.IsOpen, Resource.GetValue(hard)));
        _player.Answer(question, "yesButton");
        Assert.Equal(5, Resource.GetValue(hard));
    }

    [Fact]
    public void A_double_click_buys_one_pack_of_energy()
    {
        _player.StartIn(States.Owning("hard", 50));
        SingletonWindowBehaviour.GetInstance<BuyManaDialog>().Open();
        var pack = _player.WaitFor<BuyManaDialog>().Object.GetInChildren<BuyResourceDialogItem>()!.Object.GetInChildren<Button>()!;
        _player.Wait(1);
        var (place, before, bought) = (EventSystem.PlaceOf(pack.Object), Crystals, new List<int>());
        // The taps fall at 0, 0.15 and 1.15 seconds. The second is too close to the first and buys
        // nothing, the third counts again, hence 5, 5 and 10 crystals spent.
        foreach (var pause in new[] { 0.15, 1, 1 })
        {
            _player.Tap(place);
            bought.Add(before - Crystals);
            _player.Wait(pause);
        }
        Assert.Equal([5, 5, 10], bought);
    }

    /// <summary>
    /// The option and the crystals are set after the start, on the running game; returns the key of
    /// the crystals for use in prices.
    /// </summary>
    Guid StartCautiouslyWithNineCrystals()
    {
        _player.StartToIsland();
        Game.Options.ConfirmHard = true;
        Resource.SetValue(Game.Settings.Resources.Hard, 9);
        return Game.Settings.Resources.Hard;
    }

    /// <summary>Pays, and presses a button of the dialog that opens.</summary>
    string Pay<T>(Dictionary<Guid, int> price, int button = 0) where T : WindowBehaviour
    {
        // Answers are appended, so a callback that runs twice gives "paidpaid" and fails the
        // comparison.
        var answers = "";
        Resource.Remove("story", price, () => answers += "paid", () => answers += "failed");
        _player.Wait(1);
        _player.Tap(GamePlayer.Find<T>()!.Object.GetAllInChildren<Button>()[button]);
        _player.Wait(1);
        // Whichever button was pressed, the dialog has to be gone.
        Assert.Null(GamePlayer.Find<T>());
        return answers;
    }
}
