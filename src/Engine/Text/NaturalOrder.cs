/*
 * Compares two names in one pass, with an index into each. Where both have a digit, TakeNumber
 * cuts out the whole run of digits and moves that index past it; otherwise one character of each
 * is compared in upper case. The first difference decides.
 */
namespace Engine;

/// <summary>The order that people expect of names: numbers count by their value, letter case doesn't count.</summary>
public sealed class NaturalOrder : IComparer<string>
{
    public static NaturalOrder Instance { get; } = new();

    public int Compare(string? x, string? y)
    {
        (x, y) = (x ?? "", y ?? "");
        var (i, j) = (0, 0);
        while (i < x.Length && j < y.Length)
        {
            int difference;
            if (char.IsAsciiDigit(x[i]) && char.IsAsciiDigit(y[j]))
            {
                var a = TakeNumber(x, ref i);
                var b = TakeNumber(y, ref j);
                // Without leading zeros the longer number is the greater, so nothing is parsed and
                // no number can overflow: "10" against "9" gives 2 - 1 = 1.
                difference = a.Length != b.Length ? a.Length - b.Length : a.SequenceCompareTo(b);
            }
            else
            {
                difference = char.ToUpperInvariant(x[i++]) - char.ToUpperInvariant(y[j++]);
            }
            if (difference != 0)
                return difference;
        }
        // All was equal so far, so the name with something left comes later: "a" against "ab"
        // gives 0 - 1 = -1.
        return (i < x.Length ? 1 : 0) - (j < y.Length ? 1 : 0);
    }

    /// <summary>The digits from the index on, without leading zeros.</summary>
    static ReadOnlySpan<char> TakeNumber(string text, ref int index)
    {
        while (index < text.Length && text[index] == '0')
            index++;
        var start = index;
        while (index < text.Length && char.IsAsciiDigit(text[index]))
            index++;
        return text.AsSpan(start, index - start);
    }
}
