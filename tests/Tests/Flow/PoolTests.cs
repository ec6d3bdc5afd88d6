/*
 * Tests the pool that keeps used scene objects and hands them out again by template. Each test
 * takes instances with GetInstance, changes or nests them, returns them with RecycleInstance and
 * checks which object comes next and in what state. The one returned last is handed out first, and
 * the tests rely on that order to tell reuse from a new instance.
 */
using System.Numerics;

namespace Tests;

public class PoolTests : StageTest
{
    /// <summary>
    /// Counts its recycling calls, so a second return of the same object would show.
    /// </summary>
    sealed class Listener : Behaviour, IPoolRecycleHandler
    {
        public int Recycled { get; private set; }
        void IPoolRecycleHandler.OnPoolRecycled() => Recycled++;
    }

    readonly SceneObject _template = SceneObject.CreateTemplate("template");

    public PoolTests() => _template.LocalPosition = new Vector3(1, 2, 0);

    [Fact]
    public void What_comes_back_is_handed_out_again_as_the_template_stands()
    {
        SceneObject.CreateTemplate("inner", _template).Add<Listener>();
        var (first, second) = (Pool.GetInstance(_template, null), Pool.GetInstance(_template, null));
        Assert.NotSame(first, second);
        (second.LocalPosition, second.LocalScale, second.LocalAngle) = (default, new Vector3(3), 45);
        var listener = second.GetInChildren<Listener>()!;
        second.DOMoveLocalY(9);

        Pool.RecycleInstance(first);
        Pool.RecycleInstance(second);
        // Returned twice on purpose: the handler must run once, and the object must not be handed
        // out to two users.
        Pool.RecycleInstance(second);
        Assert.False(second.IsActive);
        Assert.Equal(1, listener.Recycled);
        // Frames pass before the object is handed out again, giving the tween started above time
        // to move it.
        Frames(30);
        Animation.Update();

        var parent = new SceneObject("parent") { LocalPosition = new Vector3(5, 0, 0) };
        Assert.Same(second, Pool.GetInstance(_template, parent));
        // The local values come from the template, not from the last use, and the parent at x 5
        // does not alter them.
        Assert.Equal((new Vector3(1, 2, 0), Vector3.One, 0), (second.LocalPosition, second.LocalScale, second.LocalAngle));
        Assert.Same(parent, second.Parent);
        Assert.Same(first, Pool.GetInstance(_template, null));
        // Both returned objects are in use again, so this has to be a new one.
        Assert.NotSame(second, Pool.GetInstance(_template, null));
    }

    [Fact]
    public void Rectangles_get_their_anchors_back()
    {
        _template.MakeGui().SizeDelta = new Vector2(40, 20);
        var canvas = new SceneObject("canvas");
        canvas.MakeGui();
        var item = Pool.GetInstance(_template, canvas);
        // Stretching changes the anchors as well as the size, so both must be restored on the next
        // use.
        item.Gui!.Stretch(1, 2, 3, 4);
        Pool.RecycleInstance(item);
        Assert.Same(item, Pool.GetInstance(_template, canvas));
        Assert.Equal((new Vector2(0.5f), new Vector2(40, 20)), (item.Gui.AnchorMin, item.Gui.SizeDelta));
    }

    [Fact]
    public void Pooled_things_leave_what_they_were_put_into()
    {
        var own = new SceneObject("not from the pool");
        var outer = Pool.GetInstance(SceneObject.CreateTemplate("outer"), own);
        var inner = Pool.GetInstance(_template, outer);
        // An object that does not come from a pool is destroyed, but the pooled ones below it are
        // saved first. Inner is also taken out of outer, so each can be handed out alone.
        Pool.RecycleInstance(own);
        Assert.True(own.IsDestroyed);
        Assert.Equal(0, outer.ChildCount);
        Assert.Same(inner, Pool.GetInstance(_template, null));
    }

    [Fact]
    public void What_was_destroyed_meanwhile_is_passed_over()
    {
        var items = new[] { Pool.GetInstance(_template, null), Pool.GetInstance(_template, null) };
        foreach (var item in items)
            Pool.RecycleInstance(item);
        // This one was returned last and would come first, so the pool has to skip it and go on to
        // the other.
        items[1].Destroy();
        Assert.Same(items[0], Pool.GetInstance(_template, null));

        Pool.Clear();
        // The object was in use during the clearing, and returning it afterwards still works.
        Pool.RecycleInstance(items[0]);
        Assert.Same(items[0], Pool.GetInstance(_template, null));
    }
}
