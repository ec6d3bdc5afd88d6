using System.Globalization;
using System.Numerics;

namespace VazuZududuv;

/// <summary>Shows how much of something there is: as a fill, as a row of segments, as numbers, or as several of these.</summary>
public class ProgressBar : Behaviour, IGuiBehaviour
{
    /// <summary>The template shows it full. It shrinks towards its left end.</summary>
    [Field] Image? barImage;
    [Field] Label? text;
    [Field] SceneObject? barLayout;
    [Field] Image? imageItemTemplate;
    [Field] bool showValueOnly;

    readonly List<Image> imageItems = [];
    FloatValue value = Eased(0), maximum = Eased(100), pos = Eased(0);

    /// <summary>What the segments were last laid out for.</summary>
    float itemsValue = -1, itemsMaximum = -1;
    bool initialized, needUpdate;

    // The full fill is kept in its anchors' terms, so that it follows a bar whose width a layout decides.
    float _fullAnchor, _fullDelta;

    /// <summary>Where the number is going, which may not be what is seen yet.</summary>
    public int Value => (int)value.EndValue;

    public int Maximum => (int)maximum.EndValue;

    /// <summary>The width of the fill when it is full.</summary>
    public float BarLength
    {
        get
        {
            Initialize();
            return barImage == null ? 0 : (_fullAnchor - barImage.Gui.AnchorMin.X) * barImage.Object.Parent!.Gui!.Size.X + _fullDelta;
        }
    }

    static FloatValue Eased(float start) => new(start, Animation.DefaultDuration, Animation.DefaultEase);

    public void Initialize()
    {
        if (initialized)
            return;
        initialized = true;
        if (barImage != null)
            (_fullAnchor, _fullDelta) = (barImage.Gui.AnchorMax.X, barImage.Gui.SizeDelta.X);
        if (imageItemTemplate != null)
            barLayout ??= Object;
    }

    protected override void OnEnabled()
    {
        // The pool takes the segments back by itself when it takes the bar, and they may serve another bar by now.
        foreach (var item in imageItems)
            if (item.Exists() && item.Object.Parent == barLayout)
                Pool.RecycleInstance(item);
        imageItems.Clear();
        itemsValue = itemsMaximum = -1;
        Refresh();
    }

    /// <param name="softText">The numbers run up to the new ones.</param>
    /// <param name="softBar">The bar glides there.</param>
    public void SetValues(float value, float maximum, bool softText, bool softBar)
    {
        maximum = Math.Max(maximum, 1);
        Change(ref this.value, value, softText);
        Change(ref this.maximum, maximum, softText);
        Change(ref pos, Math.Clamp(value / maximum, 0, 1), softBar);
        Refresh();
    }

    static void Change(ref FloatValue number, float to, bool isSoft)
    {
        if (isSoft)
            number.EndValue = to;
        else
            number.BeginValue = to;
    }

    protected override void OnFrame()
    {
        if (needUpdate)
            Refresh();
    }

    public void Refresh()
    {
        Initialize();
        if (text != null)
            ShowNumbers(text);
        if (barImage != null)
            ShowFill(barImage.Gui, pos.Value);
        if (imageItemTemplate != null)
            ShowSegments(imageItemTemplate, maximum.Value);
        needUpdate = value.Progress < 1 || maximum.Progress < 1 || pos.Progress < 1;
    }

    void ShowNumbers(Label label)
    {
        Span<char> letters = stackalloc char[24];
        ((int)value.Value).TryFormat(letters, out var length, provider: CultureInfo.InvariantCulture);
        if (!showValueOnly)
        {
            letters[length++] = '/';
            ((int)maximum.Value).TryFormat(letters[length..], out var more, provider: CultureInfo.InvariantCulture);
            length += more;
        }
        label.SetText(letters[..length]);
    }

    void ShowFill(GuiRect fill, float share)
    {
        fill.AnchorMax = fill.AnchorMax with { X = float.Lerp(fill.AnchorMin.X, _fullAnchor, share) };
        fill.OffsetMax = fill.OffsetMax with { X = fill.OffsetMin.X + _fullDelta * share };
        fill.Object.Active = share > 0;
    }

    void ShowSegments(Image template, float all)
    {
        // A share times its maximum may come out a hair above the whole number that it was made from.
        var shown = MathF.Round(all * pos.Value, 3);
        if (shown == itemsValue && all == itemsMaximum)
            return;
        (itemsValue, itemsMaximum) = (shown, all);

        var count = (int)MathF.Ceiling(shown);
        while (imageItems.Count < count)
            imageItems.Add(Pool.GetInstance(template, barLayout));
        for (; imageItems.Count > count; imageItems.RemoveAt(imageItems.Count - 1))
            Pool.RecycleInstance(imageItems[^1]);

        var size = Object.Gui!.Size;
        var itemSize = template.Gui.SizeDelta;
        var itemOffset = (itemSize - size) / 2;
        var step = all > 1 ? (size.X - itemSize.X) / (all - 1) : 0;
        for (var i = 0; i < count; i++)
        {
            var item = imageItems[i];
            item.Gui.SetSize(itemSize with { Y = size.Y });
            item.Gui.AnchoredPosition = new Vector2(i * step + itemOffset.X, 0);
            item.Color = item.Color.WithAlpha(Math.Min(shown - i, 1));
        }
    }
}
