using System.Globalization;

namespace VazuZududuv;

// Not built yet.
/// <summary>Shows how much of something there is.</summary>
public class ProgressBar : Behaviour, IGuiBehaviour
{
    [Field] Image? barImage;
    [Field] Label? text;

    /// <param name="softText">The number runs up to the new one.</param>
    /// <param name="softBar">The bar glides there.</param>
    public void SetValues(float value, float maximum, bool softText, bool softBar)
    {
        barImage?.FillAmount = maximum > 0 ? value / maximum : 0;
        text?.Text = string.Create(CultureInfo.InvariantCulture, $"{(int)value}/{(int)maximum}");
    }
}
