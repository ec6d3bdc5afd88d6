using Common;
using Engine;
using Flow;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>The texts of the worlds that were saved since the last upload.</summary>
    static readonly Dictionary<string, PooledMemoryStream> _saveStreams = [];

    /// <summary>Real seconds since the start at the last upload.</summary>
    static double lastUploadSeconds;

    /// <summary>Takes over the text; it goes to the server unless a newer one comes first.</summary>
    static void KeepForUpload(string worldName, PooledMemoryStream text)
    {
        if (_saveStreams.Remove(worldName, out var older))
            StreamsPool.Recycle(older);
        _saveStreams.Add(worldName, text);
    }

    static void ForgetUploads()
    {
        foreach (var (_, text) in _saveStreams)
            StreamsPool.Recycle(text);
        _saveStreams.Clear();
    }

    /// <summary>Sends the saves to the server when it is time to, or at once.</summary>
    public static void UploadSave(bool force)
    {
        if (Loading.IsReloading || !force && Time.SinceStartup - lastUploadSeconds < Server.UploadPeriod)
            return;
        if (_saveStreams.Count == 0)
            Server.PingServer();
        foreach (var (worldName, text) in _saveStreams)
        {
            text.Position = 0;
            Server.UploadSave(worldName, text, Guid.NewGuid().ToString());
            _saveStreams.Remove(worldName);
            StreamsPool.Recycle(text);
        }
        lastUploadSeconds = Time.SinceStartup;
    }

    /// <summary>Sends the player's picture and name.</summary>
    public static void UploadUserInfo()
    {
        HomeWorld.Singleton.Match(out PlayerName name);
        HomeWorld.Singleton.Match(out Avatar avatar);
        Server.UpdateUserInfo($"{avatar.AvatarGuid}:{avatar.FrameGuid}", name.Value ?? "");
    }
}
