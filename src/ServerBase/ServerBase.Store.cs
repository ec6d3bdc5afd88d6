using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Valdrix;

// The packages that the device holds, and in which version. All of it can be fetched again.
public abstract partial class ServerBase
{
    List<PackageInfo> _syncedPackages = [];

    /// <summary>What is kept here holds for one player on one server, and goes when either changes.</summary>
    protected string StoreFolder => _folder + "Server/";

    string PackagesFile => StoreFolder + "packages.json";

    public bool TryGetPackage(string name, [NotNullWhen(true)] out JObject? json)
    {
        json = null;
        if (DataFolder.Read(GetPackageFile(name)) is not { } file)
            return false;
        try
        {
            json = (ReadPackage(new MemoryStream(file)) ?? throw new InvalidDataException("The package is empty.")) as JObject;
        }
        catch (Exception exception) when (exception is CryptographicException || IsOfBadData(exception))
        {
            OnFilesCorrupted();
        }
        return json != null;
    }

    /// <summary>Deciphers a stored package from its first byte, reads its JSON and closes the stream.</summary>
    protected abstract JToken? ReadPackage(Stream file);

    /// <summary>Stores a package that the game has changed. The next start fetches the server's again.</summary>
    public void SetPackage(string name, JObject json)
    {
        if (_syncedPackages.Find(package => package.Name == name) is not { } held || !WritePackage(name, json))
            return;
        held.Version = "";
        SavePackages();
    }

    /// <summary>Names from the server become names of files.</summary>
    static bool IsPlainName(string name) => name is { Length: > 0 and <= 100 } and [not '.', ..] && name.All(sign => char.IsAsciiLetterOrDigit(sign) || sign is '_' or '-' or '.');

    string GetPackageFile(string name) => $"{StoreFolder}packages/{name}.json";

    bool WritePackage(string name, JToken json) => DataFolder.Write(GetPackageFile(name), Encipher(Encoding.UTF8.GetBytes(json.ToString(Formatting.None))));

    static byte[] Encipher(ReadOnlySpan<byte> plain)
    {
        using var cipher = CreateCipher();
        return cipher.EncryptCbc(plain, cipher.IV);
    }

    List<PackageInfo> LoadPackages()
    {
        try
        {
            return DataFolder.Read(PackagesFile) is { } file && Packing.Parse(file) is JArray list ? [.. list.Select(ReadPackageInfo).OfType<PackageInfo>()] : [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    void RememberVersion(PackageInfo package)
    {
        _syncedPackages.RemoveAll(held => held.FullName == package.FullName);
        _syncedPackages.Add(package);
        SavePackages();
    }

    void SavePackages() =>
        DataFolder.Jot(PackagesFile, [.. Encoding.UTF8.Preamble, .. Encoding.UTF8.GetBytes(JArray.FromObject(_syncedPackages, _jsonSerializer).ToString(Formatting.None))]);

    /// <summary>What was stored for another player says nothing about this one.</summary>
    void ClaimStore()
    {
        var (file, player) = (StoreFolder + "player", Encoding.UTF8.GetBytes(SupportID));
        var owner = DataFolder.Read(file);
        if (owner != null && owner.SequenceEqual(player))
            return;
        if (owner != null)
            DeletePackages();
        DataFolder.Write(file, player);
    }

    /// <summary>Forgets what was fetched and sent, so that this start fetches all that the player has.</summary>
    protected void FetchAllAgain()
    {
        DeletePackages();
        foreach (var package in GamePackages)
            ForgetUploads(package);
        ClaimStore();
    }

    protected void DeletePackages()
    {
        _syncedPackages = [];
        DataFolder.DeleteFolder(StoreFolder);
    }
}
