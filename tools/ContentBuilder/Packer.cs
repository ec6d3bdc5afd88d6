/*
 * Packs rectangles into a page of fixed size by keeping a list of the areas still free. TryPlace
 * chooses one of them, and Occupy then cuts the new box out of each free area it overlaps. A
 * placed box stays, so the order of calls shapes the result.
 */
namespace ContentBuilder;

readonly record struct Box(int X, int Y, int Width, int Height)
{
    public int Right => X + Width;
    public int Top => Y + Height;

    /// <summary>
    /// Strict comparisons let boxes share an edge: one ending at X 10 doesn't overlap one starting
    /// there.
    /// </summary>
    public bool Overlaps(Box other) => X < other.Right && other.X < Right && Y < other.Top && other.Y < Top;

    public bool Contains(Box other) => other.X >= X && other.Y >= Y && other.Right <= Right && other.Top <= Top;
}

/// <summary>
/// Places boxes on one page. It remembers every free rectangle, also overlapping ones, and puts a box where the shorter
/// leftover is smallest.
/// </summary>
sealed class Packer(int width, int height)
{
    readonly List<Box> _free = [new Box(0, 0, width, height)];

    public int UsedWidth { get; private set; }
    public int UsedHeight { get; private set; }

    public bool TryPlace(int boxWidth, int boxHeight, out Box place)
    {
        place = default;
        var best = (Short: int.MaxValue, Long: int.MaxValue);
        foreach (var free in _free)
        {
            var (restX, restY) = (free.Width - boxWidth, free.Height - boxHeight);
            if (restX < 0 || restY < 0)
                continue;
            // Tuples compare the shorter rest first, then the longer: a 30x20 box prefers 100x25
            // (5, 70) to 36x60 (6, 40). Ties keep the earlier find.
            var rest = (Math.Min(restX, restY), Math.Max(restX, restY));
            if (rest.CompareTo(best) >= 0)
                continue;
            best = rest;
            place = new Box(free.X, free.Y, boxWidth, boxHeight);
        }
        if (best.Short == int.MaxValue)
            return false;

        Occupy(place);
        UsedWidth = Math.Max(UsedWidth, place.Right);
        UsedHeight = Math.Max(UsedHeight, place.Top);
        return true;
    }

    void Occupy(Box place)
    {
        // Backwards, because removal shifts later entries and Offer appends pieces, which no
        // longer overlap the place.
        for (var i = _free.Count - 1; i >= 0; i--)
        {
            var free = _free[i];
            if (!free.Overlaps(place))
                continue;
            _free.RemoveAt(i);
            // On an empty 100x100 page, 30x20 at the origin leaves 70x100 and 100x80, which
            // overlap.
            Offer(free with { Width = place.X - free.X });
            Offer(free with { X = place.Right, Width = free.Right - place.Right });
            Offer(free with { Height = place.Y - free.Y });
            Offer(free with { Y = place.Top, Height = free.Top - place.Top });
        }
        // Of two equal areas one survives, as the other is removed before the comparison could be
        // reversed.
        for (var i = _free.Count - 1; i >= 0; i--)
            for (var k = 0; k < _free.Count; k++)
                if (k != i && _free[k].Contains(_free[i]))
                {
                    _free.RemoveAt(i);
                    break;
                }
    }

    void Offer(Box rest)
    {
        if (rest is { Width: > 0, Height: > 0 })
            _free.Add(rest);
    }
}
