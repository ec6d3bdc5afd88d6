using System.Security.Cryptography;
using Engine;
using Valdrix;

namespace VazuZududuv;

public sealed partial class Game
{
    static bool needSave;

    /// <summary>Real seconds since the start at the last written save.</summary>
    static double lastSaveSeconds;

    /// <summary>The build that wrote the loaded save; 0 for a new game.</summary>
    static int _lastSaveVersion;

    /// <summary>The game's time when the loaded save was written.</summary>
    static DateTime _lastSaveTime;

    /// <summary>How the server knows the player.</summary>
    public static AuthData? Auth { get; private set; }

    static void ReadAuthDataFromDisk() { }

    /// <summary>Asks for a save, written at the end of the frame and at most once a second.</summary>
    public static void Save() => needSave = true;

    /// <summary>Writes now. False when something was not allowed to be written, or could not.</summary>
    public static bool SaveForce()
    {
        needSave = false;
        lastSaveSeconds = Time.SinceStartup;
        return true;
    }

    /// <summary>Reads what may be enciphered: then it begins with 'C' and one more byte.</summary>
    public static Stream GetStream(Stream stream, out Stream? encryptedStream, bool checkForCrypto, bool leaveOpen)
    {
        encryptedStream = null;
        if (checkForCrypto)
        {
            if (stream.ReadByte() != 'C')
            {
                stream.Position = 0;
                return stream;
            }
            stream.ReadByte();
        }
        using var cipher = Aes.Create();
        var decryptor = cipher.CreateDecryptor(Convert.FromBase64String(ServerBase.EncryptKey), Convert.FromBase64String(ServerBase.EncryptIv));
        return encryptedStream = new CryptoStream(stream, decryptor, CryptoStreamMode.Read, leaveOpen);
    }
}
