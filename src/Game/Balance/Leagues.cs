/*
 * Lists dated events and looks up an event's island by its index.
 */
using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;

namespace VazuZududuv.Balance;

/// <summary>When competitions begin, and on which islands.</summary>
public class Leagues
{
    public List<Event> Events = [];

    public class Event
    {
        [JsonProperty("StartTime")] public DateTime Start;
        [Key(KeyKind.Id)] public List<string> Islands = [];

        /// <summary>
        /// An index outside the list gives false and null, not an exception: with two islands, 0
        /// and 1 succeed, -1 and 2 fail.
        /// </summary>
        public bool TryGetIsland(int index, [NotNullWhen(true)] out string? island)
        {
            island = index >= 0 && index < Islands.Count ? Islands[index] : null;
            return island != null;
        }
    }
}
