/*
 * Drives Input through a ScriptedInput and checks what holds in the frame after it. A call such as
 * Press, Touch or Wait moves on by a frame, so events like WentDown last until the next call while
 * IsHeld goes on.
 */
using System.Numerics;

namespace Tests;

public class InputTests
{
    /// <summary>
    /// Input is static, so keys and fingers of an earlier test have to be cleared.
    /// </summary>
    public InputTests() => Stage.Reset();

    [Fact]
    public void A_key_goes_down_once_is_held_and_goes_up_once()
    {
        var hand = new ScriptedInput();
        hand.Press(Key.Escape);
        Assert.True(Input.WentDown(Key.Escape) && Input.IsHeld(Key.Escape) && Input.AnyWentDown && Input.AnyHeld);

        hand.Wait();
        Assert.True(Input.IsHeld(Key.Escape) && !Input.WentDown(Key.Escape) && !Input.AnyWentDown);

        hand.Release(Key.Escape);
        Assert.True(Input.WentUp(Key.Escape) && !Input.AnyHeld);

        hand.Wait();
        Assert.False(Input.WentUp(Key.Escape));
    }

    [Fact]
    public void Fingers_come_move_and_leave()
    {
        var hand = new ScriptedInput();
        hand.Touch(0, new Vector2(10, 10));
        Assert.True(Input.PressWentDown);

        hand.Touch(1, new Vector2(50, 50));
        // Only the first finger counts as a press going down; one that joins it does not.
        Assert.False(Input.PressWentDown);
        Assert.Equal(2, Input.TouchCount);

        hand.Touch(1, new Vector2(55, 50));
        // The third value is the way since the last frame: 55 - 50 = 5.
        Assert.Equal(new Touch(1, new Vector2(55, 50), new Vector2(5, 0), TouchPhase.Held), Input.Touches[1]);

        hand.Lift(0);
        Assert.Equal(1, Input.TouchCount);
        // The lifted finger is still listed for this frame, behind the one that stays, though
        // TouchCount leaves it out. Code that runs through Touches by TouchCount will not see it
        // end.
        Assert.Equal(TouchPhase.Ended, Input.Touches[1].Phase);
        // The press goes up only with the last finger.
        Assert.False(Input.PressWentUp);

        hand.Lift(1);
        Assert.True(Input.PressWentUp);
        Assert.False(Input.AnyHeld);
    }

    [Fact]
    public void The_wheel_and_typed_text_belong_to_one_frame()
    {
        var hand = new ScriptedInput();
        hand.Scroll(-1);
        Assert.Equal(-1, Input.Wheel.Y);
        // Typing starts a new frame, so the turn of the wheel is gone by then.
        hand.Type("a");
        Assert.Equal("a", Input.Typed.ToString());
        Assert.Equal(0, Input.Wheel.Y);
        hand.Wait();
        Assert.Equal("", Input.Typed.ToString());
    }
}
