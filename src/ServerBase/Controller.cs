using System.Security.Cryptography;
using Engine;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;
using Newtonsoft.Json;

namespace Valdrix;

/// <summary>
/// What a server knows this installation by: a random id and a key pair, made at the first start and kept in a file that
/// only its user can read. Nothing about the machine goes into either.
/// </summary>
public sealed class Controller
{
    readonly ECDsa _key = CreateKey();
    readonly Lock _signing = new();
    readonly byte[] _publicKey;

    /// <exception cref="CryptographicException">This system can't make the key. Some say it with a <see cref="PlatformNotSupportedException"/>.</exception>
    public Controller(string fileName)
    {
        if (!TryRead(fileName, out var id))
        {
            id = Guid.NewGuid();
            _key.GenerateKey(ECCurve.NamedCurves.nistP256);
            DataFolder.Write(fileName, [.. id.ToByteArray(), .. _key.ExportPkcs8PrivateKey()], isSecret: true);
        }
        InstallId = id.ToString();
        _publicKey = _key.ExportSubjectPublicKeyInfo();
    }

    /// <summary>A test puts one here that fails, as some systems do.</summary>
    internal static Func<ECDsa> CreateKey { get; set; } = ECDsa.Create;

    public string InstallId { get; }

    public byte[] GetPublicKey() => _publicKey;

    /// <summary>The token of one transfer. It carries the public key, and is good for no other path, body or time. Works on any thread.</summary>
    public string GetJWT(string iat, string jti, string uri, string? hash)
    {
        var claims = JsonConvert.SerializeObject(new { iat = long.Parse(iat), jti, uri, hash, key = Convert.ToBase64String(_publicKey) });
        var credentials = new SigningCredentials(new ECDsaSecurityKey(_key), SecurityAlgorithms.EcdsaSha256)
        {
            CryptoProviderFactory = new CryptoProviderFactory { CacheSignatureProviders = false },
        };
        lock (_signing)
            return new JsonWebTokenHandler { SetDefaultTimesOnTokenCreation = false }.CreateToken(claims, credentials);
    }

    bool TryRead(string fileName, out Guid id)
    {
        const int idLength = 16;
        id = default;
        if (DataFolder.Read(fileName) is not { } file)
            return false;
        try
        {
            id = new Guid(file.AsSpan(0, idLength));
            _key.ImportPkcs8PrivateKey(file.AsSpan(idLength), out _);
            return true;
        }
        catch (Exception exception) when (exception is CryptographicException or ArgumentException)
        {
            Log.Warning($"\"{fileName}\" is damaged; this installation gets a new key.");
            DataFolder.KeepAside(fileName);
            return false;
        }
    }
}
