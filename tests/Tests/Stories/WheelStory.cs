/*
 * Plays the wheel on which the stubborn ice is argued away: spins are paid with energy, add points
 * to the ice and clear it in the end. Ice and Design are looked up at each use, since a restart
 * replaces the world and a cleared ice is gone. The stories check that what the wheel shows agrees
 * with the points, and that a spin survives want of energy, a kill or a closed window.
 */
namespace Tests;

public class WheelStory : PlayerTest
{
    static Entity Ice => GamePlayer.Thing("stubborn_ice");
    static RouletteDescription Design => Game.BalanceManager.RouletteBalance.GetDescription("stubborn_ice")!;

    [Theory]
    [InlineData(8)]
    [InlineData(7)]
    public void The_wheel_slows_down_and_rests_exactly_on_the_sector_that_counts(int sectors)
    {
        _player.StartIn(States.IceArguedWith(0) + States.Owning("energy", 500));
        // Each sector is worth its own place, counted from 1, so the points gained tell which
        // sector was drawn.
        Design.PointInSectors = [.. Enumerable.Range(1, sectors)];
        _player.Tap(Ice);
        var (window, wheel) = (_player.WaitFor<RouletteWindow>(), _player.WaitFor<RouletteWheel>());
        for (var spin = 1; spin <= 4; spin++)
        {
            var before = Roulette.PointsOf(Ice);
            _player.Answer(window, "_spin");
            var steps = new List<float>();
            for (var i = 0; i < 38; i++)
            {
                var angle = wheel.Angle;
                _player.Wait(0.1);
                // Adding 360 keeps a step past zero positive: from 10 to 350 degrees is a step of
                // 20, not -340.
                steps.Add((angle - wheel.Angle + 360) % 360);
            }
            // Steps already in descending order mean that the wheel never gains speed during the
            // 3.8 seconds measured.
            Assert.Equal(steps.OrderDescending(), steps);

            _player.WaitFor(() => window.CanSpin);
            var sector = Roulette.PointsOf(Ice) - before - 1;
            // For sector 3 of 8 this is 135 + 240 = 375, which is 15 degrees after the full turn
            // is taken off.
            Assert.Equal((sector * 360f / sectors + 240) % 360, wheel.Angle, 0.01f);
            Assert.Equal(500 - 11 * spin, Energy);
        }
    }

    [Fact]
    public void The_argument_goes_on_where_it_was_broken_off()
    {
        _player.StartIn(States.IceArguedWith(0) + States.Owning("energy", 25));
        // 25 energy pays for two spins of 11 and leaves 3, so the argument breaks off.
        Assert.False(_player.Argue(Ice));
        var points = Roulette.PointsOf(Ice);
        Assert.InRange(points, 16, 36);
        _player.WaitFor(static () => Ice.Has<HealthBubble>());

        _player.Tap(Ice);
        _player.Answer(_player.WaitFor<RouletteWindow>(), "_spin");
        _player.WaitFor<BuyManaDialog>();
        // A spin that cannot be paid must add no points.
        Assert.Equal(points, Roulette.PointsOf(Ice));
        _player.Escape();
        _player.Wait(1);

        Resource.SetValue(States.GuidOf("energy"), 500);
        _player.Wait(1);
        Assert.False(Ice.Has<ObstacleBubble>(), "A price bubble would be a way round the wheel.");
        var cones = Held("cone");
        Assert.True(_player.Argue(Ice));
        // What was spent is a multiple of 11, so energy went on whole spins and nothing else.
        Assert.Equal(0, (500 - Energy) % 11);
        Assert.Equal(cones + 6, Held("cone"));
    }

    [Fact]
    public void The_last_spin_outlasts_a_kill_and_is_not_paid_again()
    {
        _player.StartIn(States.IceArguedWith(59) + States.Owning("energy", 11));
        _player.Tap(Ice);
        _player.Answer(_player.WaitFor<RouletteWindow>(), "_spin");
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
        // The single spin was paid and its points booked before the kill, although the wheel had
        // not come to rest.
        Assert.Equal((60, 0), (Roulette.PointsOf(Ice), Energy));
        // With no energy left this can succeed just because the finished argument asks for no
        // further spin.
        Assert.True(_player.Argue(Ice));
    }

    [Fact]
    public void Closing_during_the_last_spin_still_clears_the_ice()
    {
        _player.StartIn(States.IceArguedWith(59) + States.Owning("energy", 11));
        // Kept in a variable, because the property would search for the ice anew after it has
        // gone.
        var ice = Ice;
        _player.Tap(ice);
        _player.Answer(_player.WaitFor<RouletteWindow>(), "_spin");
        _player.Escape();
        _player.WaitFor(() => !ice.IsValid());
        // The energy is used up, yet a finished argument must not offer more.
        Assert.Null(GamePlayer.Find<BuyManaDialog>());
    }
}
