namespace VazuZududuv;

/// <summary>How the game reaches its server and its pages on the web, and how it enciphers what it stores.</summary>
public class ServerSettings : DataAsset
{
    public static ServerSettings Current => AddressableResources.LoadAsset<ServerSettings>("Settings/server") ?? new ServerSettings();

    /// <summary>A shared server, such as "https://example.org:5718". Without it and without a domain the game starts its own.</summary>
    [Field] public string Address { get; set; } = "";

    /// <summary>With the project's name they make the address of a hosted server: https://project-environment.domain</summary>
    [Field] public string Environment { get; set; } = "";
    [Field] public string Domain { get; set; } = "";

    /// <summary>Base64 texts of a key of 32 bytes and an initialisation vector of 16. With others, earlier saves can't be read.</summary>
    [Field] public string EncryptKey { get; set; } = "";
    [Field] public string EncryptIv { get; set; } = "";

    [Field] public string StoreUrl { get; set; } = "";
    [Field] public string PrivacyPolicy { get; set; } = "";
    [Field] public string TermsOfService { get; set; } = "";
    [Field] public string AccountDeletion { get; set; } = "";

    /// <summary>The spreadsheet that the server's texts are exported from.</summary>
    [Field] public string LocalizationTableID { get; set; } = "";
}
