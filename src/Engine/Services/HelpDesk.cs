using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>Stands in for a help desk's chat. It checks the login as one would, but nobody sits behind it and nothing leaves the computer.</summary>
public sealed class HelpDesk
{
    HelpDesk(string signingKey) => SigningKey = signingKey;

    /// <summary>What logins are signed with.</summary>
    public string SigningKey { get; }

    /// <summary>Null without a channel. Without a key it makes one up, so that none has to come with the game.</summary>
    public static HelpDesk? Initialize(string channelId, string signingKey) =>
        channelId.Length == 0 ? null : new HelpDesk(signingKey.Length > 0 ? signingKey : RandomNumberGenerator.GetHexString(86));

    /// <summary>Gives who has logged in.</summary>
    /// <exception cref="InvalidOperationException">It isn't a user's token that was signed with the key.</exception>
    public (string Id, string Name) LogIn(string token)
    {
        if (token.Split('.') is [var header, var payload, var signature]
            && CryptographicOperations.FixedTimeEquals(Base64Url.DecodeFromChars(signature), HMACSHA256.HashData(Encoding.UTF8.GetBytes(SigningKey), Encoding.UTF8.GetBytes($"{header}.{payload}")))
            && JObject.Parse(Encoding.UTF8.GetString(Base64Url.DecodeFromChars(payload))) is var claims && (string?)claims["scope"] == "user")
            return ((string?)claims["external_id"] ?? "", (string?)claims["name"] ?? "");
        throw new InvalidOperationException("The help desk refuses the login.");
    }
}
