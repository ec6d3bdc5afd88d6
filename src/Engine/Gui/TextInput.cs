using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>
/// A line that a player writes. It takes the keyboard when it is pressed and gives it back with Enter, with Escape, which
/// brings the old text back, or with a press anywhere else.
/// </summary>
public class TextInput : Control, IDragHandler
{
    const float CaretWidth = 3;
    const float BlinkTime = 0.5f;
    const float RepeatDelay = 0.4f;
    const float RepeatTime = 0.04f;

    static readonly Key[] _editKeys = [Key.Backspace, Key.Delete, Key.Left, Key.Right];

    /// <summary>Shows the text, of a long one as much as its rectangle holds.</summary>
    [Field] Label? _text;

    /// <summary>Shown as long as there is no text.</summary>
    [Field] SceneObject? _placeholder;

    Image? _caretMark;
    Image? _selectionMark;
    string _value = "";
    string _before = "";
    int _caret;
    int _anchor;
    float _blink;
    float _repeat;

    /// <summary>How far a text longer than its field is moved to the left.</summary>
    float _shift;

    public TextInput() => PressedDepth = 0;

    /// <summary>The one that has the keyboard.</summary>
    public static TextInput? Focused { get; private set; }

    public bool IsFocused => Focused == this;

    /// <summary>The most characters that it takes; 0 for no limit.</summary>
    [Field] public int MaxLength { get; set; }

    /// <summary>
    /// Asked about every character that is typed or pasted, with the text so far and the place in it. Gives what to write,
    /// or 0 to refuse it.
    /// </summary>
    public Func<string, int, char, char>? Filter { get; set; }

    public event Action<string>? Changed;

    /// <summary>Enter was pressed.</summary>
    public event Action<string>? Submitted;

    /// <summary>The keyboard is free again; see <see cref="WasCancelled"/>.</summary>
    public event Action<string>? EditEnded;

    /// <summary>The last edit ended with Escape.</summary>
    public bool WasCancelled { get; private set; }

    /// <summary>May be set at any time, also while the player is writing.</summary>
    [Field]
    public string Text
    {
        get => _value;
        set
        {
            if (_value == value)
                return;
            _value = value;
            _caret = Math.Min(_caret, value.Length);
            _anchor = Math.Min(_anchor, value.Length);
            Show();
            Listeners.Call(Changed, value);
        }
    }

    public void Focus()
    {
        if (IsFocused || !IsRunning || !IsInteractable)
            return;
        Focused?.EndEdit(cancel: false);
        Focused = this;
        WasCancelled = false;
        _before = _value;
        (_anchor, _caret) = (0, _value.Length);
        Show();
    }

    public void EndEdit(bool cancel)
    {
        if (!IsFocused)
            return;
        Focused = null;
        WasCancelled = cancel;
        if (cancel)
            Text = _before;
        _anchor = _caret;
        Show();
        Listeners.Call(EditEnded, _value);
    }

