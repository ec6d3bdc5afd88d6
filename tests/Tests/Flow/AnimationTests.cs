/*
 * Checks how animations of the same value take over, wait, add up, loop and end. Move starts a
 * linear one on the shared object and notes its name in _ended when it finishes. RunTo then steps
 * the clock and the animations together up to a moment counted from the start of the test, so the
 * times given to it only ever grow. Dispose stops what still runs, as the animations are kept
 * statically.
 */
namespace Tests;

public class AnimationTests : StageTest
{
    readonly SceneObject _object;
    readonly List<string> _ended = [];

    public AnimationTests() => _object = new SceneObject("moved");

    float Y => MathF.Round(_object.LocalPosition.Y, 3);

    static float Linear(float p) => p;

    /// <summary>Goes on to a moment since the start, in steps of a twentieth of a second.</summary>
    static void RunTo(double time)
    {
        // The small margin absorbs the rounding of the summed steps, which could otherwise bring
        // one step too many.
        while (Time.Now < time - 0.001)
        {
            Stage.Step(0.05);
            Animation.Update();
        }
    }

    Animation.Instance Move(float to, float seconds, string name) =>
        _object.DOMoveLocalY(to).Time(seconds).Ease(Linear).FinishCallback(() => _ended.Add(name));

    [Fact]
    public void A_new_tween_takes_over_smoothly_from_a_running_one()
    {
        Move(10, 2, "slow");
        RunTo(1);
        Assert.Equal(5, Y);

        // Half of its way from where the slow one leads by then.
        Move(0, 0.2f, "fast");
        RunTo(1.1);
        // The slow one would be at 5.5 by now, and the fast one is halfway from there to 0, which
        // gives 2.75. A start fixed at 5 would give 2.5.
        Assert.Equal(2.75f, Y);
        RunTo(1.2);
        Assert.Equal(0, Y);
        // The slow one is dropped once the fast one is done, and its callback runs then, not at
        // its own end after 2 seconds.
        Assert.Equal(["fast", "slow"], _ended);
        RunTo(2.5);
        Assert.Equal(0, Y);
    }

    [Fact]
    public void A_later_tween_waits_for_its_time_without_touching_the_value()
    {
        Move(1, 0.4f, "up");
        Move(0, 0.4f, "down").Wait(1);
        RunTo(0.6);
        Assert.Equal((1, "up"), (Y, string.Join(' ', _ended)));
        RunTo(1.2);
        // Between 0.4 and 1 nothing moves. The second one then starts from 1 and is halfway down
        // after 0.2 seconds.
        Assert.Equal(0.5f, Y);
        RunTo(1.5);
        Assert.Equal((0, "up down"), (Y, string.Join(' ', _ended)));
    }

    [Fact]
    public void A_relative_tween_comes_on_top_and_leaves_the_others_alone()
    {
        Move(10, 1, "way");
        Move(1, 0.2f, "hop").Loop(Animation.LoopType.PingPong, 2).Relative();
        RunTo(0.2);
        // The long way has come to 2 and the hop adds its full 1. At 0.4 the hop is back at 0,
        // which leaves the 4 of the way alone.
        Assert.Equal(3, Y);
        RunTo(0.4);
        Assert.Equal(4, Y);
        RunTo(0.5);
        Assert.Equal(5, Y);
        RunTo(1);
        Assert.Equal(10, Y);
    }

    /// <summary>
    /// An even number of turns ends at the start and an odd one at the target. A count of 0 ends
    /// like a single loop, and the callback comes once however many there are.
    /// </summary>
    [Theory]
    [InlineData(Animation.LoopType.Restart, 1, 10)]
    [InlineData(Animation.LoopType.Restart, 3, 10)]
    [InlineData(Animation.LoopType.PingPong, 2, 0)]
    [InlineData(Animation.LoopType.PingPong, 3, 10)]
    [InlineData(Animation.LoopType.Restart, 0, 10)]
    public void Loops_end_where_their_last_one_ends(Animation.LoopType type, int loops, float end)
    {
        Move(10, 0.2f, "loops").Loop(type, loops);
        RunTo(1);
        Assert.Equal(end, Y);
        Assert.Single(_ended);
    }

