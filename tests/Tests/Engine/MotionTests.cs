/*
 * Checks what moves or is found on the stage over time: particles, animator states and colliders
 * under a point. Tests build scene objects, pass time with Frames, whose second argument is the
 * length of a frame, or with Advance on the animator alone, and then read the state. Animation
 * clips are given as content in JSON, and the animator finds them through the folder set as its
 * Controller.
 */
using System.Numerics;

namespace Tests;

public sealed class MotionTests : StageTest
{
    static readonly Sprite Dot = new() { Name = "dot", Texture = new Texture(8, 8), Uv = new Rect(0, 0, 1, 1), Size = new Vector2(8) };

    /// <summary>
    /// The burst of 3 is there as soon as Play returns. The counts fit frames of a sixtieth of a
    /// second: after half a second 10 × 0.5 = 5 more have come. At about one second sending is over
    /// but late particles still live, and by two seconds the last has used up its life of 1.
    /// </summary>
    [Fact]
    public void Particles_are_sent_live_their_time_and_are_gone()
    {
        var system = new SceneObject("dust").Add<ParticleSystem>();
        (system.Sprites, system.Rate, system.Burst, system.Loops, system.Duration, system.Life) = ([Dot], 10, 3, false, 0.5f, new Vector2(1));
        system.Play();
        Assert.Equal(3, system.Count);
        Frames(30);
        Assert.InRange(system.Count, 7, 8);
        Frames(32);
        Assert.False(system.IsEmitting);
        Assert.True(system.IsAlive());
        Frames(60);
        Assert.False(system.IsAlive());
    }

    [Fact]
    public void An_animator_plays_states_and_keeps_them_while_switched_off()
    {
        GiveContent(
            ("settings/Animations/Bell/ring.json", """{ "type": "AnimationClip", "length": 1, "loops": true, "tracks": [{ "path": "clapper", "value": "Angle", "times": [0, 1], "values": [0, 90], "ease": "Linear" }] }"""),
            ("settings/Animations/Bell/fall.json", """{ "type": "AnimationClip", "length": 0.5, "endCall": "Landed", "tracks": [{ "value": "Y", "times": [0, 0.5], "values": [0, -2], "ease": "Linear" }] }"""));
        var bell = new SceneObject("bell") { LocalPosition = new Vector3(0, 5, 0) };
        var clapper = new SceneObject("clapper", bell) { LocalAngle = 10 };
        var landing = bell.Add<Landing>();
        var animator = bell.Add<Animator>();
        animator.Controller = "Animations/Bell";

        // Six frames of 0.25 make 1.5 seconds, which the loop wraps to 0.5. The track's 45 is
        // added to the resting angle: 10 + 45 = 55.
        animator.Play("ring");
        Frames(6, 0.25);
        Assert.Equal(55, clapper.LocalAngle, 2);
        animator.Enabled = false;
        Frames(4, 0.25);
        animator.Play("ring");
        Assert.Equal(55, clapper.LocalAngle, 2);

        animator.Enabled = true;
        // Y ends at 5 - 2 = 3 because the clip does not loop, and its end call arrives once
        // although frames go on after 0.5 seconds. Rewind then restores the resting values of both
        // objects, including the one moved by the earlier state.
        animator.Trigger("fall");
        Frames(8, 0.1);
        Assert.Equal(3, bell.LocalPosition.Y, 3);
        Assert.True(animator.IsFinished);
        Assert.Equal(1, landing.Count);
        animator.Rewind();
        Assert.Equal(10, clapper.LocalAngle);
        Assert.Equal(5, bell.LocalPosition.Y);

        // A fade starts from the pose found, here 50. Halfway through, ring stands at 10 + 22.5 =
        // 32.5 and the two are averaged; at 0.5 seconds only ring counts.
        clapper.LocalAngle = 50;
        animator.CrossFade("ring", 0.5f);
        Assert.Equal(50, clapper.LocalAngle);
        animator.Advance(0.25f);
        Assert.Equal((50 + 32.5f) / 2, clapper.LocalAngle, 3);
        animator.Advance(0.25f);
        Assert.Equal(55, clapper.LocalAngle, 3);
    }

    sealed class Landing : Behaviour
    {
        public int Count;
        /// <summary>
        /// Called by its name from the clip's "endCall", so renaming it means changing the JSON
        /// too.
        /// </summary>
        void Landed() => Count++;
    }

    [Fact]
    public void A_point_finds_the_shape_that_is_drawn_in_front()
    {
        // The particle system is there only to give the collider a sorting layer and order.
        Collider Thing(string name, string layer, int order, Vector2 at)
        {
            var thing = new SceneObject(name) { LocalPosition = new Vector3(at, 0) };
            var renderer = thing.Add<ParticleSystem>();
            (renderer.SortingLayerId, renderer.Order) = (SortingLayer.ToId(layer), order);
            return thing.Add<BoxCollider>();
        }

        var behind = Thing("behind", "Buildings", 5, Vector2.Zero);
        var front = Thing("front", "Buildings", 9, new Vector2(0.4f, 0));
        var hidden = Thing("hidden", "Top", 0, Vector2.Zero);
        hidden.Object.Layer = ObjectLayer.IgnoreRaycast;
        // Having no renderer, this one loses to any drawn shape and is found only once the others
        // are out.
        var bare = new SceneObject("bare").Add<CircleCollider>();
        Frames(1);

        Assert.Same(front, Hits.Topmost(new Vector2(0.2f, 0)));
        Assert.Same(behind, Hits.Topmost(new Vector2(-0.2f, 0)));
        front.Enabled = false;
        Assert.Same(behind, Hits.Topmost(new Vector2(0.2f, 0)));
        behind.Object.Active = false;
        Assert.Same(bare, Hits.Topmost(new Vector2(0.2f, 0)));
        Assert.Null(Hits.Topmost(new Vector2(3, 0)));

        // Points are x and y in turn. Turned by 90 degrees, the corners are (0, 10), (0, 12) and
        // (-2, 10). The second probe lies inside their bounding box but beyond the slanted side,
        // so the real outline is tested.
        var triangle = new SceneObject("triangle") { LocalAngle = 90 }.Add<PolygonCollider>();
        triangle.Points = [10, 0, 12, 0, 10, 2];
        Assert.Same(triangle, Hits.Topmost(new Vector2(-0.5f, 10.5f)));
        Assert.Null(Hits.Topmost(new Vector2(-1.8f, 11.8f)));
    }
}
