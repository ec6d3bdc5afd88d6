/*
 * Tests a button as a player meets it: a hand moves, presses and releases, and the listeners write
 * to Calls what reached them. The constructor places one button of 100 x 100 around _middle for
 * each test. Its look is read from the image's Tint, which changes with the state, while the Color
 * that was set stays as it is.
 */
using System.Numerics;

namespace Tests;

public class ButtonTests : GuiTest
{
    static readonly Vector2 _middle = new(500, 500);
    readonly Button _button;
    readonly Image _image;

    public ButtonTests()
    {
        var box = new SceneObject("button", Root);
        _image = box.Add<Image>();
        _button = box.Add<Button>();
        box.Gui!.SizeDelta = new Vector2(100);
        box.Position = new Vector3(Camera.Main!.ScreenToWorld(_middle), 0);
    }

    [Fact]
    public void Listeners_are_called_in_order_as_often_as_they_were_added()
    {
        // The second listener throws, and the third must be called nevertheless.
        Action first = () => Calls.Add("first"), second = () => throw new InvalidOperationException(), third = () => Calls.Add("third");
        _button.Clicked += first;
        _button.Clicked += second;
        _button.Clicked += third;
        _button.Clicked += first;
        Hand.Click(_middle);
        Assert.Equal("first, third, first", TakeCalls());

        // One removal takes away one of the two entries, and it is the later one: "first" is still
        // called before "third".
        _button.Clicked -= first;
        Hand.Click(_middle);
        Assert.Equal("first, third", TakeCalls());

        _button.RemoveListeners();
        Hand.Click(_middle);
        Assert.Equal("", TakeCalls());
    }

    [Fact]
    public void Pressed_it_sits_lower_and_darker_and_nobody_else_sees_it()
    {
        _button.Clicked += () => Calls.Add("click");
        _image.Color = new Color(1, 0, 0);
        var (place, color) = (_button.Object.Gui!.AnchoredPosition, _image.Color);
        // The depth is in hundredths of a world unit, so 4 means 0.04 below the middle. Position
        // and colour as others read them must stay unchanged all the while.
        void Shows(float depth, float brightness)
        {
            Hand.Wait(10);
            Assert.Equal(-depth / 100, Camera.Main!.ScreenToWorld(_middle).Y * -1 + _button.Object.Position.Y, 3);
            Assert.Equal(brightness, _image.Tint.R, 3);
            Assert.Equal((place, color), (_button.Object.Gui!.AnchoredPosition, _image.Color));
        }

        // On its upper edge: the sunken button must not slip away from under the pointer.
        var edge = _middle + new Vector2(0, 49);
        Hand.MoveTo(edge);
        Hand.Press();
        Shows(4, 0.95f);
        // Away from the button it rises though the pointer is still down, and it sinks again on
        // return. The release there still counts as a click.
        Hand.MoveTo(new Vector2(800, 500));
        Shows(0, 1);
        Hand.MoveTo(edge);
        Shows(4, 0.95f);
        Hand.Release();
        Shows(0, 1);
        Assert.Equal("click", TakeCalls());

        // Switching the object off in the middle of a press must end the press, or it would come
        // back sunken.
        Hand.Press();
        Hand.Wait(10);
        _button.Object.Active = false;
        _button.Object.Active = true;
        Shows(0, 1);
    }

    [Fact]
    public void Switched_off_by_itself_or_by_a_group_it_is_grey_and_gives_no_click()
    {
        _button.Clicked += () => Calls.Add("click");
        var group = Root.Add<CanvasGroup>();
        void Is(bool on)
        {
            Hand.Click(_middle);
            Hand.Wait(10);
            Assert.Equal(on ? "click" : "", TakeCalls());
            Assert.Equal(on, _image.Tint == Color.White);
        }

        _button.Interactable = false;
        Is(on: false);
        _button.Interactable = true;
        Is(on: true);
        group.Interactable = false;
        Is(on: false);
        group.Interactable = true;
        Is(on: true);
        // The grey is only DisabledColor: with white in its place, the button is off and looks as
        // if it were on.
        _button.Interactable = false;
        _button.DisabledColor = Color.White;
        Hand.Wait(10);
        Assert.Equal(Color.White, _image.Tint);
    }
}
