namespace VazuZududuv;

/// <summary>The words that several of the clans' dialogs show.</summary>
public static class ClanTexts
{
    public static string Role(Server.ClanRole? role) => role != null && Strings.TryGet("gui/clans/" + role.Tittle, out var name) ? name : "";

    /// <summary>Empty for somebody who isn't in the player's clan.</summary>
    public static string RoleOf(Server.User? user) => Game.Server.Clans.TryGetMember(user?.PublicId, out var member) ? Role(member.Role) : "";

    public static string Type(Server.ClanType type) => Strings.TryGet($"gui/clans/{type}", out var name) ? name : "";

    /// <summary>As the language calls itself; empty for one that the game doesn't speak.</summary>
    public static string Language(string? code) => Texts.GetIn(code ?? "", "common/language") ?? "";

    public static string Seats(int taken) => $"{taken}/{Game.Server.Clans.MaximumClanMembers}";
}
