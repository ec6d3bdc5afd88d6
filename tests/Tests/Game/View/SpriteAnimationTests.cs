/*
 * Checks how a clip, written as sprite names followed by a rate, runs on a SpriteAnimator. The
 * constructor opens the assets and makes the animator; Play starts a clip on it and counts the
 * calls of its end callback in `_ended`, while Frame tells which sprite is shown as the tests step
 * the time.
 */
namespace Tests;

public class SpriteAnimationTests : StageTest
{
    readonly SpriteAnimator _animator;
    int _ended;

    public SpriteAnimationTests()
    {
        Assets.Open();
        _animator = new SceneObject("animated").Add<SpriteAnimator>();
    }

    /// <summary>
    /// Cuts off the folder, so "units/jack_walk_1" reads as "jack_walk_1". It needs a sprite on the
    /// renderer, so a clip must have been played.
    /// </summary>
    string Frame => _animator.Renderer.Sprite!.Name["units/".Length..];

    void Play(string clip, int loops) =>
        _animator.PlayAnimation(SpriteAnimation.Parse(clip), flipX: true, flipY: false, loops, () => _ended++, resetOffset: true);

    [Fact]
    public void A_clip_shows_its_frames_in_turn_and_ends_once()
    {
        Frames(100);
        Play("units/jack_walk 8", 1);
        var shown = new List<string> { Frame };
        for (var i = 0; i < 60; i++)
        {
            Frames(1);
            if (shown[^1] != Frame)
                shown.Add(Frame);
        }
        Assert.Equal(["jack_walk_1", "jack_walk_2", "jack_walk_3", "jack_walk_4"], shown);
        Assert.Equal(1, _ended);
        Assert.True(_animator.Renderer.FlipX);
    }

    [Theory]
    [InlineData("units/hen_idle 2", 1, 0.5)] // a single frame
    [InlineData("units/hen_idle units/hen_peck 4", 3, 1.5)]
    [InlineData("units/hen_walk 100", 1, 0.02)] // shorter than a frame of the game
    public void Loops_are_counted_by_the_clock(string clip, int loops, double seconds)
    {
        Play(clip, loops);
        // For 0.5 s, five frames of 0.0999 s make 0.4995 s, just short of the end, and one more
        // passes it. For 0.02 s there are none, and the first frame ends the clip.
        var frames = (int)(seconds * 10);
        Frames(frames, 0.0999);
        Assert.Equal(0, _ended);
        Frames(1, 0.1);
        Assert.Equal(1, _ended);
    }

    [Fact]
    public void An_endless_clip_goes_on_until_it_is_stopped()
    {
        Play("units/hen_walk 8", -1);
        Frames(600);
        _animator.StopAnimation();
        var last = Frame;
        Frames(15);
        // Stopping keeps the last sprite and doesn't count as an end, so the callback isn't
        // called.
        Assert.Equal((0, last), (_ended, Frame));
    }

    [Fact]
    public void Who_follows_another_shows_the_same_frame()
    {
        var pair = SceneObject.Copy(TemplateReader.Parse("""
            <SpriteAnimator spriteAnimation="units/sophie_walk 8" playOnAwake="true">
              <SpriteAnimator name="_syncWith" spriteAnimation="units/jack_walk 8" playOnAwake="true" />
            </SpriteAnimator>
            """, "test")).GetAllInChildren<SpriteAnimator>();
        for (var i = 0; i < 20; i++)
        {
            Frames(3);
            // The two show different people, so just the last character, the number of the frame,
            // can be compared.
            Assert.Equal(pair[0].Renderer.Sprite!.Name[^1], pair[1].Renderer.Sprite!.Name[^1]);
        }
    }

    [Theory]
    [InlineData("units/nobody 8")]
    [InlineData("units/hen_idle")]
    [InlineData("units/hen_idle 0")]
    public void What_can_not_be_a_clip_is_none(string text) => Assert.Null(SpriteAnimation.Parse(text));
}
