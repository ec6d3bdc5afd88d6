using System.Numerics;

namespace VazuZududuv;

/// <summary>Small helpers of views and dialogs.</summary>
public static class Utils
{
    /// <summary>Where two lines meet, and how far along each that is; within both segments when both parts lie between 0 and 1.</summary>
    public readonly record struct CrossInfo(bool IsCrossed, Vector2 Position, float Cross1, float Cross2);

    public static float Lerp(float t1, float t2, float s) => t1 + (t2 - t1) * s;

    public static Vector2 Lerp(Vector2 t1, Vector2 t2, float s) => t1 + (t2 - t1) * s;

    public static float Interpolate(float v1, float v2, float s, Func<float, float> ease) => v1 + (v2 - v1) * ease(s);

    public static Vector3 Interpolate(Vector3 v1, Vector3 v2, float s, Func<float, float> ease) => v1 + (v2 - v1) * ease(s);

    /// <summary>Starts and ends gently, and ends exactly at the second value.</summary>
    public static float Serp2(float t1, float t2, float s) => s == 1 ? t2 : t1 + (t2 - t1) * Flow.Ease.SineInOut(s);

    public static Vector3 Serp2(Vector3 t1, Vector3 t2, float s) => s == 1 ? t2 : t1 + (t2 - t1) * Flow.Ease.SineInOut(s);

    /// <param name="e">Lines that are nearer to parallel than this don't meet.</param>
    public static CrossInfo Cross(Vector2 v1, Vector2 v2, Vector2 v3, Vector2 v4, double e) =>
        Crossing.Of(v1, v2, v3, v4, e) is { } crossing ? new CrossInfo(true, crossing.Point, crossing.OnFirst, crossing.OnSecond) : default;

    /// <summary>An index drawn by weight; -1 for an empty list, any when no weight counts.</summary>
    public static int GetRandomWeightedIndex(IReadOnlyList<int>? weights) =>
        weights == null ? -1 : Dice.Weighted(weights, static weight => weight);

    /// <summary>The item at the index, or at the end of the list that is nearer to it.</summary>
    public static T? GetSafeItem<T>(IReadOnlyList<T>? list, int index) =>
        list is { Count: > 0 } ? list[Math.Clamp(index, 0, list.Count - 1)] : default;

    /// <summary>The order that people expect: numbers count by their value, letter case doesn't count.</summary>
    public static int CompareWithNumbers(string x, string y) => NaturalOrder.Instance.Compare(x, y);

    /// <summary>The same instance with each call.</summary>
    public static T GetDefaultValue<T>() where T : new() => DefaultCache<T>.Value;

    static class DefaultCache<T> where T : new()
    {
        public static readonly T Value = new();
    }

    /// <summary>The shape whose object is drawn in front of all others at a point of the world.</summary>
    public static Collider? Raycast2DWithOrder(Vector2 point) => Hits.Topmost(point);

    /// <summary>Brings an item of a row into view.</summary>
    public static void ScrollToX(ScrollView scroll, SceneObject item, bool center, bool fast) => scroll.ScrollToX(item, center, fast);

    /// <summary>Brings an item of a column into view.</summary>
    public static void ScrollToY(ScrollView scroll, SceneObject item, bool center, bool fast) => scroll.ScrollToY(item, center, fast);

    /// <summary>The id under which the store knows a product: ours knows them as the design data does.</summary>
    public static string CorrectInApp(string id) => id;

    /// <summary>Gives every child back to the pool.</summary>
    public static void Clear(SceneObject parent)
    {
        for (var i = parent.ChildCount - 1; i >= 0; i--)
            Pool.RecycleInstance(parent.GetChild(i));
    }

    public static void SetActiveChildren(SceneObject parent, bool active)
    {
        foreach (var child in parent.Children)
            child.Active = active;
    }

    /// <summary>The alpha stays.</summary>
    public static void SetRgb(Renderer renderer, Color color) => renderer.Color = color.WithAlpha(renderer.Color.A);

    public static float GetAlpha(Renderer renderer) => renderer.Color.A;

    public static float SetAlpha(Renderer renderer, float alpha)
    {
        renderer.Color = renderer.Color.WithAlpha(alpha);
        return alpha;
    }

    public static void SetAlpha(Material material, float alpha) => material.Color = material.Color.WithAlpha(alpha);

    /// <summary>Reads "RRGGBB" and "RRGGBBAA"; what is missing at the end counts as full.</summary>
    public static Color ParseColor(string text)
    {
        return new Color(Channel(0), Channel(1), Channel(2), Channel(3));

        float Channel(int index) =>
            text.Length >= index * 2 + 2 ? ParseColorComponent(text[index * 2], text[index * 2 + 1]) : 1;
    }

    public static float ParseColorComponent(char first, char second) => (16 * GetHexValue(first) + GetHexValue(second)) / 255f;

    /// <summary>0 for what is no digit.</summary>
    public static int GetHexValue(char digit) => Math.Max("0123456789abcdef".IndexOf(char.ToLowerInvariant(digit)), 0);

    /// <summary>For text fields that take only Latin letters and digits: the character, or 0 to refuse it.</summary>
    public static char ValidateInput(string text, int index, char added) => char.IsAsciiLetterOrDigit(added) ? added : '\0';
}
