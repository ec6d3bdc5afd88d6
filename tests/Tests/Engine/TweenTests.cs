/*
 * Checks tweens, sequences and eases by running frames of a chosen length and reading the value
 * they leave behind. A tween started here hands its callback the progress from 0 to 1, and its
 * settings are chained before the first frame runs. Steps of an eighth or a quarter of a second
 * add up exactly in binary, so those tests compare exact values. With steps of a tenth, a value
 * read on the way is rounded or given a tolerance.
 */
using System.Numerics;

namespace Tests;

using Ease = Engine.Ease;

public sealed class TweenTests : StageTest
{
    [Fact]
    public void A_tween_starts_from_where_things_stand_when_its_turn_comes()
    {
        var thing = new SceneObject("thing");
        var done = 0;
        thing.MoveLocalTo(new Vector3(10, 0, 0), 1).Ease(EaseKind.Linear).Delay(1).WhenDone(() => done++);
        Frames(5, 0.1);
        thing.LocalPosition = new Vector3(2, 0, 0);
        Frames(10, 0.1);
        // After 1.5 seconds the tween is half through, as the first second was delay. It starts
        // from the 2 set meanwhile: 2 + (10 - 2) / 2 = 6. A start taken at creation would give 5.
        Assert.Equal(6, thing.LocalPosition.X, 3);
        Frames(6, 0.1);
        Assert.Equal(10, thing.LocalPosition.X);
        Assert.Equal(1, done);
    }

    [Fact]
    public void Loops_restart_turn_back_or_add_up()
    {
        // Gives the value after a time of endless loops, which end only with Stop. At 1.25 seconds
        // the second loop is a quarter through: 0.25 when it restarts, 1 - 0.25 when it turns
        // back, 1 + 0.25 when it adds up.
        float Run(LoopMode mode, double seconds)
        {
            var value = 0f;
            var tween = Tween.Start(null, 1, t => value = t).Ease(EaseKind.Linear).Loops(-1, mode);
            Frames((int)Math.Round(seconds * 8), 1 / 8.0);
            tween.Stop();
            return value;
        }

        Assert.Equal(0.25f, Run(LoopMode.Restart, 1.25));
        Assert.Equal(0.75f, Run(LoopMode.BackAndForth, 1.25));
        Assert.Equal(1.25f, Run(LoopMode.AddUp, 1.25));
    }

    [Fact]
    public void Moves_by_a_way_run_on_top_of_each_other()
    {
        var thing = new SceneObject("thing");
        // Both moves act on the same position at once, so neither may write an absolute value over
        // the other's share.
        thing.MoveBy(new Vector3(1, 0, 0), 0.5f);
        thing.MoveBy(new Vector3(0, 2, 0), 1);
        Frames(12, 0.1);
        Assert.True(Vector3.Distance(new Vector3(1, 2, 0), thing.LocalPosition) < 1e-4f);
    }

    [Fact]
    public void A_sequence_runs_its_parts_in_order_and_again()
    {
        var told = new List<string>();
        var value = 0f;
        var thing = new SceneObject("thing");
        // One round takes 0.5 + 0.25 + 0.25 = 1 second. The checks come at 0.625, in the pause, at
        // 1.125, in the second round, and at 2.125, after the end. The callbacks of the parts run
        // in each round, that of the sequence only once.
        TweenSequence.Start(thing)
            .Append(Tween.Start(thing, 0.5f, t => value = t).WhenDone(() => told.Add("up")))
            .Pause(0.25f)
            .Call(() => told.Add("call"))
            .Append(Tween.Start(thing, 0.25f, t => value = 1 - t).WhenDone(() => told.Add("down")))
            .Loops(2)
            .WhenDone(() => told.Add("end"));

        Frames(5, 1 / 8.0);
        Assert.Equal(["up"], told);
        Assert.Equal(1, value);
        Frames(4, 1 / 8.0);
        Assert.Equal(["up", "call", "down"], told);
        Frames(8, 1 / 8.0);
        Assert.Equal(["up", "call", "down", "up", "call", "down", "end"], told);
        Assert.Equal(0, value);
    }

    [Fact]
    public void A_sequence_goes_back_and_forth_for_ever()
    {
        var value = 0f;
        var thing = new SceneObject("thing");
        TweenSequence.Start(thing).Append(Tween.Start(thing, 1, t => value = t).Ease(EaseKind.Linear)).Loops(-1, LoopMode.BackAndForth);
        var seen = new List<float>();
        for (var i = 0; i < 12; i++)
        {
            Frames(1, 0.25);
            seen.Add(value);
        }
        // The way back takes as long as the way there, so a full cycle is 2 seconds or eight of
        // these steps.
        Assert.Equal([0.25f, 0.5f, 0.75f, 1, 0.75f, 0.5f, 0.25f, 0, 0.25f, 0.5f, 0.75f, 1], seen);
    }

    [Fact]
    public void A_tween_ends_quietly_with_its_owner_and_jumps_to_its_end_when_told()
    {
        var thing = new SceneObject("thing");
        var calls = 0;
        thing.ScaleTo(5, 1).WhenDone(() => calls++);
        Assert.True(Tween.IsPlaying(thing));
        // Jumps to the end value at once, without a frame, and leaves the callback out, so calls
        // is still 0 at the end.
        Tween.CompleteAll(thing, withCallbacks: false);
        Assert.Equal(5, thing.LocalScale.X);

        thing.ScaleTo(1, 1).WhenDone(() => calls++);
        // The owner goes while its tween is running. The frames after that must neither call back
        // nor report an error.
        thing.Destroy();
        Frames(100);
        Assert.Equal(0, calls);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Every_ease_begins_at_the_start_and_ends_at_the_end()
    {
        foreach (var kind in Enum.GetValues<EaseKind>())
        {
            var ease = new Ease(kind);
            Assert.True(MathF.Abs(ease.Evaluate(0, 0.5f)) < 2e-3f, $"{kind} starts at {ease.Evaluate(0, 0.5f)}");
            Assert.True(MathF.Abs(ease.Evaluate(1, 0.5f) - 1) < 2e-3f, $"{kind} ends at {ease.Evaluate(1, 0.5f)}");
            // A curve may overshoot or bounce, but within a hundredth of its way it may not move
            // by a quarter or more.
            for (var step = 0; step < 100; step++)
                Assert.True(MathF.Abs(ease.Evaluate((step + 1) / 100f, 0.5f) - ease.Evaluate(step / 100f, 0.5f)) < 0.25f, $"{kind} leaps at {step}");
        }
        Assert.True(Ease.Elastic(2.5f, 1.5f).Evaluate(0.2f, 1) > 1.2f);
        // The curve dips below zero at first. With 1 it dips less than with the default, so its
        // value is greater there.
        Assert.True(new Ease(EaseKind.BackInOut, 1).Evaluate(0.2f, 1) > new Ease(EaseKind.BackInOut).Evaluate(0.2f, 1));
    }
}
