/*
 * Drags one dish between two drop zones with a simulated hand and checks where it ends up. The
 * constructor lays out the zones and the dish afresh for each case; the tests then steer Hand and
 * read the zones' drop counts and the dish's parent and place. A dish that is not taken must
 * return to its old parent, child index and position.
 */
using System.Numerics;

namespace Tests;

public class DragTests : GuiTest
{
    readonly Zone _home;
    readonly Zone _pot;
    readonly DragGUI _dish;

    sealed class Zone : DropBehaviour
    {
        public bool Takes { get; set; } = true;
        public int Drops { get; private set; }

        public override bool OnDrop(DragGUI droppedObject, DropBehaviour? oldDropZone)
        {
            Drops++;
            return Takes;
        }
    }

    public DragTests()
    {
        _home = Box("home", 400, 300, 300, 300).Add<Zone>();
        _pot = Box("pot", 1200, 700, 300, 300).Add<Zone>();
        _dish = Box("dish", 420, 300, 100, 100, _home.Object).Add<DragGUI>();
        // A sibling after the dish, so that finding the dish at GetChild(0) proves its old index
        // was restored, not just its parent.
        Box("later", 300, 200, 10, 10, _home.Object);
        Hand.Wait();
    }

    /// <summary>
    /// The last case lets go at (480, 380), still inside home, yet home must count no drop and the
    /// dish goes back.
    /// </summary>
    [Theory]
    [InlineData(1200, 700, true, 1, false)]
    [InlineData(1200, 700, false, 1, true)]
    [InlineData(800, 800, true, 0, true)]
    [InlineData(480, 380, true, 0, true)] // where it came from
    public void WhatNoZoneTakesGoesBack(float x, float y, bool potTakes, int drops, bool isBack)
    {
        _pot.Takes = potTakes;
        Hand.Drag(new Vector2(420, 300), new Vector2(x, y));
        Hand.Wait(3);
        Assert.Equal((drops, 0), (_pot.Drops, _home.Drops));
        Assert.Equal(isBack, _home.Object.GetChild(0) == _dish.Object);
        Assert.InRange(Vector2.Distance(isBack ? new Vector2(420, 300) : new Vector2(x, y), EventSystem.PlaceOf(_dish.Object)), 0, 0.1f);
        Assert.True(_dish.IsDragable && !_pot.IsActive);
    }

    [Fact]
    public void ASlotThatIsRecycledDuringTheDragGetsItsElementBack()
    {
        Hand.MoveTo(new Vector2(420, 300));
        Hand.Press();
        Hand.MoveTo(new Vector2(1200, 700), 5);
        Assert.True(_dish.IsDragging && _pot.IsActive);
        // Recycling in mid-drag has to end the drag by itself, so the release that follows offers
        // nothing to the pot.
        _dish.OnPoolRecycled();
        Hand.Release();
        Assert.Equal((_home.Object, 0, false), (_dish.Object.Parent, _pot.Drops, _pot.IsActive));
    }
}
