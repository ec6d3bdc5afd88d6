using System.Security.Cryptography;
using Valdrix;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>Asks for a save, written at the end of the frame and at most once a second.</summary>
    public static void Save() { }

    /// <summary>Writes now.</summary>
    public static void SaveForce() { }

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
