namespace VazuZududuv;

public partial class Server
{
    // Not built yet.
    /// <summary>Competitions between players.</summary>
    public sealed class LeaguesService(Server client) : MicroService(client, "leagues")
    {
        public readonly BindingList<CompetitionData> competitions = new();
    }
}
