/*
 * Works switches, tabs and lists with a simulated hand and checks which events they raise and in
 * what order. The controls are put together from boxes at fixed places, which the hand then aims
 * at. `Calls` collects the events as words, and `TakeCalls` returns them and empties the list, so
 * each check covers only what happened since the last one. A control that needs its fields filled
 * is built while its object is inactive and switched on afterwards, so that it starts with them in
 * place.
 */
using System.Numerics;

namespace Tests;

/// <summary>The controls that the game's windows are made of, under a hand.</summary>
public sealed class GameControlTests : GuiTest
{
    static readonly Vector2 _middle = new(500, 500);

    /// <summary>A track of 132 by 64, so that the knob has 34 to either side.</summary>
    Switch NewSwitch(SceneObject? parent = null)
    {
        // The 34 is half of what the width has over the height: (132 - 64) / 2.
        var track = Box("track", 500, 500, 132, 64, parent);
        track.Active = false;
        var knob = Box("slider", 500, 500, 58, 58, track);
        var result = track.Add<Switch>();
        Fill(result, "track", track.Add<Image>());
        Fill(result, "slider", knob.Add<Image>());
        track.Active = true;
        result.onValueChanged += on => Calls.Add(on ? "on" : "off");
        return result;
    }

    [Fact]
    public void A_switch_turns_away_from_where_its_knob_is_heading()
    {
        var item = NewSwitch();
        Assert.Equal(0, item.GetValue());
        Hand.Click(_middle);
        // The knob is still in the first half when the second click comes. The click goes by where
        // the knob is heading, and so turns the switch off.
        Assert.InRange(item.GetValue(), 0, 0.5f);
        Hand.Click(_middle);
        Assert.Equal("on, off", TakeCalls());

        item.SetIsOn(true, callOnValueChanged: false);
        Assert.Equal((1, ""), (item.GetValue(), TakeCalls()));
        // The switch is already on, so this raises nothing; only the change after it does.
        item.isOn = true;
        item.isOn = false;
        Assert.Equal("off", TakeCalls());

        item.isOn = true;
        // Switching the object off and on puts the switch back to off with its knob at the start,
        // and raises no "off" for it.
        item.Object.Active = false;
        item.Object.Active = true;
        Assert.Equal((false, 0f, "on"), (item.isOn, item.GetValue(), TakeCalls()));
    }

    [Theory]
    [InlineData(60, "on")]
    [InlineData(-60, "")]
    public void A_dragged_switch_goes_on_the_way_it_was_pushed(float way, string expected)
    {
        var item = NewSwitch();
        // A way of 60 is more than the knob can travel. To the left, a switch that is off has
        // nowhere to go and raises nothing.
        Hand.Drag(_middle, _middle + new Vector2(way, 0));
        Hand.Wait(60);
        Assert.Equal(expected, TakeCalls());
        Assert.Equal(expected == "on" ? 1 : 0, item.GetValue());

        // There and back again is no change.
        Hand.MoveTo(_middle);
        Hand.Press();
        Hand.MoveTo(_middle + new Vector2(30, 0), frames: 3);
        Hand.MoveTo(_middle, frames: 3);
        Hand.Release();
        Assert.Equal("", TakeCalls());
    }

    [Theory]
    [InlineData("Decor", true)]
    [InlineData("Erinnerungen", false)]
    public void A_tab_drops_its_icon_before_its_word_shrinks(string word, bool hasIcon)
    {
        GameContent.Register();
        Assets.Open();
        var tab = SceneObject.Copy(TemplateReader.Parse($"""<TabButton text="{word}" icon.sprite="gui/gift" />""", "test"), Root);
        Hand.Wait(3);
        var label = tab.GetInChildren<Label>()!;
        // Both words must keep their full font size; the long one manages it only by giving up the
        // icon.
        Assert.Equal((hasIcon, label.FontSize), (label.Object.Parent!.FindChild("icon")!.Active, label.Fit.FontSize));
    }

    [Fact]
    public void One_tab_is_chosen_and_its_content_shown()
    {
        var row = Box("row", 500, 500, 600, 100);
        row.Active = false;
        var headers = Enumerable.Range(0, 3).Select(i => Box($"tab{i}", 300 + 200 * i, 500, 100, 80, row).Add<Tab>()).ToArray();
        var contents = headers.Select(tab => new SceneObject("content", Root)).ToArray();
        for (var i = 0; i < 3; i++)
        {
            Fill(headers[i], "content", contents[i]);
            headers[i].ID = $"{i} AdditionalDecor";
        }
        var tabs = row.Add<Tabs>();
        // Listening starts before the row is switched on, so the check below also shows that
        // choosing the first tab at the start raises no event.
        tabs.OnTabChanged += index => Calls.Add($"{index}");
        row.Active = true;
        Assert.Equal([true, false, false], contents.Select(content => content.Active));

        headers[1].AddListener(() => Calls.Add("clicked"));
        Hand.Click(headers[1].Object);
        // A click on the chosen tab still reaches its listener but is no change, hence one "1" and
        // two "clicked".
        Hand.Click(headers[1].Object);
        Assert.Equal("1, clicked, clicked", TakeCalls());
        Assert.Equal([false, true, false], contents.Select(content => content.Active));

        tabs.SelectTab(1, fast: true, force: false);
        // There is no tab 3, and `force` does not help. Only the last call raises an event, since
        // `force` repeats the choice of a chosen tab.
        tabs.SelectTab(3, fast: true, force: true);
        tabs.SelectTab(1, fast: true, force: true);
        Assert.Equal("1", TakeCalls());
        Assert.True(tabs.TryGet(ShopTab.Tab.Decor, out var found));
        Assert.Same(headers[0], found);
    }

    /// <summary>
    /// The slope decides: 10 up on 60 across goes to the page, while 40 on 60 stays with the list
    /// although it is more sideways than not. A move of 5 by 3 is too short for a drag.
    /// </summary>
    [Theory]
    [InlineData(60, 10, "page")]
    [InlineData(60, 40, "list")]
    [InlineData(5, 3, "")]
    public void A_sideways_drag_on_a_list_turns_the_page(float x, float y, string moved)
    {
        EventSystem.Module = new InputModule();
        var page = Note(Box("page", 500, 500, 600, 600), PointerEventKind.Drag);
        var list = Note(Box("list", 500, 500, 200, 400, page), PointerEventKind.Drag);
        list.Add<VerticalDrag>();
        Hand.Drag(_middle, _middle + new Vector2(x, y));
        // One drag raises many events, so only the different ones are compared.
        Assert.Equal(moved.Length > 0 ? [$"{moved} Drag"] : [], Calls.Distinct());
    }
}
