/*
 * Carries one event value together with a tag that tells its kind. The implicit conversions let
 * callers put plain texts, numbers, flags or entities in an event's value list, and
 * Analytics.AddParam later reads the tag to send Int and Double as numbers and the rest as text.
 */
using System.Globalization;

namespace VazuZududuv;

public static partial class Analytics
{
    /// <summary>A value of an event: a text, a whole number or a real one.</summary>
    public readonly struct Source
    {
        public enum TypeEnum { Unknown, String, Int, Double }

        readonly string? _string;

        public Source(string? text) => (Type, _string) = (TypeEnum.String, text);

        public Source(long number) => (Type, Int) = (TypeEnum.Int, number);

        public Source(double number) => (Type, Double) = (TypeEnum.Double, number);

        public TypeEnum Type { get; }
        public long Int { get; }
        public double Double { get; }

        public static implicit operator Source(string? text) => new(text);
        public static implicit operator Source(int number) => new(number);
        public static implicit operator Source(long number) => new(number);
        public static implicit operator Source(double number) => new(number);
        /// <summary>
        /// A flag travels as the whole number 1 or 0, not as "True" or "False".
        /// </summary>
        public static implicit operator Source(bool flag) => new(flag ? 1 : 0);

        /// <summary>A thing goes by its id and level, a quest by the id of its definition.</summary>
        public static implicit operator Source(Entity entity) => new(
            entity.GetId() is { } id ? entity.Match(out Level level) ? $"{id}_{level.Value}" : id
            : entity.Match(out Quest quest) ? Game.Quests.GetQuestSettings(quest.Guid)?.ID
            : null);

        /// <summary>
        /// The invariant culture writes 1.5 with a point whatever the device's language. A null
        /// text and a default Source give an empty string, never null.
        /// </summary>
        public override string ToString() => Type switch
        {
            TypeEnum.Int => Int.ToString(CultureInfo.InvariantCulture),
            TypeEnum.Double => Double.ToString(CultureInfo.InvariantCulture),
            _ => _string ?? "",
        };
    }
}
