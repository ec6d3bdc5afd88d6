/*
 * Pins down how scene objects and their behaviours live, are copied, placed and destroyed, along
 * with delayed calls and singletons. Diary behaviours write their callbacks into one shared list;
 * a test moves time on with Frames and compares the whole text from Told, so a missing, extra or
 * misplaced callback fails it. Told also empties the list, which makes the order of its calls part
 * of a test. Placement tests compare points through Near instead.
 */
using System.Numerics;

namespace Tests;

public sealed class SceneTests : StageTest
{
    sealed class Diary : Behaviour
    {
        /// <summary>
        /// Static, so that the diaries of different objects write into one list and their order
        /// among each other shows.
        /// </summary>
        public static readonly List<string> Lines = [];

        [Field] public SceneObject? Friend;
        [Field] public Diary[] Others = [];

        public Action? InFrame;

        void Write(string what) => Lines.Add($"{Object.Name} {what}");

        protected override void OnCreated() => Write("created");
        protected override void OnEnabled() => Write("enabled");
        protected override void OnDisabled() => Write("disabled");
        protected override void OnStarted() => Write("started");
        protected override void OnDestroyed() => Write("destroyed");

        protected override void OnFrame()
        {
            // Written before the action runs, so whatever the action causes stands after this line
            // in the diary.
            Write("frame");
            InFrame?.Invoke();
        }

        protected override void OnFrameEnd() => Write("end");
    }

    /// <summary>
    /// The list outlives a test while xunit builds a new instance for each one; without this, lines
    /// left by one test would show up in the next.
    /// </summary>
    public SceneTests() => Diary.Lines.Clear();

    static string Told()
    {
        var told = string.Join(", ", Diary.Lines);
        Diary.Lines.Clear();
        return told;
    }

    [Fact]
    public void A_behaviour_lives_through_its_callbacks_in_order()
    {
        // The parent is inactive before the child exists, so adding the diary creates it without
        // enabling it.
        var parent = new SceneObject("parent") { Active = false };
        var child = new SceneObject("a", parent);
        child.Add<Diary>();
        Assert.Equal("a created", Told());

        parent.Active = true;
        Assert.Equal("a enabled", Told());

        Frames(2);
        // The start is put off to the first frame, comes right before that frame's callback and is
        // not repeated in the second.
        Assert.Equal("a started, a frame, a end, a frame, a end", Told());

        child.Get<Diary>()!.Enabled = false;
        Frames(1);
        Assert.Equal("a disabled", Told());

        child.Get<Diary>()!.Enabled = true;
        parent.Destroy();
        // Destroying twice must tell nothing more: the child goes down once with its parent,
        // disabled first and then destroyed.
        parent.Destroy();
        Assert.Equal("a enabled, a disabled, a destroyed", Told());
        Assert.False(child.Exists());
    }

    [Fact]
    public void What_is_enabled_in_a_frame_gets_its_first_callback_in_the_next()
    {
        var first = new SceneObject("a").Add<Diary>();
        Frames(1);
        Told();

        first.InFrame = () =>
        {
            // Takes itself out first, or another b would be made in the following frame too.
            first.InFrame = null;
            new SceneObject("b").Add<Diary>();
        };
        Frames(1);
        // Creation and enabling happen at once inside a's callback, but b gets neither a start nor
        // a frame nor an end until the next frame, even though a's end still follows.
        Assert.Equal("a frame, b created, b enabled, a end", Told());
        Frames(1);
        Assert.Equal("a frame, b started, b frame, a end, b end", Told());
    }

    [Fact]
    public void A_behaviour_may_end_itself_and_others_or_throw_in_the_middle_of_a_frame()
    {
        var a = new SceneObject("a").Add<Diary>();
        var b = new SceneObject("b").Add<Diary>();
        var c = new SceneObject("c").Add<Diary>();
        Frames(1);
        Told();

        // Both objects end while the frame is under way: b has not had its turn and must get no
        // frame, a must get no end. The exception comes last and may not keep c from its turn; it
        // lands in Errors instead.
        a.InFrame = () =>
        {
            b.Object.Destroy();
            a.Object.Destroy();
            throw new InvalidOperationException("on purpose");
        };
        Frames(1);
        Assert.Equal("a frame, b disabled, b destroyed, a disabled, a destroyed, c frame, c end", Told());
        Assert.Contains("on purpose", Assert.Single(Errors));
        Assert.True(c.Exists());
    }

    sealed class Vanishing : Behaviour
    {
        [Field] public bool InCreated;
        [Field] public bool TakesObject;

        protected override void OnCreated()
        {
            if (InCreated)
                Vanish();
        }

        /// <summary>
        /// Vanishes whatever InCreated says; with InCreated false this is the first place where it
        /// happens.
        /// </summary>
        protected override void OnEnabled() => Vanish();

