using System.Numerics;

namespace Engine;

/// <summary>
/// Shows a text in its rectangle. In the world it stands under a canvas of its own, which has the place, the scale and the
/// sorting layer. The letters are laid out when text, style or size change, and at no other time.
/// </summary>
public sealed class Label : GuiGraphic, INaturalSize
{
    static readonly Lazy<Material> _letters = new(static () => new Material("Custom/Text"));

    readonly TextLayout _layout = new();
    char[] _text = [];
    int _length;
    string? _string = "";
    string _key = "";
    bool _isRead;

    public Label() => IsRaycastTarget = false;

    [Field]
    public string Text
    {
        get => _string ??= new string(_text, 0, _length);
        set
        {
            SetText(value);
            _string = value;
        }
    }

    /// <summary>The key of the text to show, in whatever language is spoken. Setting the text itself clears it.</summary>
    [Field, Key(KeyKind.Text)]
    public string Key
    {
        get => _key;
        set
        {
            _key = value;
            Translate();
        }
    }

    /// <summary>Without one the label uses the default font.</summary>
    [Field] public Font? Font { get; set => Set(ref field, value); }

    [Field] public float FontSize { get; set => Set(ref field, value); } = 26;

    /// <summary>Down to this size the letters shrink when the text is too large for its rectangle; 0 keeps their size.</summary>
    [Field] public float MinFontSize { get; set => Set(ref field, value); }

    [Field] public TextAlignment Alignment { get; set => Set(ref field, value); } = TextAlignment.Center;

    /// <summary>Begins a new line where the rectangle ends.</summary>
    [Field] public bool WordWrap { get; set => Set(ref field, value); } = true;

    /// <summary>Colour tags count. Off for everything that players wrote.</summary>
    [Field] public bool HasTags { get; set => Set(ref field, value); } = true;

    /// <summary>The colour round the letters; clear for none.</summary>
    [Field] public Color Outline { get; set => Set(ref field, value); } = Color.Clear;

    /// <summary>Takes the place of the outline while the control that it is written on is grey.</summary>
    internal Color? StateOutline { get; set => Set(ref field, value); }

    /// <summary>The outline's stroke, as a fraction of the font size. Half of it lies outside the letters: at most 0.3.</summary>
    [Field] public float OutlineWidth { get; set => Set(ref field, value); } = 0.24f;

    /// <summary>How much lower the outline is drawn once more, as a fraction of the font size.</summary>
    [Field] public float OutlineDrop { get; set => Set(ref field, value); } = 0.06f;

    /// <summary>The text's size when nothing but its own line breaks breaks it.</summary>
    public Vector2 NaturalSize => Measure(float.PositiveInfinity);

    public float HeightAt(float width) => Measure(WordWrap ? width : float.PositiveInfinity).Y;

    /// <summary>Shows other letters without making a string of them: for numbers that change all the time.</summary>
    public void SetText(ReadOnlySpan<char> text)
    {
        _key = "";
        if (text.SequenceEqual(_text.AsSpan(0, _length)))
            return;
        if (_text.Length < text.Length)
            _text = new char[text.Length];
        text.CopyTo(_text);
        _length = text.Length;
        _string = null;
        _isRead = false;
        MarkMeasured();
    }

    /// <summary>Where a caret before this character stands, in the object's own space. For texts of one line.</summary>
    public float CaretAt(int index) => _layout.CaretAt(index, Gui.Rect, Alignment, Arrange());

    /// <summary>The character that a caret is before when it is put here: the other way round.</summary>
    public int IndexAt(float x) => _layout.IndexAt(x, Gui.Rect, Alignment, Arrange()) is >= 0 and var index ? index : _length;

    /// <summary>How the text has come to stand in its rectangle, or beyond it.</summary>
    public TextFit Fit
    {
        get
        {
            var size = Arrange();
            return new TextFit(_layout.PlaceIn(Gui.Rect, Alignment, size), size, _layout.BreaksWords);
        }
    }

    /// <summary>Looks its key up again.</summary>
    internal void Translate()
    {
        if (_key.Length == 0)
            return;
        var key = _key;
        Text = Texts.Get(key);
        _key = key;
    }

    protected override void Describe(QuadList quads)
    {
        if (_length == 0)
            return;
        var size = Arrange();

        // A material for text may bring its own outline.
        var outline = Material?.Has("_OutlineColor") == true ? Material.GetColor("_OutlineColor") : Outline.A > 0 ? StateOutline ?? Outline : Outline;
        var look = new TextLook(DrawnColor, outline, OutlineWidth, OutlineDrop);
        _layout.Write(quads, Material ?? _letters.Value, Gui.Rect, Alignment, size, look);
    }

    /// <summary>Breaks the text for its rectangle and gives the font size that fits there.</summary>
    float Arrange()
    {
        Read();
        var (room, size) = (Gui.Rect.Size, FontSize);
        if (MinFontSize > 0)
            size = _layout.Fit(room, MinFontSize, FontSize, WordWrap);
        else
            _layout.Break(WordWrap ? room.X / FontSize : float.PositiveInfinity);
        if (WordWrap)
            _layout.Balance();
        return size;
    }

    Vector2 Measure(float width)
    {
        if (_length == 0)
            return Vector2.Zero;
        Read();
        _layout.Break(width / FontSize);
        return new Vector2(_layout.Width, _layout.Height) * FontSize;
    }

    void Read()
    {
        if (_isRead)
            return;
        _isRead = true;
        _layout.Read(_text.AsSpan(0, _length), Font ?? Font.Default, HasTags);
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _isRead = false;
        MarkMeasured();
    }
}
