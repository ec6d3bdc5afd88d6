/*
 * Flies reward icons through DropProfit and compares the counter on screen, Shown, with the amount
 * owned, Resource.GetValue. The tests start from 100 hard, launch icons and hand over to Watch,
 * which lets frames pass until nothing flies and records the icons as they appear. Give raises the
 * owned amount at once while the counter catches up as icons land, so the two may differ in
 * flight. Afterwards they must agree, unless a window still holds the reward.
 */
using System.Numerics;

namespace Tests;

/// <summary>Rewards fly to their counters, and the counters end up right whatever happens on the way.</summary>
public sealed class DropProfitTests : PlayerTest
{
    public DropProfitTests() => _player.StartIn(States.Owning("hard", 100));

    static DropProfit Drops => Game.Gui!.DropProfit;
    static ResourcesSettings Known => Game.Settings.Resources;
    static Vector3 Middle => Camera.Main!.Object.Position;
    static int Shown => Resource.GetValueView(Known.Hard);

    /// <summary>
    /// 40 come out as 15 icons, the first carrying 3, and the sum must still be 40. Doubled, there
    /// are 30 icons, the first carrying 2, and 15 of them have a negative flip. For 0 nothing is
    /// seen, and FirstOrDefault yields a default pair whose count reads 0.
    /// </summary>
    [Theory]
    [InlineData(0, false, 0, 0, 0)]
    [InlineData(7, false, 7, 1, 0)]
    [InlineData(40, false, 15, 3, 0)]
    [InlineData(40, true, 30, 2, 15)]
    public void An_amount_is_spread_over_a_few_icons_and_the_counter_climbs_as_they_land(int count, bool isDouble, int icons, int most, int toTheLeft)
    {
        Give(count, isDouble);
        var steps = new HashSet<int>();
        var seen = Watch(() => steps.Add(Shown));
        Assert.Equal((icons, count), (seen.Count, seen.Sum(icon => icon.Item.Count)));
        Assert.Equal((most, toTheLeft), (seen.FirstOrDefault().Item.Count, seen.Count(icon => icon.Flip < 0)));
        // Several icons may land in one frame, so half as many distinct values are enough: 15
        // icons need at least 7.
        Assert.True(steps.Count >= icons / 2);
        Assert.Equal(100 + count, Shown);
        _player.WaitForCounters(atMost: 0.5);
    }

    [Fact]
    public void The_kinds_of_a_set_come_out_rare_ones_first()
    {
        var rare = Game.Settings.Group<RareResourceTag>().Enumerate<Settings>().First().Component1.Value;
        var set = new ItemsSet();
        foreach (var kind in new[] { Known.Energy, Known.Experience, rare, Known.Wood })
            set.Add(ResourcesSettings.GetResourceName(kind), ResourcesSettings.CreateResourceMeta(kind, 2));
        Drops.DropItemsSet(Middle, set);
        // Emptied before the first icon is watched, so the drop must not depend on the caller's
        // set once the call has returned.
        set.Clear();
        Assert.Equal([rare, rare, Known.Wood, Known.Wood, Known.Energy, Known.Energy, Known.Experience, Known.Experience], Watch().Select(icon => icon.Item.Resource));
    }

    [Fact]
    public void An_icon_finds_its_counter_while_the_camera_moves()
    {
        // NaN lies outside the range asserted below, so the test also fails if Measure is never
        // called.
        var gap = float.NaN;
        Drops.Drop(Known.Hard, 1, new(false, true, false, null, Middle, Measure, 1));
        Watch(() => Camera.Main!.Object.Position += new Vector3(0.02f, 0, 0));
        Assert.InRange(gap, 0, 0.01f);

        void Measure() => gap = Vector2.Distance(GamePlayer.Find<DropItemBehavior>()!.Object.Position.XY(), GamePlayer.Hud.Resources.GetRectTransform(Known.Hard).FindChild("icon")!.Position.XY());
    }

