using System.Diagnostics.CodeAnalysis;

namespace VazuZududuv;

public partial class Server
{
    // Not built yet.
    public sealed class VisitService(Server client) : MicroService(client, "visit");

    // Not built yet.
    public sealed class ChatService(Server client) : MicroService(client, "chat");

    // Not built yet.
    /// <summary>Competitions between players.</summary>
    public sealed class LeaguesService(Server client) : MicroService(client, "leagues")
    {
        public readonly BindingList<CompetitionData> competitions = new();
    }

    public sealed record ClanInfo(string Tittle, string Avatar);

    // Not built yet.
    public sealed class ClansService(Server client) : MicroService(client, "clans")
    {
        public ClanInfo? CurrentClan { get; set; }

        public bool TryGetCurrentClan([NotNullWhen(true)] out ClanInfo? clan) => (clan = CurrentClan) != null;

        protected override void OnInitialize(Action onSuccess, Action<Error> onFailed) => onFailed(Error.None);
    }

    // Not built yet.
    /// <summary>Resources that clan members send each other.</summary>
    public sealed class HelpService(Server client) : MicroService(client, "help")
    {
        /// <summary>Answers to the player's own requests.</summary>
        public List<object> Responses { get; } = [];
    }
}
