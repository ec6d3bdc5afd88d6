/*
 * Plays a scripted hand over a toggle, a dropdown and a slider built in code and checks what they
 * report and show. Controls are assembled from bare boxes, and Fill sets the fields a template
 * would set. Changed handlers write into Calls, and TakeCalls joins and empties that list, so it
 * must be read before the next group of events.
 */
using System.Numerics;

namespace Tests;

public class ControlTests : GuiTest
{
    [Fact]
    public void A_resting_interface_allocates_nothing()
    {
        for (var i = 0; i < 20; i++)
        {
            var panel = Box("panel", 500, 500, 300, 100);
            panel.Add<HorizontalLayout>();
            panel.Add<ScrollView>().Content = new SceneObject("content", panel);
            new SceneObject("button", panel).Add<Image>().Object.Add<Button>();
            new SceneObject("label", panel).Add<Label>().Text = "Text";
        }
        // The pointer comes to rest on the panels and a hundred frames pass first, so that
        // one-time work such as layout and hovering is over before memory is measured.
        Hand.MoveTo(new Vector2(500, 500));
        Hand.Wait(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Hand.Wait(100);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void A_toggle_turns_over_with_every_click()
    {
        var box = Box("toggle", 500, 500, 100, 100);
        var mark = new SceneObject("_mark", box);
        var toggle = box.Add<Toggle>();
        Fill(toggle, "_mark", mark);
        toggle.Changed += on => Calls.Add(on ? "on" : "off");
        Hand.Click(new Vector2(500, 500));
        Assert.True(mark.Active);
        Hand.Click(new Vector2(500, 500));
        Assert.False(mark.Active);
        // A silent change moves the mark but must not reach Changed, and the click on the disabled
        // toggle must not either. That is why only "on, off" is found at the end.
        toggle.SetIsOn(true, silently: true);
        Assert.True(mark.Active);
        toggle.Interactable = false;
        Hand.Click(new Vector2(500, 500));
        Assert.Equal("on, off", TakeCalls());
    }

    [Fact]
    public void A_dropdown_opens_its_list_and_takes_a_choice()
    {
        var template = SceneObject.CreateTemplate("dropdown");
        template.Add<Patch>();
        template.Add<Dropdown>();
        var label = SceneObject.CreateTemplate("_label", template);
        var list = SceneObject.CreateTemplate("_list", template);
        list.Add<VerticalLayout>();
        list.Gui!.AnchoredPosition = new Vector2(0, -200);
        list.Gui.SizeDelta = new Vector2(100, 300);
        var row = SceneObject.CreateTemplate("_row", list);
        row.Add<Patch>();
        Fill(template.Get<Dropdown>()!, "_label", label.Add<Label>());
        Fill(template.Get<Dropdown>()!, "_list", list);
        Fill(template.Get<Dropdown>()!, "_row", row.Add<Button>());
        row.Add<Label>();

        // The fields were filled on the template. The label read below belongs to the copy, so it
        // says "two" only if copying points the fields at the copy's own parts.
        var dropdown = SceneObject.Copy(template, Root).Get<Dropdown>()!;
        dropdown.SetOptions(["one", "two", "three"]);
        dropdown.Changed += value => Calls.Add(dropdown.Options[value]);
        Hand.Click(new Vector2(960, 540));
        Assert.True(dropdown.IsOpen);
        // The list hangs 200 below the dropdown, so its middle is at 540 - 200 = 340, where the
        // second of the three rows lies.
        Hand.Click(new Vector2(960, 340));
        Assert.Equal("two", TakeCalls());
        Assert.Equal("two", dropdown.Object.GetInChildren<Label>()!.Text);
        Assert.False(dropdown.IsOpen);

        Hand.Click(new Vector2(960, 540));
        // A click beside the open list closes it and keeps the earlier choice, index 1.
        Hand.Click(new Vector2(100, 100));
        Assert.False(dropdown.IsOpen);
        Assert.Equal(1, dropdown.Value);
    }

    [Fact]
    public void A_slider_follows_the_hand_in_its_steps()
    {
        var box = Box("slider", 500, 500, 200, 20);
        var handle = Box("_handle", 500, 500, 30, 30, box);
        var slider = box.Add<Slider>();
        Fill(slider, "_handle", handle);
        (slider.Maximum, slider.WholeNumbers) = (10, true);
        slider.Changed += value => Calls.Add($"{value}");
        // The box spans 400 to 600 for values 0 to 10. Even steps of 11 pixels give 416, 427, 438,
        // 449 and 460, or 0.8, 1.35, 1.9, 2.45 and 3, which round to 1, 1, 2, 2, 3. Repeated
        // values are not reported, and the height of the hand does not count.
        Hand.Drag(new Vector2(405, 500), new Vector2(460, 560), frames: 5);
        Assert.Equal("1, 2, 3", TakeCalls());
        // Value 3 lies at 460, which is 40 left of the middle of the box.
        Assert.Equal(-40, handle.LocalPosition.X, 2);
        // The hand ends far beyond the right end at 600, so the value stops at Maximum.
        Hand.Drag(new Vector2(460, 500), new Vector2(900, 500), frames: 1);
        Assert.Equal(10, slider.Value);
    }
}
