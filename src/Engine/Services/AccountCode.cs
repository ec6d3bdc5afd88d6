using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>
/// Stands in for an account at a game service: a random code, too long to guess, that the player carries to another computer.
/// Its last signs check the others, so a slip of the hand is noticed and doesn't begin a new account.
/// </summary>
public static class AccountCode
{
    /// <summary>Without those that are easily taken for each other.</summary>
    const string Signs = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";

    const int RandomSigns = 22, CheckSigns = 3, GroupLength = 5;

    public static string Create() => Complete(RandomNumberGenerator.GetString(Signs, RandomSigns));

    /// <summary>The code in its usual form, however it was spaced and in whatever letter case; null when the text is none.</summary>
    public static string? Parse(string text)
    {
        var signs = string.Concat(text.Where(char.IsLetterOrDigit)).ToUpperInvariant();
        return signs.Length == RandomSigns + CheckSigns && Complete(signs[..RandomSigns]) is var code && code.Replace("-", "") == signs ? code : null;
    }

    static string Complete(string random)
    {
        var check = SHA256.HashData(Encoding.UTF8.GetBytes(random)).Take(CheckSigns).Select(static number => Signs[number % Signs.Length]);
        return string.Join('-', random.Concat(check).Chunk(GroupLength).Select(static group => new string(group)));
    }
}
