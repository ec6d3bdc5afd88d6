using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>Who may join: everybody, whoever is accepted, or nobody. A search asks for <see cref="All"/>.</summary>
    public enum ClanType { All, Free, Confirm, Closed }

    public record struct Rating(long Power, long Stars, long Valor)
    {
        /// <param name="data">The record that it belongs to.</param>
        public Rating(JObject data) : this(Read(data, "power"), Read(data, "stars"), Read(data, "valor")) { }

        static long Read(JObject data, string key) => (long?)(data["rating_data"] as JObject)?[key] ?? 0;
    }

    public struct Clan(JObject data)
    {
        public readonly int ID = data.Plain("id", -1);
        public readonly string Tittle = (string?)data["title"] ?? "";
        public readonly string Description = (string?)data["description"] ?? "";

        /// <summary>The player level that it asks of its members.</summary>
        public readonly int Level = (int?)(data["info"] as JObject)?["level"] ?? 1;

        public readonly string Language = (string?)data["lang"] ?? "";

        /// <summary>The Guids of symbol and flag, with a colon between them.</summary>
        public readonly string Avatar = (string?)data["avatar_key"] ?? "";

        public readonly ClanType Type = (ClanType)((int?)data["type"] ?? 0);
        public int MembersCount = (int?)data["am_user"] ?? 0;
        public readonly Rating Rating = new(data);
        public readonly bool IsRequested = (bool?)data["is_requested"] ?? false;
    }
}
