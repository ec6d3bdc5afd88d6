using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;
using Common;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>The texts of the worlds that were saved since the last upload.</summary>
    static readonly Dictionary<string, PooledMemoryStream> _saveStreams = [];

    /// <summary>Real seconds since the start at the end of the last upload.</summary>
    static double lastUploadSeconds;

    /// <summary>
    /// Takes over the text; it goes to the server unless a newer one comes first. A world that was only left open has nothing
    /// that the server lacks, or its player would be asked to choose after playing on another computer.
    /// </summary>
    static void KeepForUpload(string worldName, PooledMemoryStream text, bool isPlayed = true)
    {
        ForgetUpload(worldName);
        _saveStreams.Add(worldName, text);
        if (isPlayed)
            Server.MarkUnsent(worldName);
    }

    /// <summary>Takes up the islands whose saves never reached the server. The home world is saved again soon in any case.</summary>
    public static void KeepUnsentIslands()
    {
        foreach (var (name, _) in BalanceManager.IslandsBalance)
        {
            if (_saveStreams.ContainsKey(name) || !DataFolder.Has(SaveFiles.NameOf(name)) || Server.IsSent(name))
                continue;
            FinishSaving();
            try
            {
                using var save = SaveFiles.Open(name, out _);
                if (save == null)
                    continue;
                var text = StreamsPool.GetMemoryStream();
                text.Write(JsonMarshal.GetRawUtf8Value(save.Data));
                KeepForUpload(name, text);
            }
            catch (IOException exception)
            {
                Log.Warning($"The save of \"{name}\" can't be sent: {exception.Message}");
            }
        }
    }

    static void ForgetUpload(string worldName)
    {
        if (_saveStreams.Remove(worldName, out var text))
            StreamsPool.Recycle(text);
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
        if (Loading.IsReloading || !Server.CanUpload)
            return;
        if (Server.IsUploading)
            lastUploadSeconds = Time.SinceStartup;
        if (!force && Time.SinceStartup - lastUploadSeconds < Server.UploadPeriod)
            return;
        if (_saveStreams.Count == 0)
            Server.PingServer();
        foreach (var (worldName, text) in _saveStreams.ToArray())
        {
            _saveStreams.Remove(worldName);
            text.Position = 0;
            Server.UploadSave(worldName, text, Guid.NewGuid().ToString());
            StreamsPool.Recycle(text);
        }
        lastUploadSeconds = Time.SinceStartup;
    }

    /// <summary>
    /// Takes a world's save from the server; false when the one that is stored here is newer, was never sent, and stays. What is in memory of
    /// that world is out of date then, and is not saved any more.
    /// </summary>
    /// <param name="version">The build that wrote it.</param>
    /// <exception cref="IOException">The disk has refused, and the stored one stays.</exception>
    public static bool Save(string worldName, int version, JToken save)
    {
        if (FindWorldName(worldName) is not { } name)
        {
            Log.Error($"The server has a save of \"{worldName}\", which is no island.");
            return false;
        }
        FinishSaving();
        try
        {
            using var sent = ReadSent(name, save);
            if (IsStump(name, JsonMarshal.GetRawUtf8Value(sent.Data)))
            {
                Analytics.Exception("Too small save stream on server");
                return false;
            }
            using var stored = SaveFiles.Open(name, out _);
            if (stored != null && !MakeWay(name, stored, sent))
                return false;
            if (!WriteSave(name, JsonMarshal.GetRawUtf8Value(sent.Data), version))
                throw new IOException($"The save of \"{name}\" can't be replaced.");
        }
        catch (InvalidDataException exception)
        {
            Log.Error($"The server's save of \"{name}\" can't be taken: {exception.Message}");
            return false;
        }
        ForgetUpload(name);
        Server.MarkSent(name);
        var replaced = name == HomeIslandName ? HomeWorld : CurrentWorld;
        if (replaced.Name == name && replaced.Loaded)
            replaced.SetBlockSave();
        return true;
    }

    /// <summary>False when the stored save stays. Whichever of the two may hold something that the other lacks is put aside.</summary>
    static bool MakeWay(string name, SaveAuthData stored, SaveAuthData sent)
    {
        var isOlder = IsOlder(sent.Data, stored.Data);
        if (Server.IsSent(name))
        {
            if (isOlder)
                KeepAside(name, stored);
            return true;
        }
        KeepAside(name, isOlder ? sent : stored);
        TellPlayer("errors/two_copies");
        return !isOlder;
    }

    /// <summary>Keeps a save of the server's that the player doesn't go on with.</summary>
    public static void KeepAside(string worldName, JToken save)
    {
        if (FindWorldName(worldName) is not { } name)
            return;
        using var sent = ReadSent(name, save);
        KeepAside(name, sent);
    }

    static void KeepAside(string name, SaveAuthData save)
    {
        var file = Pack(JsonMarshal.GetRawUtf8Value(save.Data), Settings.Build.GetVersionInt());
        var isWritten = AsideSaves.Write(name, file.Bytes);
        StreamsPool.Recycle(file);
        if (!isWritten)
            throw new IOException($"A save of \"{name}\" can't be put aside.");
    }

    public static bool IsOlderThanStored(string name, JToken save)
    {
        FinishSaving();
        using var sent = ReadSent(name, save);
        using var stored = SaveFiles.Open(name, out _);
        return stored != null && IsOlder(sent.Data, stored.Data);
    }

    /// <summary>A name from the server becomes a file's name only when there is such a world.</summary>
    static string? FindWorldName(string worldName) =>
        worldName.Equals(HomeIslandName, StringComparison.OrdinalIgnoreCase) ? HomeIslandName : BalanceManager.IslandsBalance.GetDescription(worldName)?.Name;

    static SaveAuthData ReadSent(string name, JToken save) => SaveAuthData.Read(name, Encoding.UTF8.GetBytes(save.ToString(Newtonsoft.Json.Formatting.None)));

    /// <summary>The text of what is in memory, without the numbers by which any two saves differ.</summary>
    static byte[] DescribeWorlds()
    {
        using var text = new MemoryStream();
        foreach (var world in new[] { HomeWorld, CurrentWorld }.Distinct())
        {
            var (buffer, number) = (StreamsPool.GetMemoryStream(), world.IncrementalVersion);
            Flow.World.Serialize(buffer, world, 0, world.Version);
            world.IncrementalVersion = number;
            text.Write(buffer.Bytes);
            StreamsPool.Recycle(buffer);
        }
        return text.ToArray();
    }

    /// <summary>Compares two saves by their running numbers or, where one has none, by their times.</summary>
    static bool IsOlder(JsonElement save, JsonElement other)
    {
        var (number, otherNumber) = (Read(save, "IncrementalVersion"), Read(other, "IncrementalVersion"));
        return number > 0 && otherNumber > 0 ? number < otherNumber : Read(save, "Time") < Read(other, "Time");

        static long Read(JsonElement save, string key) => save.TryGetProperty(key, out var value) && value.TryGetInt64(out var number) ? number : 0;
    }

    /// <summary>Sends the player's picture and name.</summary>
    public static void UploadUserInfo()
    {
        HomeWorld.Singleton.Match(out PlayerName name);
        HomeWorld.Singleton.Match(out Avatar avatar);
        Server.UpdateUserInfo($"{avatar.AvatarGuid}:{avatar.FrameGuid}", name.Value ?? "");
    }
}
