namespace Engine;

/// <summary>The one source of chance, so that a test can seed it and get the same game again.</summary>
public static class Dice
{
    static Random _random = new();

    public static void Seed(int seed) => _random = new Random(seed);

    /// <summary>For a test that needs loaded dice.</summary>
    public static void Use(Random random) => _random = random;

    /// <summary>A whole number from <paramref name="low"/> up to, but not including, <paramref name="high"/>.</summary>
    public static int Int(int low, int high) => high > low ? _random.Next(low, high) : low;

    /// <summary>A whole number with both ends included.</summary>
    public static int Roll(int low, int high) => (int)_random.NextInt64(low, (long)high + 1);

    public static float Float(float low = 0, float high = 1) => low + _random.NextSingle() * (high - low);

    /// <summary>Any whole number, as a seed for a generator of one's own.</summary>
    public static int AnyInt() => (int)_random.NextInt64(int.MinValue, (long)int.MaxValue + 1);

    public static bool Happens(double chance) => _random.NextDouble() < chance;

    public static T Pick<T>(IReadOnlyList<T> items) => items[Int(0, items.Count)];

    /// <summary>An index drawn by weight; all alike when no weight counts, -1 for an empty list.</summary>
    public static int Weighted<T>(IReadOnlyList<T> items, Func<T, float> weight)
    {
        var total = 0f;
        for (var i = 0; i < items.Count; i++)
            total += Math.Max(weight(items[i]), 0);
        if (total <= 0)
            return items.Count > 0 ? Int(0, items.Count) : -1;

        var drawn = Float(0, total);
        for (var i = 0; i < items.Count; i++)
        {
            drawn -= Math.Max(weight(items[i]), 0);
            if (drawn < 0)
                return i;
        }
        return items.Count - 1;
    }
}
