using System.Numerics;

namespace Engine;

/// <summary>
/// The words for anchors in templates: "center", "top", "bottom-left" ... pin a point of the parent; "stretch" fills it;
/// "stretch-top", "stretch-left" ... fill one side's length; "stretch-x" and "stretch-y" one axis through the middle.
/// </summary>
public static class Anchors
{
    public static bool TryParse(string text, out Vector2 min, out Vector2 max, out Vector2 pivot)
    {
        (min, max, pivot) = (new(0.5f), new(0.5f), new(0.5f));
        if (FieldText.Numbers(text) is { Length: 4 } numbers)
        {
            min = new Vector2(numbers[0], numbers[1]);
            max = new Vector2(numbers[2], numbers[3]);
            pivot = (min + max) / 2;
            return true;
        }

        var words = text.Split('-');
        var stretch = words[0] == "stretch";
        foreach (var word in stretch ? words[1..] : words)
            switch (word)
            {
                case "center" or "x" or "y": break;
                case "left": pivot.X = 0; break;
                case "right": pivot.X = 1; break;
                case "bottom": pivot.Y = 0; break;
                case "top": pivot.Y = 1; break;
                default: return false;
            }
        (min, max) = (pivot, pivot);
        if (!stretch)
            return true;

        var along = words.Length == 1 ? "both" : words[1] is "left" or "right" or "y" ? "y" : "x";
        if (along != "y")
            (min.X, max.X) = (0, 1);
        if (along != "x")
            (min.Y, max.Y) = (0, 1);
        return true;
    }
}

/// <summary>Knows the size it looks best at; an element without a size in its template takes that.</summary>
public interface INaturalSize
{
    Vector2 NaturalSize { get; }

    /// <summary>How high it would like to be when it gets this width.</summary>
    float HeightAt(float width) => NaturalSize.Y;
}
