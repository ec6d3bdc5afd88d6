namespace VazuZududuv;

/// <summary>How the server and other accounts know the player. Stands at the head of every save.</summary>
public sealed class AuthData
{
    public int Version;
    public string? ServerID;
    public string? ServerToken;
    public string? ServerSupportID;
    public long UserID;
    public string? FacebookID;
    public string? FacebookToken;
    public string? FacebookName;
    public string? AppleID;
    public string? AppleToken;
    public string? AppleName;
    public string? GoogleID;

    /// <summary>Saves get copied and handed on, so nothing in them may let somebody else log in.</summary>
    public AuthData WithoutSecrets()
    {
        var copy = (AuthData)MemberwiseClone();
        copy.ServerToken = copy.FacebookToken = copy.AppleToken = copy.GoogleID = null;
        return copy;
    }
}
