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
        database.Run($"""
            CREATE TABLE IF NOT EXISTS used_tokens (id TEXT PRIMARY KEY, time INTEGER NOT NULL);
            CREATE INDEX IF NOT EXISTS used_tokens_by_time ON used_tokens (time)
            """);
    }

    public static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    public static string NewSecret() => RandomNumberGenerator.GetHexString(64, lowercase: true);

    /// <summary>Checks all that can be known before the body is there.</summary>
    public static async Task<Token> ReadAsync(HttpContext context, long now)
    {
        var token = await ReadAsync(context.Request.Headers.Authorization.ToString());
        var target = context.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget;
        if (token == null || Claim(token, "uri") != target || token.Id.Length == 0 || !long.TryParse(Claim(token, "iat"), out var time))
            throw new Refusal(401, "Bad token");
        return time >= now - Leeway && time <= now + Leeway ? new Token(Hash(token.Id)[..16], Hash(Claim(token, "key")), Claim(token, "hash")) : throw OutOfDate(now);
    }

    /// <param name="onlyReads">Its request changes nothing, and is answered on a full disk, too.</param>
    public void Use(Token token, byte[]? body, long now, bool onlyReads)
    {
        if (token.Body != (body == null ? "" : Convert.ToHexStringLower(SHA256.HashData(body))))
            throw new Refusal(401, "Bad token");
        if (!_database.Transact(() => TryUse(token, now), onlyReads: onlyReads))
            throw OutOfDate(now);
    }

    /// <summary>An honest client whose request was doubled on the way does the same as one whose clock is off: it signs anew.</summary>
    static Refusal OutOfDate(long now) => new(542, "Token out of date", new { server_time = now });

    /// <summary>Tokens go in the order in which they came, whatever time they name, because <see cref="Room"/> reckons their number by the first and the last.</summary>
    bool TryUse(Token token, long now)
    {
        _database.Forget("used_tokens", now - 2 * Leeway);
        return _database.Run($"INSERT OR IGNORE INTO used_tokens VALUES ({token.Id}, {now})") == 1;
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

/// <param name="Device">The hash of the key that has signed it.</param>
/// <param name="Body">The hash of the only body that it holds for.</param>
sealed record Token(string Id, string Device, string Body);
