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
        var index = Count == 1 ? 0 : Engine.Dice.Weighted(this, static item => item.Weight);
        value = index < 0 ? default : this[index].Value;
        return index >= 0;
    }
}