        void Vanish()
        {
            if (TakesObject)
                Object.Destroy();
            else
                Destroy();
        }
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void Who_ends_itself_at_once_takes_nothing_from_its_neighbours(bool inCreated, bool takesObject)
    {
        // This relies on templates not running callbacks: Vanishing would otherwise end itself as
        // soon as it is added, before its two fields are set.
        var template = SceneObject.CreateTemplate("root");
        foreach (var name in (string[])["a", "b", "c"])
        {
            var child = SceneObject.CreateTemplate(name, template);
            if (name != "c")
            {
                // Added before the diary, so it ends while its neighbour on the same object is
                // still waiting for its own callbacks.
                var vanishing = child.Add<Vanishing>();
                (vanishing.InCreated, vanishing.TakesObject) = (inCreated, takesObject);
            }
            child.Add<Diary>();
        }
        var copy = SceneObject.Copy(template);

        // If whole objects go, a and b are gone and c remains; otherwise the three children stay
        // without their Vanishing. Removing things during the walk must not make it skip a later
        // diary.
        Assert.Equal(takesObject ? 1 : 3, copy.ChildCount);
        foreach (var child in copy.Children)
            Assert.True(child.Get<Diary>()!.IsRunning, child.Name);
    }

    [Fact]
    public void Who_awaits_something_goes_on_in_a_frame_and_fails_in_the_log()
    {
        var work = new TaskCompletionSource();
        var thread = 0;
        // The variable thread tells how far the action got: 0 before it began, -1 while it waits,
        // then the id of the thread it went on with. The check at its start matters because
        // InFrame runs again in the second frame and would otherwise wait and fail twice.
        new SceneObject("a").Add<Diary>().InFrame = async () =>
        {
            if (thread != 0)
                return;
            thread = -1;
            await work.Task;
            thread = Environment.CurrentManagedThreadId;
            throw new InvalidOperationException("on purpose");
        };
        Frames(2);
        var other = new Thread(work.SetResult);
        other.Start();
        other.Join();
        // The work was finished on the other thread, yet the rest of the action must not have run
        // there; it waits for the next frame on the test's thread.
        Assert.Equal(-1, thread);
        Frames(1);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
        // An async lambda used as an Action is async void, so its exception does not reach the
        // caller but is posted back; another frame lets it arrive in the log.
        Frames(1);
        Assert.Contains("on purpose", Assert.Single(Errors));
    }

    [Fact]
    public void A_copy_keeps_its_references_inside_itself()
    {
        var outside = new SceneObject("outside");
        var original = new SceneObject("root");
        var child = new SceneObject("child", original) { LocalPosition = new Vector3(3, 4, 0) };
        var diary = original.Add<Diary>();
        diary.Others = [child.Add<Diary>(), diary];
        diary.Friend = outside;
        child.Get<Diary>()!.Friend = original;
        original.Active = false;
        // Throws away what the originals told, so the next text holds the copy's callbacks alone.
        Told();

        var copy = SceneObject.Copy(diary);
        // The whole tree is created before any of it is enabled, and the copy runs although the
        // original was switched off.
        Assert.Equal("root created, child created, root enabled, child enabled", Told());
        // A reference to something outside the copied tree stays as it is, while those into the
        // tree must lead to the matching parts of the copy.
        Assert.Same(outside, copy.Friend);
        Assert.Same(copy.Object.GetChild(0).Get<Diary>(), copy.Others[0]);
        Assert.Same(copy, copy.Others[1]);
        Assert.Same(copy.Object, copy.Others[0].Friend);
        Assert.Equal(new Vector3(3, 4, 0), copy.Others[0].Object.LocalPosition);
    }

    [Fact]
    public void Placement_follows_the_parents_and_can_be_kept_when_they_change()
    {
        var parent = new SceneObject("parent") { LocalPosition = new Vector3(10, 0, 0), LocalAngle = 90, LocalScale = new Vector3(2, 2, 1) };
        var child = new SceneObject("child", parent) { LocalPosition = new Vector3(1, 0, 0) };
        // The child's (1, 0) is scaled to (2, 0), turned by 90 degrees to (0, 2) and moved by the
        // parent to (10, 2).
        Near(new Vector2(10, 2), child.Position.XY());

        child.SetParent(null, keepWorldPlacement: true);
        Near(new Vector2(10, 2), child.Position.XY());
        Assert.Equal(90, child.LocalAngle, 3);
        Assert.Equal(2, child.LocalScale.X, 3);

        // Without keeping the placement, the local values from before, position (10, 2) included,
        // now count from the parent.
        child.SetParent(parent, keepWorldPlacement: false);
        parent.LocalPosition = Vector3.Zero;
        Near(parent.LocalToWorldPoint(new Vector2(10, 2)), child.Position.XY());

        // A scale of 0 in z leaves the full matrix without an inverse, but points in the plane
        // must still find their way back.
        parent.LocalScale = new Vector3(2, 2, 0);
        Near(new Vector2(1, 1), parent.WorldToLocal(parent.LocalToWorldPoint(new Vector2(1, 1))));
    }

