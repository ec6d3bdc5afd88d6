namespace LocalServer;

/// <summary>A rank in a clan. Its id is also its priority: 1 leads, and a larger number is a lower rank.</summary>
/// <param name="Leads">May edit the clan and change roles.</param>
/// <param name="KeepsTheDoor">May accept members and remove those of a lower rank.</param>
public sealed record ClanRole(long Id, string Title, bool Leads, bool KeepsTheDoor)
{
    public static readonly ClanRole Host = new(1, "host", true, true), Carver = new(2, "carver", false, true), Guest = new(3, "guest", false, false);
    public static readonly IReadOnlyList<ClanRole> All = [Host, Carver, Guest];

    public static ClanRole Of(long id) => All.FirstOrDefault(role => role.Id == id) ?? throw Refusal.BadRequest("role_id");

    public bool IsAbove(ClanRole other) => Id < other.Id;

    internal object Describe() => new
    {
        id = Id,
        title = Title,
        priority = Id,
        permissions = new { editData = Leads, changeRole = Leads, acceptMembership = KeepsTheDoor, cancelMembership = KeepsTheDoor },
    };
}
