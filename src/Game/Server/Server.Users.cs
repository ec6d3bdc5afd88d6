using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

// The public profiles that replies have brought along.
public partial class Server
{
    readonly Dictionary<long, User> usersIDCache = [];
    readonly Dictionary<string, User> usersCache = [];

    public void AddUserToCache(long id, User user) => usersIDCache[id] = user;

    public void AddUserToCache(User user) => usersCache[user.PublicId ?? ""] = user;

    public bool TryGetUserFromCache(long id, [NotNullWhen(true)] out User? user) => (user = Correct(usersIDCache.GetValueOrDefault(id))) != null;

    public bool TryGetUserFromCache(string publicID, [NotNullWhen(true)] out User? user) => (user = Correct(usersCache.GetValueOrDefault(publicID))) != null;

    /// <summary>The game knows its own player better than the server does.</summary>
    User? Correct(User? user)
    {
        if (user == null || PublicId.Length == 0 || user.PublicId != PublicId)
            return user;
        var player = Game.HomeWorld.Singleton;
        if (player.Match(out PlayerLevel level))
            user.UserLevel = level;
        if (player.Match(out Avatar avatar))
            user.Avatar = $"{avatar.AvatarGuid}:{avatar.FrameGuid}";
        if (player.Match(out PlayerName name))
            user.Name = name.Value;
        return user;
    }

    /// <summary>What players may know of each other.</summary>
    public sealed class User
    {
        [JsonProperty("user_level")] public int UserLevel;
        [JsonProperty("public_id")] public string? PublicId;
        [JsonProperty("lang")] public string? Language;
        [JsonProperty("name")] public string? Name;

        /// <summary>The Guids of portrait and frame, with a colon between them.</summary>
        [JsonProperty("avatar_key")] public string? Avatar;

        [JsonProperty("is_online")] public bool Online;
        [JsonProperty("t_online")] public long LastOnline;

        /// <summary>Reads a profile and keeps it by its public id. Without data it gives the one that is kept.</summary>
        public static User? Create(JToken? data, string publicId)
        {
            if (Create(data, 0) is not { } user)
                return publicId.Length > 0 && Game.Server.TryGetUserFromCache(publicId, out var known) ? known : null;
            Game.Server.AddUserToCache(user);
            return user;
        }

        /// <summary>Reads a profile and keeps it by this id, unless that is 0. Without data it gives the one that is kept.</summary>
        public static User? Create(JToken? data, long id)
        {
            if ((data as JObject)?.ToObject<User>() is not { } user)
                return id != 0 && Game.Server.TryGetUserFromCache(id, out var known) ? known : null;
            if (id != 0)
                Game.Server.AddUserToCache(id, user);
            return user;
        }
    }
}
