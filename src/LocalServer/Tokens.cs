using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;

namespace LocalServer;

/// <summary>Checks the token that every request bears: signed with the key that it carries, for this path and body, lately, and used once.</summary>
sealed class Tokens
{
    /// <summary>Seconds by which a token's time may differ from the server's.</summary>
    const int Leeway = 120;

    readonly Database _database;

    public Tokens(Database database)
    {
        _database = database;
        database.Run($"CREATE TABLE IF NOT EXISTS used_tokens (id TEXT PRIMARY KEY, time INTEGER NOT NULL)");
    }

    public static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    public static string NewSecret() => RandomNumberGenerator.GetHexString(64, lowercase: true);

    /// <summary>Gives the hash of the sender's key.</summary>
    public async Task<string> CheckAsync(HttpContext context, byte[]? body, long now)
    {
        var token = await ReadAsync(context.Request.Headers.Authorization.ToString());
        var (target, hash) = (context.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget, body == null ? "" : Convert.ToHexStringLower(SHA256.HashData(body)));
        if (token == null || Claim(token, "uri") != target || Claim(token, "hash") != hash || token.Id.Length is 0 or > 64 || !long.TryParse(Claim(token, "iat"), out var time))
            throw new Refusal(401, "Bad token");

        // An honest client whose request was doubled on the way does the same as one whose clock is off: it signs anew.
        if (time < now - Leeway || time > now + Leeway || !_database.Transact(() => TryUse(token.Id, time, now)))
            throw new Refusal(542, "Token out of date", new { server_time = now });
        return Hash(Claim(token, "key"));
    }

    bool TryUse(string id, long time, long now)
    {
        _database.Run($"DELETE FROM used_tokens WHERE time < {now - Leeway}");
        return _database.Run($"INSERT OR IGNORE INTO used_tokens VALUES ({id}, {time})") == 1;
    }

    static string Claim(JsonWebToken token, string name) => token.TryGetClaim(name, out var claim) ? claim.Value : "";

    /// <summary>Null unless its own key has signed it.</summary>
    static async Task<JsonWebToken?> ReadAsync(string authorization)
    {
        if (authorization.Split(' ') is not ["Bearer", var text])
            return null;
        try
        {
            var token = new JsonWebToken(text);
            using var key = ECDsa.Create();
            key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(Claim(token, "key")), out _);
            var result = await new JsonWebTokenHandler().ValidateTokenAsync(token, new TokenValidationParameters
            {
                IssuerSigningKey = new ECDsaSecurityKey(key),
                ValidAlgorithms = [SecurityAlgorithms.EcdsaSha256],
                CryptoProviderFactory = new CryptoProviderFactory { CacheSignatureProviders = false },
                ValidateIssuer = false,
                ValidateAudience = false,
                ValidateLifetime = false,
            });
            return result.IsValid ? token : null;
        }
        catch (Exception exception) when (exception is ArgumentException or FormatException or CryptographicException or SecurityTokenException or NotSupportedException)
        {
            return null;
        }
    }
}