    [Fact]
    public void A_sequence_plays_one_after_another()
    {
        var others = new[] { new SceneObject(), new SceneObject(), new SceneObject() };
        // Tweens started inside this action are queued instead of running together, and a wait
        // counts from the end of the one before. They run from 0 to 0.4, from 0.6 to 1 and from 1
        // to 1.4.
        Animation.DOSequence(() =>
        {
            others[0].DOMoveLocalY(1).Time(0.4f).Ease(Linear);
            others[1].DOMoveLocalY(1).Time(0.4f).Ease(Linear).Wait(0.2f);
            others[2].DOMoveLocalY(1).Time(0.4f).Ease(Linear);
        });
        RunTo(0.8);
        Assert.Equal([1, 0.5f, 0], others.Select(other => MathF.Round(other.LocalPosition.Y, 3)));
        RunTo(1.2);
        Assert.Equal([1, 1, 0.5f], others.Select(other => MathF.Round(other.LocalPosition.Y, 3)));
    }

    [Fact]
    public void A_callback_that_fails_takes_nobody_along_and_is_not_called_again()
    {
        _object.DOMoveLocalY(1).Time(0.1f).FinishCallback(() =>
        {
            _ended.Add("broken");
            throw new InvalidOperationException("broken");
        });
        new SceneObject().DOMoveLocalY(1).Time(0.1f).FinishCallback(() => _ended.Add("sound"));
        RunTo(0.5);
        // The failing callback is listed once although updates go on until 0.5, and the other
        // animation still gets its own.
        Assert.Equal(["broken", "sound"], _ended);
        Assert.Contains("broken", Assert.Single(Errors));
    }

    [Fact]
    public void What_is_stopped_or_destroyed_ends_where_it_stands()
    {
        var child = new SceneObject("child", _object);
        var lost = new SceneObject("lost");
        child.DOMoveLocalY(1).Time(0.4f);
        lost.DOMoveLocalY(1).Time(0.4f).FinishCallback(() => _ended.Add("lost"));
        Move(1, 0.4f, "stopped");
        RunTo(0.2);
        Animation.StopAnimations(_object);
        lost.Destroy();
        RunTo(1);
        // Stopping the parent leaves the child's animation alone, so the child arrives at 1 while
        // the parent stays halfway. Neither stopping nor destroying calls back.
        Assert.Equal((0.5f, 1), (Y, child.LocalPosition.Y));
        Assert.Empty(_ended);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Several_parts_are_one_animation()
    {
        // X and Y are moved by one animation, so the callback comes once and not for each axis.
        _object.DOMoveLocalXY(new(4, 2)).Time(0.2f).Ease(Linear).FinishCallback(() => _ended.Add("both"));
        RunTo(0.1);
        Assert.Equal((2, 1), (MathF.Round(_object.LocalPosition.X, 3), Y));
        RunTo(0.5);
        Assert.Single(_ended);
    }

    [Fact]
    public void An_animation_tells_of_its_start_once_even_when_it_is_dropped_before()
    {
        _object.DOMoveLocalXY(new(4, 2)).Wait(0.2f).Info!.StartCallback = () => _ended.Add("start");
        RunTo(0.1);
        Assert.Empty(_ended);
        RunTo(1);
        Move(9, 1, "late").Wait(5).Info!.StartCallback = () => _ended.Add("late start");
        Move(0, 0.1f, "quick");
        RunTo(1.5);
        // "late" still waits when "quick" finishes and drops it. It then tells of its start before
        // its end, so whoever pairs the two callbacks isn't left with half.
        Assert.Equal(["start", "quick", "late start", "late"], _ended);
    }

    [Fact]
    public void A_default_handle_takes_every_setting_and_does_nothing()
    {
        // Each setting has to return a handle even without an animation behind it, so that a chain
        // needs no check.
        Assert.False(default(Animation.Instance).Time(1).Wait(1).Loop(Animation.LoopType.Restart, 2).Relative().Recycle().IsExists);
    }

    public override void Dispose()
    {
        Animation.StopAllAnimations();
        base.Dispose();
    }
}
