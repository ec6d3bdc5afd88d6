using System.Numerics;
using Engine;

namespace Tests.Engine;

public class ControlTests : GuiTest
{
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
        toggle.SetIsOn(true, silently: true);
        Assert.True(mark.Active);
        toggle.Interactable = false;
        Hand.Click(new Vector2(500, 500));
        Assert.Equal("on, off", TakeCalls());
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
        Hand.Drag(new Vector2(405, 500), new Vector2(460, 560), frames: 5);
        Assert.Equal("1, 2, 3", TakeCalls());
        Assert.Equal(-40, handle.LocalPosition.X, 2);
        Hand.Drag(new Vector2(460, 500), new Vector2(900, 500), frames: 1);
        Assert.Equal(10, slider.Value);
    }
}