    // ---- touches

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Focus();
        if (IsFocused)
            MoveCaret(IndexAt(pointer), select: false);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsFocused)
            MoveCaret(IndexAt(pointer), select: true);
    }

    int IndexAt(PointerEvent pointer) => _text.Exists() ? _text.IndexAt(_text.Gui.ScreenToLocal(pointer.Position).X) : _value.Length;

    // ---- life

    protected override void OnCreated()
    {
        if (!_text.Exists())
            return;
        _text.HasTags = false;
        _text.WordWrap = false;
        AddView(_text.Object);
        _selectionMark = AddMark("selection", new Color(0.45f, 0.75f, 1, 0.5f));
        _caretMark = AddMark("caret", _text.Color);
        _selectionMark.Object.MoveToBack();
        Show();
    }

    protected override void OnDisabled()
    {
        EndEdit(cancel: false);
        base.OnDisabled();
    }

    protected override void OnFrame()
    {
        if (!IsFocused)
            return;
        if (Input.PressWentDown && EventSystem.LastPressed?.IsBelow(Object) != true || !IsInteractable)
        {
            EndEdit(cancel: false);
            return;
        }
        if (Input.Typed.Length > 0 && !IsCommandHeld)
            Insert(Input.Typed);
        ReadKeys();
        Blink();
    }

    // ---- keyboard

    static bool IsCommandHeld => (Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl) || Input.IsHeld(Key.LeftSuper) || Input.IsHeld(Key.RightSuper))
        && !Input.IsHeld(Key.RightAlt);

    static bool IsShiftHeld => Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift);

    void ReadKeys()
    {
        if (Input.WentDown(Key.Escape))
            EndEdit(cancel: true);
        else if (Input.WentDown(Key.Enter) || Input.WentDown(Key.KeypadEnter))
            Submit();
        else if (Input.WentDown(Key.Home))
            MoveCaret(0, IsShiftHeld);
        else if (Input.WentDown(Key.End))
            MoveCaret(_value.Length, IsShiftHeld);
        else if (IsCommandHeld)
            ReadCommand();

        foreach (var key in _editKeys)
            if (IsStruck(key))
                Edit(key);
    }

    void Submit()
    {
        Listeners.Call(Submitted, _value);
        EndEdit(cancel: false);
    }

    void ReadCommand()
    {
        if (Input.WentDown(Key.A))
        {
            _anchor = 0;
            MoveCaret(_value.Length, select: true);
        }
        else if (Input.WentDown(Key.V))
        {
            Insert(Input.Clipboard);
        }
        else if ((Input.WentDown(Key.C) || Input.WentDown(Key.X)) && _caret != _anchor)
        {
            var (start, end) = Selection;
            Input.Clipboard = _value[start..end];
            if (Input.WentDown(Key.X))
                Insert("");
        }
    }

    /// <summary>True at the press and then again and again while the key is held.</summary>
    bool IsStruck(Key key)
    {
        if (Input.WentDown(key))
        {
            _repeat = RepeatDelay;
            return true;
        }
        if (!Input.IsHeld(key) || (_repeat -= Time.UnscaledDelta) > 0)
            return false;
        _repeat = RepeatTime;
        return true;
    }

    void Edit(Key key)
    {
        var isBack = key is Key.Backspace or Key.Left;
        if (key is Key.Left or Key.Right)
        {
            var (start, end) = Selection;
            var to = start != end && !IsShiftHeld ? (isBack ? start : end) : isBack ? Before(_caret) : After(_caret);
            MoveCaret(to, IsShiftHeld);
            return;
        }
        if (_caret == _anchor)
            _anchor = isBack ? Before(_caret) : After(_caret);
        Insert("");
    }

    (int Start, int End) Selection => (Math.Min(_caret, _anchor), Math.Max(_caret, _anchor));

    /// <summary>Emoji and accented letters may be several characters long; nobody wants to see the inside of one.</summary>
    int After(int index) => index >= _value.Length ? index : index + StringInfo.GetNextTextElementLength(_value, index);

    int Before(int index)
    {
        var at = 0;
        for (var next = After(at); next < index; next = After(at))
            at = next;
        return at;
    }

    /// <summary>Writes over what is selected, as far as filter and length allow.</summary>
    void Insert(ReadOnlySpan<char> characters)
    {
        var (start, end) = Selection;
        var text = _value.Remove(start, end - start);
        foreach (var character in characters)
        {
            // A surrogate pair is written whole or not at all.
            var length = char.IsHighSurrogate(character) ? 2 : 1;
            var isLoose = char.IsLowSurrogate(character) && (start == 0 || !char.IsHighSurrogate(text[start - 1]));
            if (char.IsControl(character) || isLoose || MaxLength > 0 && text.Length + length > MaxLength)
                continue;
            var written = Filter == null ? character : Filter(text, start, character);
            if (written != 0)
                text = text.Insert(start++, written.ToString());
        }
        _caret = _anchor = start;
        Text = text;
        Show();
    }

    void MoveCaret(int index, bool select)
    {
        _caret = index;
        if (!select)
            _anchor = index;
        Show();
    }

    // ---- look

    /// <summary>Puts a window round the text, in which it can be moved.</summary>
    static void AddView(SceneObject text)
    {
        var view = new SceneObject("view", text.Parent) { SiblingIndex = text.SiblingIndex };
        view.Gui!.CopyFrom(text.Gui!);
        view.Add<RectMask>();
        text.Parent = view;
        text.Gui!.Stretch();
    }

    Image AddMark(string name, Color color)
    {
        var mark = new SceneObject(name, _text!.Object.Parent) { Active = false }.Add<Image>();
        mark.IsRaycastTarget = false;
        mark.Color = color;
        return mark;
    }

    void Blink()
    {
        _blink += Time.UnscaledDelta;
        if (_blink < BlinkTime || _caretMark == null)
            return;
        _blink = 0;
        _caretMark.Object.Active = !_caretMark.Object.Active;
    }

    void Show()
    {
        if (_placeholder.Exists())
            _placeholder.Active = _value.Length == 0;
        if (!_text.Exists())
            return;
        _text.Text = _value;
        if (_caretMark == null || _selectionMark == null)
            return;

        KeepCaretInView();
        var (start, end) = Selection;
        Place(_caretMark, _text.CaretAt(_caret), CaretWidth);
        Place(_selectionMark, _text.CaretAt(start), _text.CaretAt(end) - _text.CaretAt(start));
        _caretMark.Object.Active = IsFocused;
        _selectionMark.Object.Active = IsFocused && start != end;
        _blink = 0;
    }

    /// <summary>Shifts a text that is longer than its field.</summary>
    void KeepCaretInView()
    {
        if (_text!.Object.Parent?.Gui is not { } view)
            return;
        var old = _shift;
        var caret = _text.CaretAt(_caret) + _text.Object.LocalPosition.X;
        if (!IsFocused || _text.NaturalSize.X <= view.Size.X)
            _shift = 0;
        else if (caret > view.Rect.Right - CaretWidth)
            _shift += caret - view.Rect.Right + CaretWidth;
        else if (caret < view.Rect.X)
            _shift += caret - view.Rect.X;
        _text.Gui.AnchoredPosition += new Vector2(old - _shift, 0);
    }

    void Place(Image mark, float x, float width)
    {
        var height = _text!.FontSize * 1.2f;
        var gui = mark.Gui;
        gui.Pivot = new Vector2(0, 0.5f);
        gui.SizeDelta = new Vector2(width, height);
        mark.Object.LocalPosition = new Vector3(_text.Object.LocalPosition.X + x, _text.Object.LocalPosition.Y + _text.Gui.Rect.Center.Y, 0);
    }
}
