using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Common;
using Newtonsoft.Json;
using Valdrix;

namespace VazuZududuv;

// Saves are put together at the end of a frame and written by another thread, so that no frame waits for the disk.
public sealed partial class Game
{
    /// <summary>Bytes. Even a new game's home world is far longer.</summary>
    public const int MinimumSaveLength = 1024;

    const string TokenFile = "tkn.dat";

    /// <summary>Seconds between two saves that were only asked for.</summary>
    const double SavePeriod = 1;

    /// <summary>Seconds after which a save comes unasked, so that no crash takes more than that.</summary>
    const double LongestUnsaved = 30;

    static bool needSave;

    /// <summary>Real seconds since the start at the last save.</summary>
    static double lastSaveSeconds;

    /// <summary><see cref="LastInputTime"/> at the last save. As long as they are the same, the player has done nothing since.</summary>
    static DateTime _savedInputTime;

    /// <summary>The game's time when the loaded save was written.</summary>
    static DateTime _lastSaveTime;

    /// <summary>The save that is being written. It hands its files back when the disk has them.</summary>
    static Task<List<(string World, PooledMemoryStream File)>>? _writing;

    /// <summary>The disk refused the last save.</summary>
    static bool _isDiskRefusing;

    /// <summary>The server said that it doesn't know the stored account any more.</summary>
    static bool _authCorruptedFlag;

    /// <summary>How the server knows the player.</summary>
    public static AuthData? Auth { get; private set; }

    /// <summary>The build that wrote the loaded save; 0 for a new game.</summary>
    public static int LastSaveVersion { get; private set; }

    /// <summary>What the player does now will be lost.</summary>
    public static bool IsNotSaving => IsException || _isDiskRefusing || HomeWorld is { BlockSave: true };

    /// <summary>
    /// Asks for a save at the end of the frame. It comes at most once a second, and while a tutorial runs it waits: its steps
    /// can't be taken up in the middle.
    /// </summary>
    public static void Save() => needSave = true;

    /// <summary>Writes now, whatever runs, and waits for the disk. False when nothing was written.</summary>
    public static bool SaveForce()
    {
        FinishSaving();
        return BeginSaving(withIsland: true) && FinishSaving();
    }

    /// <summary>As <see cref="SaveForce"/>, but the save of the island that the player is on stays as it is.</summary>
    public static bool SaveHome()
    {
        FinishSaving();
        return BeginSaving(withIsland: false) && FinishSaving();
    }

    /// <summary>Runs at the end of each frame, and begins a save that is due.</summary>
    static void StepSaving()
    {
        ShowMessage();
        if (_writing is { IsCompleted: true })
            FinishSaving();
        needSave |= Time.SinceStartup - lastSaveSeconds > LongestUnsaved;
        if (needSave && _writing == null && Time.SinceStartup - lastSaveSeconds > SavePeriod && Tutorial?.IsTutorialActive() != true)
            BeginSaving(withIsland: true);
    }

    static bool BeginSaving(bool withIsland)
    {
        lastSaveSeconds = Time.SinceStartup;

        // An island's save belongs to the home world's, which has what the player took from it. Neither goes on alone.
        if (IsException || !_isInitialized || HomeWorld is not { Loaded: true, BlockSave: false } || Server.IsNeedUpdate || Loading.IsTakenOver)
            return false;
        if (!ValidateNecessaryBuildings(HomeWorld, HomeIslandName, checkComponents: true))
            return false;
        if (CurrentWorldType != WorldType.Guest)
            Camera?.SavePosition();
        HomeWorld.Singleton.Set(GameTime);
        List<(string, PooledMemoryStream)> files = [Pack(HomeWorld)];
        if (withIsland && CurrentWorldType == WorldType.Island && !CurrentWorld.BlockSave)
            files.Add(Pack(CurrentWorld));
        needSave &= !withIsland;
        if (withIsland)
            _savedInputTime = LastInputTime;
        _writing = Task.Run(() =>
        {
            SaveFiles.Write(files);
            return files;
        });
        return true;
    }

    /// <summary>Waits for the disk. False, after a word to the player, when it refused.</summary>
    static bool FinishSaving()
    {
        if (_writing is not { } writing)
            return true;
        _writing = null;
        var wasRefusing = _isDiskRefusing;
        try
        {
            foreach (var (_, file) in writing.GetAwaiter().GetResult())
                StreamsPool.Recycle(file);
            _isDiskRefusing = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The game can't be saved: {exception.Message}");
            needSave = _isDiskRefusing = true;
            if (!wasRefusing)
                TellPlayer("errors/disk");
        }
        if (!_isDiskRefusing && Preferences.GetInt(BeginsAnew) > 0)
            Preferences.Set(BeginsAnew, 0);
        return !_isDiskRefusing;
    }

    /// <summary>Goes back to the state in which a process starts.</summary>
    static void ForgetSaves()
    {
        FinishSaving();
        ForgetUploads();
        _messages.Clear();
        (needSave, _isDiskRefusing, _shownMessage) = (false, false, null);
        (Auth, _authCorruptedFlag, _reset, IsSaveUnreadable) = (null, false, false, false);
    }

