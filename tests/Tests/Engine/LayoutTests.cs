/*
 * Checks how the layout behaviours place and size the children of a panel. A test builds a panel
 * under Root with Panel, fills it through Child, lets frames pass with Hand.Wait or forces the
 * work with GuiLayout.Rebuild, and then compares places. Places turns the active children into one
 * text in sibling order, so a single string comparison covers order, position and size at once.
 * The arc test compares local positions instead, and some tests read the panel's own size.
 */
using System.Numerics;

namespace Tests;

public class LayoutTests : GuiTest
{
    T Panel<T>(float width, float height) where T : Behaviour, new()
    {
        var panel = new SceneObject("panel", Root);
        panel.Gui!.SizeDelta = new Vector2(width, height);
        return panel.Add<T>();
    }

    /// <summary>
    /// Reads the parent from the behaviour's object, so any layout, including one that is itself a
    /// child, can be filled.
    /// </summary>
    static SceneObject Child(Behaviour panel, float width, float height)
    {
        var child = new SceneObject("child", panel.Object);
        child.Gui!.SizeDelta = new Vector2(width, height);
        return child;
    }

    /// <summary>Left, top, width and height of every active child, counted from the panel's upper left corner.</summary>
    static string Places(Behaviour panel)
    {
        var places = new List<string>();
        foreach (var child in panel.Object.Children)
            if (child.Active)
            {
                var (own, around) = (child.Gui!.Rect, panel.Object.Gui!.Rect);
                // LocalPosition is the pivot, so adding own.Min and taking off around.Min gives
                // the lower left corner counted from the panel's. Y grows upwards, hence the flip
                // in the text: in a panel 100 high, a child 40 high whose lower edge is at 60 has
                // top 100 - 60 - 40 = 0.
                var at = child.LocalPosition.XY() + own.Min - around.Min;
                places.Add($"{at.X:0} {around.Height - at.Y - own.Height:0} {own.Width:0} {own.Height:0}");
            }
        return string.Join(", ", places);
    }

    /// <summary>
    /// Each place is the previous left edge plus width plus spacing, starting at the left padding:
    /// 20, 20 + 50 + 10 = 80, 80 + 60 + 10 = 150.
    /// </summary>
    [Fact]
    public void A_row_follows_its_children()
    {
        var row = Panel<HorizontalLayout>(400, 100);
        row.Spacing = 10;
        row.Padding = new Vector4(20, 0, 0, 0);
        row.Align = new Vector2(0, 1);
        Child(row, 50, 40);
        var middle = Child(row, 60, 50);
        Child(row, 70, 60);
        Hand.Wait();
        Assert.Equal("20 0 50 40, 80 0 60 50, 150 0 70 60", Places(row));

        middle.Active = false;
        Hand.Wait();
        Assert.Equal("20 0 50 40, 80 0 70 60", Places(row));

        middle.Active = true;
        // MoveToFront makes this child the last sibling, so it now stands at the end of the row:
        // 80 + 70 + 10 = 160.
        middle.MoveToFront();
        middle.Gui!.SetWidth(100);
        GuiLayout.Rebuild(row.Object);
        Assert.Equal("20 0 50 40, 80 0 70 60, 160 0 100 50", Places(row));

        // Rebuild works at once and even on an inactive panel, so the new spacing of 0 shows
        // without a frame passing.
        row.Object.Active = false;
        row.Spacing = 0;
        GuiLayout.Rebuild(row.Object);
        Assert.Equal("20 0 50 40, 70 0 70 60, 140 0 100 50", Places(row));
        row.Spacing = 10;
        row.Object.Active = true;
        Hand.Wait();

        // A disabled layout leaves the children where they were: the gap of the hidden child
        // remains unclosed and the new alignment moves nothing.
        row.Enabled = false;
        middle.Active = false;
        row.Align = new Vector2(1, 0);
        Hand.Wait();
        Assert.Equal("20 0 50 40, 80 0 70 60", Places(row));
    }

    /// <summary>
    /// The children take 100 of 400, and X hands out the remaining 300: 0.5 puts 150 before the
    /// first child. Y works per child from the bottom, so 0 leaves all 60 free units above a child
    /// 40 high.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.5f, "150 30 50 40, 200 20 50 60")]
    [InlineData(1f, 0f, "300 60 50 40, 350 40 50 60")]
    public void Free_room_goes_where_the_alignment_says(float x, float y, string expected)
    {
        var row = Panel<HorizontalLayout>(400, 100);
        row.Align = new Vector2(x, y);
        Child(row, 50, 40);
        Child(row, 50, 60);
        Hand.Wait();
        Assert.Equal(expected, Places(row));
    }

    /// <summary>
    /// The fixed child and two gaps come off first, and the rest is split evenly whatever width the
    /// takers had: (400 - 50 - 20) / 2 = 165, and (90 - 50 - 20) / 2 = 10.
    /// </summary>
    [Theory]
    [InlineData(400, "0 0 50 40, 60 0 165 40, 235 0 165 40")]
    [InlineData(90, "0 0 50 40, 60 0 10 40, 80 0 10 40")]
    public void Those_who_take_the_rest_share_what_the_others_leave(float width, string expected)
    {
        var row = Panel<HorizontalLayout>(width, 40);
        row.Spacing = 10;
        Child(row, 50, 40);
        Child(row, 70, 40).Add<LayoutElement>().TakesRest = true;
        Child(row, 20, 40).Add<LayoutElement>().TakesRest = true;
        Hand.Wait();
        Assert.Equal(expected, Places(row));
    }

