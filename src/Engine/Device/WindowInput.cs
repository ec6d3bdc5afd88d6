/*
 * Translates SDL events into the calls that the inherited queue understands. Window.TakeEvents
 * keeps quitting, full screen and display changes to itself and hands the rest to Take, as long as
 * this object is Input.Source. Take chooses by event type, converts places with ToPixel and
 * buttons or keys with ToKey, and passes the result on; types without a case are dropped. The only
 * state kept here is _pressed, which ties a key's release to its press.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Puts the window's events of keyboard, mouse and touch screen into the stage's terms.</summary>
sealed unsafe class WindowInput : InputQueue
{
    /// <summary>What was pressed, by its place on the keyboard. The keyboard's language may change before it is released.</summary>
    readonly Key[] _pressed = new Key[(int)SDL_Scancode.SDL_SCANCODE_COUNT];

    public override string Clipboard
    {
        // A null from SDL becomes empty text, so that readers need no null check.
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public void Take(in SDL_Event e, SDL_Window* window)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                MoveMouse(ToPixel(e.motion.x, e.motion.y, window));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                LeaveWithMouse();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                // The place goes first, so that the press or release counts where it happened and
                // not where the last motion ended.
                MoveMouse(ToPixel(e.button.x, e.button.y, window));
                SetKey(ToKey(e.button.Button), e.button.down);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                MoveMouse(ToPixel(e.wheel.mouse_x, e.wheel.mouse_y, window));
                // Only the sideways direction is turned round: SDL's (1, 2) is passed on as (-1,
                // 2).
                TurnWheel(new Vector2(-e.wheel.x, e.wheel.y));
                break;
            // Repeats of a held key match no case, so holding it gives a single press.
            case SDL_EventType.SDL_EVENT_KEY_DOWN when !e.key.repeat:
                // The key is stored by scancode while it is reported. If this place gave Key.A and
                // the layout then changes, the release still names Key.A, and no key stays stuck.
                SetKey(_pressed[(int)e.key.scancode] = ToKey(e.key.key), isDown: true);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                SetKey(_pressed[(int)e.key.scancode], isDown: false);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Type(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                PutFinger((long)e.tfinger.fingerID, ToPixel(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                MoveFinger((long)e.tfinger.fingerID, ToPixel(e.tfinger));
                break;
            // A cancelled touch must end as a lifted one does, or the finger would stay down.
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                LiftFinger((long)e.tfinger.fingerID);
                break;
        }
    }

    /// <summary>The system counts from the top, and in points, of which one can be several pixels.</summary>
    static Vector2 ToPixel(float x, float y, SDL_Window* window)
    {
        // Screen.Height is in pixels too, measured by TakeEvents before it polls. With density 2
        // and height 1440, the point (100, 50) becomes (200, 1340).
        var density = SDL_GetWindowPixelDensity(window);
        return new Vector2(x * density, Screen.Height - y * density);
    }

    /// <summary>
    /// Finger places are fractions of the window, so density plays no part: y 0.25 at height 1080
    /// gives 810.
    /// </summary>
    static Vector2 ToPixel(in SDL_TouchFingerEvent finger) => new(finger.x * Screen.Width, (1 - finger.y) * Screen.Height);

    /// <summary>
    /// Buttons beyond the first side button all share MouseExtra.
    /// </summary>
    static Key ToKey(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => Key.MouseLeft,
        SDLButton.SDL_BUTTON_RIGHT => Key.MouseRight,
        SDLButton.SDL_BUTTON_MIDDLE => Key.MouseMiddle,
        SDLButton.SDL_BUTTON_X1 => Key.MouseSide,
        _ => Key.MouseExtra,
    };

    /// <summary>A key is what is printed on it, wherever the keyboard's language has put it.</summary>
    static Key ToKey(SDL_Keycode key) => key switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(key - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(key - SDL_Keycode.SDLK_F1),
        SDL_Keycode.SDLK_ESCAPE => Key.Escape,
        SDL_Keycode.SDLK_RETURN => Key.Enter,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_INSERT => Key.Insert,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_KP_ENTER => Key.KeypadEnter,
        SDL_Keycode.SDLK_LSHIFT => Key.LeftShift,
        SDL_Keycode.SDLK_LCTRL => Key.LeftControl,
        SDL_Keycode.SDLK_LALT => Key.LeftAlt,
        SDL_Keycode.SDLK_LGUI => Key.LeftSuper,
        SDL_Keycode.SDLK_RSHIFT => Key.RightShift,
        SDL_Keycode.SDLK_RCTRL => Key.RightControl,
        SDL_Keycode.SDLK_RALT or SDL_Keycode.SDLK_MODE => Key.RightAlt,
        SDL_Keycode.SDLK_RGUI => Key.RightSuper,
        >= SDL_Keycode.SDLK_SPACE and < (SDL_Keycode)Key.Escape => (Key)key,
        _ => Key.Other,
    };
}
