/*
 * Scrolls a list that keeps rows only for the items near its view and checks which rows exist,
 * where they stand and what that costs. The constructor builds a view 290 high with a content
 * object inside; each test sets its options with Fill, calls Init with items and a row template,
 * then moves Offset or the hand and lets frames run. Rows reads the result from the scene, sorted
 * by position. Options such as itemsInGroup and startFromEnd are set before Init.
 */
using System.Numerics;

namespace Tests;

public class OptimizedScrollTests : GuiTest
{
    readonly OptimizedScroll _list;
    readonly SceneObject _content;

    class Row : Behaviour, IGuiBehaviour, IOptimizedScrollItem<object?, int>
    {
        public int Item { get; private set; }

        public void Init(object? parent, int item, int index) => Item = item;
    }

    /// <summary>Odd items are twice as high as even ones.</summary>
    sealed class MeasuredRow : Row, IOptimizedScrollItemDynamicSize<int>
    {
        /// <summary>
        /// Counts on the row that is asked; the chat test reads it from the template, which does
        /// the measuring for the list.
        /// </summary>
        public int Measured { get; private set; }

        public Vector2 GetSize(int item, Vector2 parentSize)
        {
            Measured++;
            return parentSize with { Y = 50 + item % 2 * 50 };
        }
    }

    /// <summary>A window of 400 x 290 in the middle of the screen.</summary>
    public OptimizedScrollTests()
    {
        var box = Box("list", 960, 540, 400, 290);
        box.Add<RectMask>();
        _content = new SceneObject("content", box);
        var gui = _content.MakeGui();
        (gui.AnchorMin, gui.AnchorMax, gui.Pivot, gui.SizeDelta) = (Vector2.UnitY, Vector2.One, Vector2.UnitY, Vector2.Zero);
        box.Add<ScrollView>().Content = _content;
        _list = box.Add<OptimizedScroll>();
        Fill(_list, "padding", new Vector4(0, 5, 0, 5));
        Fill(_list, "spacing", new Vector2(10));
    }

    static T Template<T>() where T : Row, new() => new SceneObject("row") { Active = false }.Add<T>();

    /// <summary>
    /// Sorted from top to bottom and then left to right, because reused rows need not be children
    /// in the order of their items.
    /// </summary>
    IEnumerable<Row> Rows => _content.GetAllInChildren<Row>().OrderBy(row => -row.Object.Position.Y).ThenBy(row => row.Object.Position.X);

    float Offset
    {
        get => _content.Gui!.AnchoredPosition.Y;
        set => _content.Gui!.AnchoredPosition = new Vector2(0, value);
    }

    /// <summary>
    /// The end is reached when the content's height less the view's 290 equals the offset.
    /// </summary>
    bool IsAtEnd => Math.Abs(_content.Gui!.Size.Y - 290 - Offset) < 0.5f;

    void Run(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            Hand.Wait();
            Animation.Update();
        }
    }

    /// <summary>
    /// Rows are 100 high and 110 apart, so ten lines and 5 of padding at each end make 1110. At
    /// offset 0 the fourth line starts at 335, below the view, yet its first item already has a
    /// row. 820 is the very end, 1110 - 290.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 9)]
    [InlineData(50, 0, 11)] // the fourth line has just come into view
    [InlineData(120, 3, 12)]
    [InlineData(820, 21, 29)]
    public void OnlyTheLinesInViewHaveRows(float offset, int first, int last)
    {
        Fill(_list, "itemsInGroup", 3);
        _list.Init(null, [.. Enumerable.Range(0, 30)], Template<Row>());
        Offset = offset;
        Run(1);
        Assert.Equal(1110, _content.Gui!.Size.Y);
        Assert.Equal(Enumerable.Range(first, last - first + 1), Rows.Select(row => row.Item));
        Assert.Equal(new Vector2(160, -55 - first / 3 * 110), Rows.ElementAt(1).Object.Gui!.AnchoredPosition);
    }

    [Fact]
    public void AThousandRowsScrollWithoutAllocating()
    {
        _list.Init(null, [.. Enumerable.Range(0, 1000)], Template<Row>());
        // A first stretch lets the pool of rows fill up, so that the second one can run on reused
        // rows alone.
        Scroll(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        // 1100 steps of 77 reach 84700, well short of the 110000 that the rows take, so rows keep
        // changing throughout.
        Scroll(1000);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Scroll(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                Offset += 77;
                Stage.Step(1 / 60.0);
            }
        }
    }

    /// <summary>
    /// Removing 2 and adding 4 changes nothing that passes the odd filter, so there is no update.
    /// Turning 1 into 8 takes an item away and adding 7 brings one in, which makes two.
    /// </summary>
    [Fact]
    public void FilterAndOrderFollowTheItems()
    {
        var items = new BindingList<int> { 1, 2, 3, 5 };
        var updates = 0;
        _list.Init(null, items, Template<Row>(), () => updates++, item => item % 2 == 1);
        items.Remove(2);
        items.Add(4);
        Assert.Equal(0, updates);
        items[0] = 8;
        items.Add(7);
        _list.Sort<int>(0, (a, b) => a - b);
        Run(1);
        Assert.Equal([7, 5, 3], Rows.Select(row => row.Item));
        Assert.Equal(2, updates);
    }

    [Fact]
    public void AChatOpensAtItsEndAndStaysThereUnlessThePlayerHasScrolledUp()
    {
        Fill(_list, "startFromEnd", true);
        var items = new BindingList<int>();
        for (var i = 0; i < 100; i++)
            items.Add(i);
        var template = Template<MeasuredRow>();
        _list.Init(null, items, template);
        Assert.Equal(99, Rows.Last().Item);
        // Only the last few of the 100 items may be measured; measuring them all would make a long
        // chat slow to open.
        Assert.InRange(template.Measured, 4, 6);

        items.RemoveAt(0);
        items.Add(100);
        Run(40);
        Assert.True(IsAtEnd);
        Assert.Equal(100, Rows.Last().Item);

        // Pulling the content down shows earlier items, and the frames after each drag let its
        // momentum run out.
        for (var i = 0; i < 4; i++)
        {
            Hand.Drag(new Vector2(960, 650), new Vector2(960, 450));
            Run(120);
        }
        var seen = Rows.Select(row => (row.Item, row.Object.Position)).ToList();
        Assert.DoesNotContain(seen, row => row.Item == 100);
        // Any leftover motion would shift the rows and spoil the exact comparison below.
        _list.ScrollRect.StopMotion();
        items.Add(101);
        Run(40);
        Assert.Equal(seen, Rows.Select(row => (row.Item, row.Object.Position)));

        // Refilling from empty forgets that the player had scrolled up, so the list is at its end
        // again.
        items.Clear();
        for (var i = 0; i < 20; i++)
            items.Add(i);
        Run(2);
        Assert.True(IsAtEnd);
        Assert.Equal(19, Rows.Last().Item);
    }
}