    [Fact]
    public void Children_share_the_room_or_give_way_down_to_their_minimum()
    {
        var row = Panel<HorizontalLayout>(320, 100);
        row.Spacing = 20;
        row.ExpandWidth = row.ExpandHeight = true;
        var first = Child(row, 50, 40);
        var second = Child(row, 60, 50);
        Hand.Wait();
        Assert.Equal("0 0 150 100, 170 0 150 100", Places(row));

        // Both want 200 but only 300 is left after the gap. Each shrinks by the same fraction of
        // the way to its minimum: (300 - 100) / (400 - 100) = 2/3, giving 200 × 2/3 = 133 and 100
        // + 100 × 2/3 = 167.
        row.ExpandWidth = false;
        row.FitWidth = true;
        first.Add<LayoutElement>().Preferred = new Vector2(200, -1);
        var element = second.Add<LayoutElement>();
        (element.Preferred, element.Minimum) = (new Vector2(200, -1), new Vector2(100, 0));
        Hand.Wait();
        Assert.Equal("0 0 133 100, 153 0 167 100", Places(row));

        element.IgnoreLayout = true;
        row.Object.Gui!.SetWidth(600);
        row.Align = Vector2.Zero;
        Hand.Wait();
        // The ignored child is still active and so still listed by Places, which is why only the
        // beginning is compared.
        Assert.StartsWith("0 0 200 100, ", Places(row));
    }

    /// <summary>
    /// Sizes travel up two levels: the icon sets the row's height, and the row sets the list's, 40
    /// + 5 + 25 = 70 and later 80 + 5 + 25 = 110. The row's own starting height of 10 does not
    /// count.
    /// </summary>
    [Fact]
    public void A_panel_grows_with_what_is_inside_its_insides()
    {
        var list = Panel<VerticalLayout>(200, 10);
        list.Object.Add<ContentSizeFitter>().Width = false;
        list.Spacing = 5;
        list.FitHeight = true;
        var row = Child(list, 200, 10).Add<HorizontalLayout>();
        var icon = Child(row, 30, 40);
        Child(list, 200, 25);
        Hand.Wait();
        Assert.Equal(70, list.Object.Gui!.Size.Y);

        icon.Gui!.SetHeight(80);
        Hand.Wait();
        Assert.Equal(110, list.Object.Gui!.Size.Y);
        Assert.Equal("0 0 200 80, 0 85 200 25", Places(list));
    }

    [Fact]
    public void A_layout_answers_a_new_size_of_its_parent_in_the_same_frame()
    {
        var panel = new SceneObject("outer", Root);
        panel.Gui!.SizeDelta = new Vector2(300, 100);
        var row = new SceneObject("row", panel).Add<HorizontalLayout>();
        row.Object.Gui!.Stretch();
        row.Align = new Vector2(1);
        Child(row, 50, 50);
        Hand.Wait();
        Assert.Equal("250 0 50 50", Places(row));
        panel.Gui.SetWidth(500);
        Hand.Wait();
        Assert.Equal("450 0 50 50", Places(row));
    }

    /// <summary>
    /// Cells replace the children's own size of 1. Two cells need 210 of the 250 and a third would
    /// need 320, so it wraps to 50 + 5 = 55.
    /// </summary>
    [Fact]
    public void A_grid_fills_its_rows()
    {
        var grid = Panel<GridLayout>(250, 300);
        grid.CellSize = new Vector2(100, 50);
        grid.Spacing = new Vector2(10, 5);
        grid.Align = new Vector2(0, 1);
        for (var i = 0; i < 3; i++)
            Child(grid, 1, 1);
        Hand.Wait();
        Assert.Equal("0 0 100 50, 110 0 100 50, 0 55 100 50", Places(grid));
        grid.Columns = 3;
        // With three fixed columns the fitter widens the panel to 3 × 100 + 2 × 10 = 320, and one
        // row is 50 high.
        grid.Object.Add<ContentSizeFitter>();
        Hand.Wait();
        Assert.Equal(new Vector2(320, 50), grid.Object.Gui!.Size);
    }

    [Fact]
    public void Children_stand_on_an_arc()
    {
        var arc = Panel<CircleLayout>(100, 100);
        (arc.Center, arc.RadiusX, arc.RadiusY, arc.Step) = (new Vector2(5, 7), 100, 50, 90);
        var children = new[] { Child(arc, 10, 10), Child(arc, 10, 10), Child(arc, 10, 10) };
        Hand.Wait();
        // The first child stands left of the centre, 5 - 100 = -95, and each step of 90 degrees
        // goes on counterclockwise: below at 7 - 50 = -43, then right at 105.
        Vector2[] expected = [new(-95, 7), new(5, -43), new(105, 7)];
        for (var i = 0; i < 3; i++)
            Assert.True(Vector2.Distance(expected[i], children[i].LocalPosition.XY()) < 0.001f, $"{children[i].LocalPosition}");
    }
}
