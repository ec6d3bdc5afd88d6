/*
 * Runs the gallery's scenes on a stage without a window and plays a user through ScriptedInput. A
 * test opens a scene by its type, finds objects by name, turns their place into a pixel for the
 * hand to click or drag, and then reads the outcome from the components. Assets are opened in the
 * constructor, before any scene. One further test takes the scenes by name and only asks that 600
 * frames log no error.
 */
using System.Numerics;

namespace Tests;

/// <summary>Opens the scenes that people can open, without a window, and does with them what a hand does.</summary>
public sealed class TestSceneTests : StageTest
{
    readonly ScriptedInput _hand;

    public TestSceneTests()
    {
        Assets.Open();
        _hand = new ScriptedInput();
    }

    static void Open<T>() where T : TestScene
    {
        // Single makes this fail when the list holds no scene of the type, or more than one.
        TestScene.All.OfType<T>().Single().Open();
        Frames(2);
    }

    static SceneObject Find(string name) => Find(Stage.Root, name) ?? throw new InvalidOperationException($"There is no \"{name}\".");

    /// <summary>
    /// Searches depth first: a child's own name is tried before its descendants, and a whole branch
    /// before the next sibling. Of two equal names the first met wins, and the top itself is not
    /// compared.
    /// </summary>
    static SceneObject? Find(SceneObject top, string name)
    {
        foreach (var child in top.Children)
            if ((child.Name == name ? child : Find(child, name)) is { } found)
                return found;
        return null;
    }

    /// <summary>
    /// Worked out anew at each call, so a click goes to where the object is now. It needs a main
    /// camera and an object with a Gui.
    /// </summary>
    static Vector2 PixelOf(string name) => Camera.Main!.WorldToScreen(Find(name).Gui!.WorldRect.Center);

    public static TheoryData<string> Names => [.. TestScene.All.Select(scene => scene.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_scene_runs_without_a_window_and_without_a_complaint(string name)
    {
        TestScene.All.Single(scene => scene.Name == name).Open(withList: true);
        Frames(600);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Controls_answer_the_hand()
    {
        Open<ControlsScene>();
        var pressed = new List<string>();
        // Both buttons are listened to, so a click that got through to the locked one would show
        // up as a second entry.
        foreach (var name in (string[])["Build", "Locked"])
            Find(name).Get<Button>()!.Clicked += () => pressed.Add(name);
        _hand.Click(PixelOf("Build"));
        _hand.Click(PixelOf("Locked"));
        Assert.Equal(["Build"], pressed);

        _hand.Click(PixelOf("Music"));
        Assert.True(Find("Music").Get<Toggle>()!.IsOn);

        var slider = Find("Volume").Get<Slider>()!;
        // The drag ends 1000 pixels right of the slider's centre, and the value must stop at 1
        // however far the hand goes.
        var end = PixelOf("Volume") + new Vector2(1000, 0);
        _hand.Drag(PixelOf("Volume"), end, 10);
        Assert.Equal(1, slider.Value);

        // The click comes first because typed text needs a field that has the focus.
        _hand.Click(PixelOf("Name"));
        _hand.Type("Jack, Джек");
        Assert.Equal("Jack, Джек", Find("Name").Get<TextInput>()!.Text);
    }

    [Fact]
    public void A_list_of_a_thousand_rows_scrolls_by_drag_and_wheel()
    {
        Open<LongListScene>();
        var list = Find("List").Get<ScrollView>()!;
        Assert.Equal(LongListScene.Rows, list.Content!.ChildCount);
        var first = Find("Row 1");
        var top = first.Position.Y;

        _hand.Drag(PixelOf("List"), PixelOf("List") + new Vector2(0, 200), 10);
        Assert.True(first.Position.Y - top > 1.5f, "The list didn't follow the finger.");
        // Lets the list come to rest after the drag, so that the next measurement shows the
        // wheel's work alone.
        _hand.Wait(120);
        var rest = first.Position.Y;
        _hand.Scroll(-3);
        _hand.Wait(60);
        Assert.True(first.Position.Y > rest + 1, "The list didn't follow the wheel.");

        // Fraction 0 is the bottom end: the last row must then lie within the list's own
        // rectangle.
        list.VerticalFraction = 0;
        _hand.Wait(2);
        Assert.True(Find("List").Gui!.WorldRect.Overlaps(Find($"Row {LongListScene.Rows}").Gui!.WorldRect));
    }

    [Fact]
    public void A_dialog_from_a_template_does_what_its_buttons_say()
    {
        Open<DialogScene>();
        var dialog = Stage.Find<DialogScene.Bakery>()!;
        _hand.Click(PixelOf("Upgrade"));
        _hand.Click(PixelOf("Upgrade"));
        Assert.Equal("Upgraded 2 times", Find("_status").Get<Label>()!.Text);

        _hand.Click(PixelOf("Close"));
        _hand.Wait(30);
        Assert.True(dialog.IsClosed);
        Assert.False(dialog.Object.Active);
    }
}
