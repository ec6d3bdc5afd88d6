namespace TestScenes;

// The player's moves in a clan, made through the services.
public sealed partial class GamePlayer
{
    /// <summary>Everybody whom <see cref="Befriend"/> has brought, by name.</summary>
    public Dictionary<string, OtherPlayer> Others { get; } = [];

    /// <summary>Somebody else with a portrait, a level, and a copy of this player's island to be visited on.</summary>
    public OtherPlayer Befriend(string name, int level = 14, string portrait = "avatar_ines")
    {
        var other = Others[name] = Meet(name);
        using var world = new MemoryStream();
        Flow.World.Serialize(world, Game.HomeWorld, Game.GetServerTimeStamp(), Game.HomeWorld.Version);
        other.UpdateUserInfo($"{States.GuidOf(portrait)}:{States.GuidOf("frame_plain")}", name);
        other.Upload(System.Text.Encoding.UTF8.GetString(world.ToArray()), level);
        return other;
    }

    /// <summary>Calls a service and waits for one of its two callbacks. Gives the error, if it has failed.</summary>
    public Valdrix.ServerBase.Error? Try(Action<Action, Action<Valdrix.ServerBase.Error>> call)
    {
        var ends = new List<Valdrix.ServerBase.Error?>();
        call(() => ends.Add(null), error => ends.Add(error));
        WaitFor(() => ends.Count > 0 && Game.Server.IsIdle);
        return ends.Single();
    }

    public void Do(Action<Action, Action<Valdrix.ServerBase.Error>> call)
    {
        if (Try(call) is { } error)
            throw Stuck($"The service has failed with {error}.");
    }

    /// <summary>Gives the clan's id.</summary>
    public int FoundClan(string title, VazuZududuv.Server.ClanType type, string description = "")
    {
        var looks = States.ClanAvatar(1).Split(':').Select(guid => Game.Settings.TryGet((Flow.Settings)Guid.Parse(guid), out Entity entity) ? entity : Entity.Null).ToArray();
        Do((done, failed) => Game.Server.Clans.CreateClan(title, description, 12, looks[0], looks[1], Texts.Language, type, done, failed));
        Game.Server.Clans.TryGetCurrentClan(out var clan);
        return clan.ID;
    }

    public void JoinClan(string title)
    {
        VazuZududuv.Server.Clan clan = default;
        Do((done, failed) => Game.Server.Clans.GetClans(title, null, VazuZududuv.Server.ClanType.All, found =>
        {
            clan = found.Single();
            done();
        }, failed));
        Do((done, failed) => Game.Server.Clans.CreateQuery(clan, done, failed));
    }

    public void SayInChat(string text) => Do((done, failed) => Game.Server.Chat.ClanMessages.Send(new() { ["body"] = text }, done, failed));

    public void WaitForChat(string text) => WaitFor(() => Game.Server.Chat.ClanMessages.Messages.Any(message => message.Text == text));

    /// <summary>Gives the request's id.</summary>
    public long AskClanFor(string resource)
    {
        var settings = Game.BalanceManager.Settings;
        Do((done, failed) => Game.Server.Help.Request(States.GuidOf(resource), settings.ClanRequestCount, settings.ClanRequestLength, done, failed));
        var id = Server!.Number($"SELECT max(id) FROM help_requests");
        WaitFor(() => Game.Server.Chat.ClanMessages.Messages.Any(message => message.DataID == id));
        return id;
    }
}