    [Theory]
    [InlineData(1, 1, 1, 200)]
    [InlineData(-1, 1, 1, 0)]
    [InlineData(-2, 3, 1, 30)]
    [InlineData(1, -1, 1, 120)]
    [InlineData(2, 2, 0, 45)]
    [InlineData(0, 0, 1, 45)]
    public void Whoever_keeps_its_place_in_the_world_looks_the_same_below_another_parent(float x, float y, float z, float angle)
    {
        var child = new SceneObject("child") { LocalPosition = new Vector3(1, 2, 0), LocalAngle = angle, LocalScale = new Vector3(x, y, z) };
        // The parent is mirrored and turned as well, so the child's scale and angle have to be
        // worked out anew in both directions.
        var parent = new SceneObject("parent") { LocalPosition = new Vector3(5, 0, 0), LocalAngle = 70, LocalScale = new Vector3(-2, 2, z) };
        var before = child.LocalToWorld;
        child.SetParent(parent, keepWorldPlacement: true);
        Same();
        child.SetParent(null, keepWorldPlacement: true);
        Same();
        // A mirror in x equals a mirror in y plus half a turn, so the look alone does not settle
        // the scale. Those mirrored in x must get their x scale back with its sign.
        if (x < 0 && y > 0)
            Assert.Equal(x, child.LocalScale.X, 3);

        void Same()
        {
            // Three corners that are not on one line settle where the whole plane goes, turning,
            // mirroring and scaling included.
            foreach (var corner in (Vector2[])[new(0, 0), new(1, 0), new(0, 1)])
                Near(Vector3.Transform(new Vector3(corner, 0), before).XY(), child.LocalToWorldPoint(corner));
        }
    }

    [Fact]
    public void A_rectangle_follows_its_anchors()
    {
        var panel = new SceneObject("panel").MakeGui();
        panel.SizeDelta = new Vector2(800, 600);
        var root = Stage.FindRoot("panel")!;

        var corner = new SceneObject("corner", root).Gui!;
        corner.AnchorMin = corner.AnchorMax = corner.Pivot = Vector2.One;
        corner.SizeDelta = new Vector2(100, 50);
        // The panel reaches from (-400, -300) to (400, 300). The corner's pivot sits at its top
        // right, so its lower left is (400 - 100, 300 - 50).
        Near(new Vector2(300, 250), corner.WorldRect.Min);

        var filled = new SceneObject("filled", root).Gui!;
        filled.Stretch(left: 10, bottom: 20, right: 30, top: 40);
        // The margins are taken off the parent: 800 - 10 - 30 = 760 and 600 - 20 - 40 = 540. They
        // stay when the panel shrinks below.
        Assert.Equal(new Vector2(760, 540), filled.Size);
        panel.SizeDelta = new Vector2(400, 300);
        Assert.Equal(new Vector2(360, 240), filled.Size);
        Near(new Vector2(100, 100), corner.WorldRect.Min);

        // Moves the left edge from 10 to 50 and must leave the right and top edges alone, so the
        // width falls from 360 to 320.
        filled.OffsetMin = new Vector2(50, 20);
        Assert.Equal(new Vector2(320, 240), filled.Size);
        Assert.Equal(new Vector2(-30, -40), filled.OffsetMax);
    }

    static void Near(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 1e-3f, $"expected {expected}, got {actual}");

    [Fact]
    public void Delayed_calls_come_in_later_frames_and_can_be_taken_back()
    {
        var told = new List<string>();
        // The inner call is made while delayed calls are running and must wait for the following
        // frame instead of joining this one.
        Delay.NextFrame(() => { told.Add("next"); Delay.NextFrame(() => told.Add("after")); });
        // Due at the same moment as the call after it, which has to come despite this exception.
        Delay.After(1, () => throw new InvalidOperationException("swallowed"));
        Delay.After(1, () => told.Add("second"));
        Delay.After(0.5, () => told.Add("never")).Dispose();
        var owner = new SceneObject("owner");
        Delay.After(0.5, () => told.Add("nor this"), owner);
        owner.Destroy();
        var ticks = Delay.Every(0.25, () => told.Add("tick"));

        Frames(1);
        Assert.Equal(["next"], told);
        Frames(1);
        Assert.Equal(["next", "after"], told);
        // Six frames of 0.1 pass the ticks at 0.25 and 0.5 but not the one at 0.75. The six after
        // that pass 1 second with the ticks already taken back.
        Frames(6, 0.1);
        ticks.Dispose();
        Frames(6, 0.1);
        Assert.Equal(["next", "after", "tick", "tick", "second"], told);
    }

    sealed class Lamp : SingletonBehaviour<Lamp>;

    [Fact]
    public void Of_a_singleton_the_first_stays_and_its_end_makes_room()
    {
        var first = new SceneObject("first").Add<Lamp>();
        var second = new SceneObject("second").Add<Lamp>();
        Assert.True(second.IsDestroyed);
        Assert.Same(first, Lamp.Instance);

        first.Object.Destroy();
        Assert.Null(Lamp.Instance);
        // Arguments are evaluated from left to right, so the third lamp is added before Instance
        // is read.
        Assert.Same(new SceneObject("third").Add<Lamp>(), Lamp.Instance);
    }
}
