using System.Collections.ObjectModel;
using System.Diagnostics.CodeAnalysis;

namespace Flow;

/// <summary>Draws one of its values, each as often as its weight says.</summary>
public sealed class RandomList<T> : Collection<RandomList<T>.ValueWeight>
{
    const float LowestWeight = 0.00001f;

    public struct ValueWeight(T value, float weight)
    {
        public T Value { get; set; } = value;

        /// <summary>Above 0 whatever was given, so that every value comes up now and then.</summary>
        public float Weight
        {
            readonly get => float.IsFinite(field) && field > LowestWeight ? field : LowestWeight;
            set;
        } = weight;
    }

    public void Add(T value, float weight) => Add(new ValueWeight(value, weight));

    /// <summary>False when the list is empty.</summary>
    public bool TryGetRandom([MaybeNullWhen(false)] out T value)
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