    [Fact]
    public void A_parcel_and_a_building_are_one_icon_and_raise_no_counter()
    {
        // The owned amount becomes 125, but the parcel flies to the pass button and not to the
        // counter, which must stay at 100.
        Resource.Add(Known.Hard, 25, "test", IncomeSource.Reward, UpdateMode.Model);
        Drops.DropGoldPass(Middle, Known.Hard, 25);
        Drops.DropBuilding(Middle, Game.Settings.Sprites.HomeButton);
        Assert.Equal([(25, GamePlayer.Hud.GoldPassButton.Object), (1, GamePlayer.Hud.ShopButtonCenter)], Watch().Select(icon => (icon.Item.Count, icon.Item.Target!)));
        Assert.Equal(100, Shown);
    }

    /// <summary>
    /// Give brings the owned amount to 140 and the mishap strikes 0.8 seconds later. Spending 130
    /// leaves 10; the other cases do not change how much hard is owned and must end at 140.
    /// </summary>
    [Theory]
    [InlineData("the icons are switched off")]
    [InlineData("it is spent")]
    [InlineData("more flies than was given")]
    [InlineData("a reward never flies")]
    [InlineData("a window is closed early")]
    [InlineData("the game is killed")]
    public void The_counters_are_right_in_the_end_when_in_mid_flight(string mishap)
    {
        Give(40);
        _player.Wait(0.8);
        switch (mishap)
        {
            case "the icons are switched off":
                Drops.Object.GetAllInChildren<DropItemBehavior>().ForEach(Pool.RecycleInstance);
                break;
            case "it is spent":
                Assert.True(Resource.RemoveWithoutAnalytics(Known.Hard, 130));
                break;
            case "more flies than was given":
                Drops.Fly(Middle, Known.Hard, 500);
                break;
            case "a reward never flies":
                Resource.Add(Known.Wood, 3, "test", IncomeSource.Reward, UpdateMode.Model);
                break;
            case "a window is closed early":
                SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(new Dictionary<Guid, int> { [Known.Energy] = 9 }, null, "", "test", IncomeSource.Reward, true, WindowPriority.Low);
                Game.Gui!.WindowManager.CloseAll();
                break;
            default:
                // Saved before the kill, so that the 40 just given are still owned after the
                // restart.
                Game.SaveForce();
                _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
                break;
        }
        // In flight the counter may lag but never exceed what is owned: the 500 extra must not
        // lift it above 140.
        Watch(() => Assert.InRange(Shown, 0, Resource.GetValue(Known.Hard)));
        _player.WaitForCounters(atMost: 2);
        Assert.Equal(mishap == "it is spent" ? 10 : 140, Shown);
    }

    [Fact]
    public void A_reward_that_a_window_shows_is_not_counted_before_it_is_taken()
    {
        SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(new Dictionary<Guid, int> { [Known.Hard] = 9 }, null, "", "test", IncomeSource.Reward, true, WindowPriority.Low);
        _player.Wait(4);
        Assert.Equal((100, 109), (Shown, Resource.GetValue(Known.Hard)));
        // The gap of 9 is still there after four seconds, so open windows are the one case here
        // where a wrong counter is expected.
        Assert.NotEmpty(GamePlayer.WrongCounters());
    }

    static void Give(int count, bool isDouble = false)
    {
        Drops.Drop(Middle, ResourcesSettings.CreateResourceMeta(Known.Hard, count), isDouble);
        Resource.Add(Known.Hard, count, "test", IncomeSource.Reward, UpdateMode.Model);
    }

    /// <summary>Every icon that comes out until nothing flies any more, in their order.</summary>
    List<(DropProfit.FlyingItem Item, float Flip)> Watch(Action? eachFrame = null)
    {
        // An icon counts as new if it was absent at the previous look, so a pooled one that comes
        // out again later is recorded again. Item and flip are read at that first sight.
        var seen = new List<(DropProfit.FlyingItem, float)>();
        List<DropItemBehavior> before = [];
        _player.WaitFor(() =>
        {
            eachFrame?.Invoke();
            var now = Drops.Object.GetAllInChildren<DropItemBehavior>();
            seen.AddRange(now.Except(before).Select(icon => (icon.Item, icon.FlipFactor)));
            before = now;
            return !Drops.IsFlying;
        });
        return seen;
    }
}
