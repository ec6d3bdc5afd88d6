using System.Collections.ObjectModel;

namespace Flow;

/// <summary>Draws one of its values, each as often as its weight says.</summary>
public sealed class RandomList<T> : Collection<RandomList<T>.ValueWeight>
{
    const float LowestWeight = 0.00001f;

    /// <summary>Its weight is above 0 whatever was given, so that every value comes up now and then.</summary>
    public readonly record struct ValueWeight(T Value, float Weight)
    {
        public float Weight { get; } = float.IsFinite(Weight) && Weight > LowestWeight ? Weight : LowestWeight;
    }

    public void Add(T value, float weight) => Add(new ValueWeight(value, weight));

    /// <summary>False when the list is empty.</summary>
    public bool TryGetRandom(out T? value)
    {
        value = Count == 0 ? default : Draw().Value;
        return Count > 0;
    }

    ValueWeight Draw()
    {
        if (Count == 1)
            return this[0];
        var total = 0f;
        foreach (var item in this)
            total += item.Weight;
        var drawn = Engine.Dice.Float(0, total);
        var sum = 0f;
        foreach (var item in this)
        {
            sum += item.Weight;
            if (drawn < sum)
                return item;
        }
        return this[Count - 1];
    }
}
