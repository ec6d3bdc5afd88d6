/*
 * Tests the merchant's bubble over her house and the countdown label. The player starts with 5
 * wood; a test changes components on the house or the merchant, waits for the game to react and
 * looks at what hangs on the screen.
 */
namespace Tests;

/// <summary>The bubbles and countdowns that other features hang up.</summary>
public sealed class BubbleTests : PlayerTest
{
    public BubbleTests() => _player.StartIn(States.Owning("wood", 5));

    /// <summary>
    /// The first deal costs 99 and can't be paid, so the tick depends on the second alone: 5 wood
    /// is just enough, 6 is too much, and a finished deal doesn't count.
    /// </summary>
    [Theory]
    [InlineData(DealSlotState.Open, 5, true)]
    [InlineData(DealSlotState.Open, 6, false)]
    [InlineData(DealSlotState.Done, 5, false)]
    public void Tias_bubble_is_ticked_when_any_open_deal_can_be_paid_and_goes_when_her_house_lets_go(DealSlotState state, int price, bool isTicked)
    {
        var tia = Game.MerchantSystem.MerchantTia = Game.HomeWorld.CreateEntity();
        tia.Add(new Merchant(1, [Deal(DealSlotState.Open, 99), Deal(state, price)], [], MerchantType.Tia));
        var house = GamePlayer.Thing("house");
        var bubble = Pool.GetInstance(Game.Gui!.MerchantBubble, Game.FieldView!.Gui!.Container);
        bubble.Show(house);
        house.Add(bubble);
        _player.Wait(1);
        Assert.Equal(isTicked, bubble.Object.GetAllInChildren<Image>().Exists(image => image.Sprite?.Name == "gui/tick"));

        // Taking the component off the house is all it takes; nobody closes the bubble itself.
        house.Remove<MerchantBubble>();
        _player.Wait(1);
        Assert.Null(GamePlayer.Find<MerchantBubble>());

        static MerchantDealSlot Deal(DealSlotState state, int price) => new() { State = state, Resource = ResourcesSettings.CreateResourceMeta("wood", price) };
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Tias_bubble_hangs_over_her_finished_house_while_she_is_there(bool isSite)
    {
        (isSite ? States.BuildingAtStage("house", 1) : States.BuildingAtLevel("house", 1)).Apply();
        GamePlayer.Thing("house").Add(new TiaHouse());
        var tia = Game.MerchantSystem.MerchantTia = Game.HomeWorld.CreateEntity();
        Action[] visits = [() => { }, () => tia.Add(new IsReady()), () => tia.Remove<IsReady>(), () => tia.Add(new IsOpen())];
        // The visits build on each other: not there, ready, gone again, open. Only a finished
        // house shows a bubble, at the second and fourth step. ToList runs them once, in order.
        Assert.Equal(isSite ? [0, 0, 0, 0] : [0, 1, 0, 1], visits.Select(change =>
        {
            change();
            _player.Wait(1);
            return Stage.Root.GetAllInChildren<MerchantBubble>().Count;
        }).ToList());
    }

    /// <summary>
    /// After 3 seconds 3601.5 leaves 3598.5, shown rounded down as 59m 58s. A countdown of 0 still
    /// ends, and just once; an inactive one keeps its text and never ends.
    /// </summary>
    [Theory]
    [InlineData(0, true, "0s", 1)]
    [InlineData(2, true, "0s", 1)]
    [InlineData(3601.5, true, "59m 58s", 0)]
    [InlineData(2, false, "2s", 0)]
    public void A_countdown_ends_once_and_one_that_stands_never(double seconds, bool isActive, string text, int ends)
    {
        var label = new SceneObject("Countdown", Game.Gui!.DialogsContainer).Add<Label>();
        var (countdown, ended) = (label.Object.Add<TimeGui>(), 0);
        // Subscribed before Init, so that an end reported at once for 0 seconds isn't missed.
        countdown.onEnd += () => ended++;
        countdown.Init(TimeSpan.FromSeconds(seconds), isActive);
        _player.Wait(3);
        Assert.Equal((text, ends), (label.Text, ended));
    }
}
