/*
 * Checks that a reward shown in RevenueDialog reaches the player once, whether its window still
 * waits, is taken by button or is left by Escape. The constructor starts the player in
 * ShortOfEverything, and Give then opens the dialog with 7 of each named resource, so the tests
 * compare plain totals of 7 or 0.
 */
namespace Tests;

public sealed class RewardStory : PlayerTest
{
    public RewardStory() => _player.StartIn(States.ShortOfEverything);

    static RevenueDialog Give(string ids, bool addReward = true)
    {
        var dialog = SingletonWindowBehaviour.GetInstance<RevenueDialog>();
        // An empty string gives an empty reward, and an id named twice would throw in
        // ToDictionary.
        var reward = ids.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToDictionary(States.GuidOf, _ => 7);
        dialog.Open(reward, null, "", "story", IncomeSource.Reward, addReward, WindowPriority.Low);
        return dialog;
    }

    [Fact]
    public void A_reward_whose_celebration_still_waits_outlasts_a_kill()
    {
        // This dialog is opened first so that the reward's own has to wait, which the IsOpen check
        // confirms.
        SingletonWindowBehaviour.GetInstance<BuyBombDialog>().Open();
        Game.SaveForce();
        Assert.False(Give("hard").IsOpen);
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.Zero, killed: true);
        Assert.Equal(7, Crystals);
    }

    [Theory]
    [InlineData("hard wood", true, false)]
    [InlineData("hard wood", true, true)]
    [InlineData("hard wood", false, false)]
    [InlineData("hard coin wood clay plank rope bread egg milk", true, false)]
    public void However_it_is_closed_the_counters_get_it_once(string ids, bool addReward, bool isEscaped)
    {
        var dialog = Give(ids, addReward);
        Assert.Equal(ids.Split().Length, dialog.Object.GetAllInChildren<ResourceCountGui>().Count);
        _player.Wait(0.2);
        if (isEscaped)
            _player.Escape();
        else
            _player.Press("gui/revenue/take");
        _player.Wait(5);

        var amount = addReward ? 7 : 0;
        // The stored value and the displayed one must agree: 7 and 7, or 0 and 0 when addReward is
        // false.
        Assert.All(ids.Split().Select(States.GuidOf), resource => Assert.Equal((amount, amount), (Resource.GetValue(resource), Resource.GetValueView(resource))));
        Assert.False(Game.FieldView!.Gui!.IsHidden);
    }

    [Fact]
    public void Nothing_is_not_celebrated()
    {
        Give("");
        _player.Wait(1);
        Assert.False(Game.Gui!.WindowManager.HasOpen() || Game.FieldView!.Gui!.IsHidden);
    }
}
