using System.Text;
using Valdrix;

namespace VazuZududuv;

/// <summary>Nothing goes to a server that somebody else runs before the player has been told what, and where to.</summary>
public static class SharedServerConsent
{
    const string FileName = "shared_server.txt";

    /// <summary>Null with the game's own server, and with none.</summary>
    public static string? Address =>
        ServerBase.Gateway is { IsShared: true } gateway ? gateway.Address : ServerSettings.Current.Domain is { Length: > 0 } domain ? domain : null;

    public static bool IsMissing => Address is { } address && Encoding.UTF8.GetString(DataFolder.Read(FileName) ?? []) != address;

    public static void Give()
    {
        if (IsMissing)
            DataFolder.Write(FileName, Encoding.UTF8.GetBytes(Address!));
    }
}