    /// <summary>Puts the world into the form of its file, and keeps its text for the next upload.</summary>
    static (string Name, PooledMemoryStream File) Pack(World world)
    {
        var text = StreamsPool.GetMemoryStream();
        Flow.World.Serialize(text, world, GetServerTimeStamp(), world.Version);
        Check(text.Bytes);
        if (IsStump(world.Name, text.Bytes))
            throw new InvalidDataException("Too small save stream");
        var file = Pack(text.Bytes, Settings.Build.GetVersionInt());
        if (IsStump(world.Name, file.Bytes))
            throw new InvalidDataException("Too small byte stream");
        KeepForUpload(world.Name, text, isPlayed: LastInputTime != _savedInputTime);
        return (world.Name, file);
    }

    /// <summary>Too short to be the world's save. Only the home world has a least length: little is left of an island that is cleared.</summary>
    internal static bool IsStump(string worldName, ReadOnlySpan<byte> save) => worldName == HomeIslandName && save.Length < MinimumSaveLength;

    /// <summary>Throws for a text that is no JSON, so that it never replaces a good save.</summary>
    static void Check(ReadOnlySpan<byte> json)
    {
        var reader = new Utf8JsonReader(json);
        while (reader.Read())
        {
        }
    }

    static PooledMemoryStream Pack(ReadOnlySpan<byte> world, int version)
    {
        Auth ??= new AuthData();
        (Auth.Version, Auth.ServerSupportID, Auth.UserID) = (version, Server.SupportID, Server.UserId);

        var file = StreamsPool.GetMemoryStream();
        file.Write("CR"u8);
        using var stream = CreateCryptoStream(file, leaveOpen: true);
        stream.Write(Encoding.UTF8.Preamble);
        stream.Write("{\"auth\":"u8);
        stream.Write(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(Auth.WithoutSecrets())));
        stream.Write(", \"data\":"u8);
        stream.Write(world);
        stream.Write("}"u8);
        return file;
    }

    /// <summary>Makes a text the save of a world that isn't taken from memory. False, with the reason in the log, when the disk refuses.</summary>
    static bool WriteSave(string name, ReadOnlySpan<byte> world, int version)
    {
        var file = Pack(world, version);
        try
        {
            SaveFiles.Write([(name, file)]);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The save of \"{name}\" can't be written: {exception.Message}");
            return false;
        }
        finally
        {
            StreamsPool.Recycle(file);
        }
    }

    // ---- ciphers

    /// <summary>Enciphers what is written to it.</summary>
    public static CryptoStream CreateCryptoStream(Stream stream, bool leaveOpen)
    {
        using var cipher = ServerBase.CreateCipher();
        return new CryptoStream(stream, cipher.CreateEncryptor(), CryptoStreamMode.Write, leaveOpen);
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
        using var cipher = ServerBase.CreateCipher();
        return encryptedStream = new CryptoStream(stream, cipher.CreateDecryptor(), CryptoStreamMode.Read, leaveOpen);
    }

    /// <summary>Reads JSON from what may be enciphered; see <see cref="GetStream"/>. Texts that look like dates stay as they are.</summary>
    public static T? ReadStream<T>(Stream stream, out Stream? encryptedStream, bool checkForCrypto, bool leaveOpen)
    {
        using var text = new StreamReader(GetStream(stream, out encryptedStream, checkForCrypto, leaveOpen), Encoding.UTF8, leaveOpen: leaveOpen);
        using var reader = new JsonTextReader(text) { DateParseHandling = DateParseHandling.None };
        return new Newtonsoft.Json.JsonSerializer().Deserialize<T>(reader);
    }

    // ---- the player's account at the server

    /// <summary>Takes the account from the home world's save.</summary>
    static void ReadAuthDataFromDisk()
    {
        AsideSaves.FinishMoving();
        SaveFiles.Recover();
        var isForgotten = _authCorruptedFlag;
        _authCorruptedFlag = false;
        if (!DataFolder.Has(SaveFiles.NameOf(HomeIslandName)))
        {
            DeleteServerCache();
            CommonSaves.Clear();
        }
        List<string> damaged = [];
        using var save = isForgotten ? null : SaveFiles.Open(HomeIslandName, out damaged);
        if (damaged.Count > 0)
            CrashReports.Record("void Game::Init: [Exception 1] " + string.Join(", ", damaged));
        Auth = save?.Auth;
        if (Auth != null && ReadAuthToken() is { Length: > 0 } token)
            Auth.ServerToken = token;
    }

    public static void OnAuthChanged(string serverId, string serverToken, string supportId, long userId)
    {
        Auth ??= new AuthData();
        (Auth.ServerID, Auth.ServerToken, Auth.ServerSupportID, Auth.UserID) = (serverId, serverToken, supportId, userId);
        WriteAuthToken(serverToken);
    }

    /// <summary>The server doesn't accept the account; the next start makes a new one.</summary>
    public static void OnAuthCorrupted()
    {
        _authCorruptedFlag = true;
        Auth = new AuthData { GoogleID = Auth?.GoogleID };
    }

    /// <summary>The login token has a file of its own, which a reset leaves alone.</summary>
    public static void WriteAuthToken(string authToken) => SecretFile.Write(TokenFile, authToken);

    /// <summary>Empty when there is none that can be read.</summary>
    public static string ReadAuthToken() => SecretFile.Read(TokenFile) ?? "";
}
