using Newtonsoft.Json.Linq;

namespace TestScenes;

// What somebody else does in a clan, in the words that the game uses. Unless it is asked with Ask, a refusal throws.
public sealed partial class OtherPlayer
{
    /// <summary>Asks the server.</summary>
    public long MemberId => (long)Do("u_clan/ClanMember", "download", parameters: "self=1")["ClanMember"]![0]!["id"]!;

    public JObject Do(string collection, string action, object? data = null, string parameters = "") =>
        Ask(collection, action, data, parameters) is var (reply, error) && error == Error.None ? reply ?? [] : throw new InvalidOperationException($"{Name}, {action} {collection}: {error}");

    /// <summary>Gives the clan's id.</summary>
    public int Found(string title, Server.ClanType type = Server.ClanType.Free, int level = 12, string description = "", string? avatar = null)
    {
        var clan = new { title, description, lang = Texts.Language, info = new { level }, type = (int)type, avatar_key = avatar ?? States.ClanAvatar(0) };
        var id = (int)Do("u_clan/Clan", "create", clan)["id"]!;
        Listen($"clan.{id}");
        return id;
    }

    /// <summary>Enters a clan that is free, and asks any other. Gives the id of his membership or request.</summary>
    public long Join(int clan)
    {
        Listen($"clan.{clan}");
        return (long)Do("u_clan/ClanQuery", "create", new { clan_id = clan })["id"]!;
    }

    /// <summary>Accepts everybody who has asked.</summary>
    public void LetIn()
    {
        foreach (var query in Do("u_clan/ClanQuery", "download")["ClanQuery"]!)
            Do("u_clan/ClanQuery", "accept", new { id = query["id"] });
    }

    public void Say(string body) => Do("u_clan_chat/ClanMessage", "create", new { body });

    public void Announce(Server.ChatMessageType type, object? data = null) => Do("u_clan_chat/ClanMessage", "create", new { payload = new { type = (int)type, data } });

    /// <summary>Gives the request's id.</summary>
    public long AskFor(string resource, int count = 4)
    {
        TryGetTimeStamp(out var now);
        var id = (long)Do("u_clan_help_resource/Request", "create", new { object_root_name = resource, am_asked = count, t_end = now + 8 * 3600 })["id"]!;
        Announce(Server.ChatMessageType.Help, new { id });
        return id;
    }

    public void Give(long request, int amount = 1) => Do("u_clan_help_resource/Request", "donate", new { id = request, amount });

    public void Leave()
    {
        Do("u_clan/ClanMember", "delete", new { id = MemberId });
        Announce(Server.ChatMessageType.ClanLeave);
    }
}
