using System.Text;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>
    /// The preference that is on from a reset to the first save of the new game. Until then nothing else on the disk would
    /// keep a start after a kill from taking the old game back from the server. Beside a save it doesn't count: the disk may
    /// have refused to switch it off.
    /// </summary>
    const string BeginsAnew = "beginsAnew";

    /// <summary>The next load begins a new game.</summary>
    static bool _reset;

    /// <summary>The last load found no save.</summary>
    static bool _isNew;

    /// <summary>What the player has to know, as soon as it can be shown.</summary>
    static readonly List<string> _messages = [];

    /// <summary>The message that was shown last.</summary>
    static string? _shownMessage;

    /// <summary>There is a save, and nothing of it can be read. The player says how to go on.</summary>
    public static bool IsSaveUnreadable { get; private set; }

    /// <summary>Fills the home world from its save, or begins a new game.</summary>
    public static void Load() => Load(_reset);

    /// <summary>True when a new game has begun.</summary>
    /// <param name="reset">Begins one although there is a save.</param>
    public static bool Load(bool reset)
    {
        LastInputTime = Time.LocalNow;
        FinishSaving();
        World? world = null;
        (_isNew, IsSaveUnreadable) = (false, false);
        if (!reset && !TryReadSave(HomeIslandName, out world))
        {
            IsSaveUnreadable = true;
            return false;
        }
        _isNew = world == null;
        _reset = false;
        world ??= LoadIslandFromBalance(HomeIslandName);

        // The world in play is replaced only now that the new one is whole.
        var old = HomeWorld;
        HomeWorld = CurrentWorld = world;
        CurrentWorldType = WorldType.Home;
        old?.Dispose();
        world.Log = _log;
        _log?.Clear();
        if (world.Singleton.Match(out GameTime time))
            _lastSaveTime = time.CurrentTime;
        Analytics.InitializePlayer(Server.SupportID, world.Singleton.Match(out PlayerLevel level) ? level : 0);
        return _isNew;
    }

    /// <summary>Begins a new game in place of one that can't be read. Its files stay, under other names.</summary>
    public static void LeaveUnreadableSave()
    {
        SaveFiles.KeepAside(HomeIslandName);
        foreach (var (name, _) in BalanceManager.IslandsBalance)
            SaveFiles.KeepAside(name);
        Reload(true);
    }

    /// <summary>Reads a world that is to be played; null when it has no save. False when it has one that can't be read.</summary>
    static bool TryReadSave(string name, out World? world)
    {
        world = null;
        try
        {
            using var save = OpenSave(name, out world, out var damaged);
            if (save == null)
            {
                if (damaged.Count > 0)
                    Analytics.Exception("public static bool Load: Can't load save: " + string.Join(", ", damaged));
                return damaged.Count == 0;
            }
            SaveFiles.Restore(name, save, damaged);
            if (damaged.Count > 0)
                TellPlayer("errors/older_save");
            if (name == HomeIslandName && LastSaveVersion == 0)
                LastSaveVersion = save.Auth?.Version ?? 0;

            // This build must not play on, and write over, what a newer one has saved.
            if (IsFromNewerBuild(save, world!))
                Server.SetNeedUpdate();
            return true;
        }
        catch (IOException exception)
        {
            Analytics.Exception("public static bool Load: Can't get Loading Stream: " + exception.Message);
            return false;
        }
    }

    /// <summary>Finds the best file from which the whole world can be read, and changes none.</summary>
    static SaveAuthData? OpenSave(string name, out World? world, out List<string> damaged)
    {
        World? whole = null;
        var found = SaveFiles.Open(name, out damaged, save =>
        {
            var read = new World(name);

            // What only a newer build understands is no damage.
            if (Flow.World.Deserialize(save.Data, read, Collections.Names) || IsFromNewerBuild(save, read))
                whole = read;
            else
                read.Dispose();
            return whole != null;
        });
        world = whole;
        return found;
    }

    static bool IsFromNewerBuild(SaveAuthData save, World world) => Math.Max(save.Auth?.Version ?? 0, world.Version) > Settings.Build.GetVersionInt();

    /// <summary>Shows a message as soon as there is a field to show it on, and those before it are read.</summary>
    public static void TellPlayer(string textID)
    {
        if (!_messages.Contains(textID))
            _messages.Add(textID);
    }

    static void ShowMessage()
    {
        if (_messages.Count == 0 || Gui == null)
            return;
        if (!IsErrorShown)
        {
            _shownMessage = _messages[0];
            ShowErrorMessage(Strings.Errors.Error, Strings.Get(_shownMessage), reload: false);
        }

        // What happens again while the player reads of it isn't told twice.
        if (_shownMessage != null)
            _messages.Remove(_shownMessage);
    }

    // ---- islands

    /// <summary>A look at an island as the player left it; null when there is nothing of it that can be read. The caller disposes of it.</summary>
    public static World? LoadIslandFromSave(string name)
    {
        FinishSaving();
        try
        {
            using var save = OpenSave(name, out var world, out _);
            return world;
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>The island as nobody has touched it yet.</summary>
    public static World LoadIslandFromBalance(string name)
    {
        var world = new World(name);
        // Half an island would become the player's for good.
        if (!Flow.World.Deserialize(ReadMap(name), world, Collections.Names))
            throw new InvalidDataException($"The map of \"{name}\" is damaged.");
        return world;
    }

    static byte[] ReadMap(string name) =>
        Encoding.UTF8.GetBytes(BalanceManager.ReadMapTextAssets(name).FirstOrDefault(Field.IsMap) ?? throw new InvalidDataException($"There is no map of \"{name}\" that can be read."));

    static World OpenIsland(string name)
    {
        if (!TryReadSave(name, out var world))
        {
            SaveFiles.KeepAside(name);
            TellPlayer("errors/island_lost");
        }
        return world ?? LoadIslandFromBalance(name);
    }

    /// <summary>Leaves the current world and goes to another.</summary>
    void LoadWorld(string worldName, WorldType worldType, World? world, SceneObject? view, bool unloadResources, bool isStart = false)
    {
        // First of all, so that the player stays where he is when there is nowhere to go.
        var next = worldType switch
        {
            WorldType.Island => OpenIsland(worldName),
            WorldType.Guest => world!,
            _ => HomeWorld,
        };

        // A start that begins on an island passes through the home world, but nobody has been there.
        if (!isStart)
            MarkVisitTime();
        var (previous, wasHome) = (CurrentWorld, CurrentWorldType == WorldType.Home);
        if (wasHome)
            RemoveHomeIslandPrefabView();
        else
            IslandsController.OnIslandLeft(previous);
        if (unloadResources)
            UnloadLazyResource();
        previous.OnLeave();
        AddressablesAtlasHelper.Instance?.Clear(previous.Name);
        Gui?.WindowManager.CloseAll();
        FieldView?.Gui?.OnWorldLeave();
        FieldView?.OnWorldLeave();
        if (unloadResources)
            UnloadLazyResource();

        // Events left in this world would count for its quests when the player comes back.
        Events.Clear();
        (CurrentWorld, CurrentWorldType) = (next, worldType);
        next.Log = _log;
        IslandWorld = next == HomeWorld ? null : next;
        if (!wasHome)
            previous.Dispose();
        if (worldType == WorldType.Island)
        {
            LoadSettings(next);
            InitializeSingleton(next);
            Quests.Initialize();
        }
        ToView(worldName, !wasHome, view);
        RememberLocation(worldName);
        Quests.CheckQuestsToStart();
        OnWorldLoaded();
        if (unloadResources)
            UnloadLazyResource();
    }

    /// <summary>Notes the island at which the next start begins.</summary>
    static void RememberLocation(string worldName)
    {
        foreach (var (entity, island) in HomeWorld.Group().Enumerate<Island>().ToList())
            if (island.Name == worldName)
                entity.Set(new LastLocation(worldName));
            else
                entity.Remove<LastLocation>();
    }

    // ---- names

    /// <summary>The current world's name for logs: "base" at home.</summary>
    public static string GetCurrentWorldName() => CurrentWorldType == WorldType.Home ? "base" : CurrentWorld.Name;

    /// <summary>What the server calls a world's save.</summary>
    public static string GetPackageByWorldName(string worldName) =>
        worldName == HomeIslandName ? "u_save/Save"
        : BalanceManager?.IslandsBalance.GetDescription(worldName) is { Package: { Length: > 0 } package } ? $"{package}/{worldName}"
        : $"u_island1/{worldName}";

    public static string GetWorldNameByPackage(string packageName) => packageName[(packageName.LastIndexOf('/') + 1)..];

    /// <summary>The saves that the server client keeps in step.</summary>
    static IReadOnlyList<string> GetPackageNamesToSync() =>
        [GetPackageByWorldName(HomeIslandName), .. BalanceManager.IslandsBalance.Settings.Keys.Select(GetPackageByWorldName)];

    // ---- deleting what is stored

    /// <summary>Deletes the home world's save, unless <paramref name="serverOnly"/>, and what the server client has stored.</summary>
    public static void DeleteSave(bool serverOnly)
    {
        FinishSaving();
        if (!serverOnly)
            SaveFiles.Delete(HomeIslandName);
        DeleteServerCache();
    }

    public static void DeleteServerCache() => TryDelete("Can't delete server files\n", static () =>
    {
        DeleteFile("uploading_versions.dat");
        DeleteDirectory("Server");
    });

    /// <summary>Deletes a file of the data folder, if it is there. Throws when the disk refuses.</summary>
    public static void DeleteFile(string fileName)
    {
        if (DataFolder.Has(fileName))
            File.Delete(DataFolder.PathOf(fileName));
    }

    /// <summary>Deletes a folder of the data folder with all that is in it, if it is there.</summary>
    public static void DeleteDirectory(string fileName)
    {
        if (Directory.Exists(DataFolder.PathOf(fileName)))
            Directory.Delete(DataFolder.PathOf(fileName), recursive: true);
    }

    static void TryDelete(string failure, Action delete)
    {
        try
        {
            delete();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(failure + exception.Message);
        }
    }

    /// <summary>The server client can't read what it had stored.</summary>
    public static void OnServerFilesCorrupted()
    {
        DeleteServerCache();
        Reload(true);
    }

    /// <summary>Deletes the saves and everything else that belongs to the player's game, except the login token.</summary>
    public static void CleanAllLocalData(bool keepAside = false)
    {
        foreach (var name in DataFolder.List(""))
        {
            if (!IsGameData(name) || name == TokenFile)
                continue;
            if (!keepAside)
                TryDelete("Can't delete PersistentData:\n", () => DeleteFile(name));
            else if (!name.Contains(DataFolder.Aside))
                DataFolder.KeepAside(name);
        }
        IsMegaCheat = false;
    }

    static bool IsGameData(string name) =>
        name.Contains(".json", StringComparison.OrdinalIgnoreCase) || name.EndsWith(".dat", StringComparison.OrdinalIgnoreCase);

    /// <summary>Deletes the player's game and all choices, then starts anew.</summary>
    /// <param name="beforeReloadAction">Says how the next start begins; without it, with a new game.</param>
    /// <param name="keepAside">The files stay in the data folder, under other names.</param>
    public static void Reset(Action? beforeReloadAction, bool keepAside = false)
    {
        // What is in memory must not come back with the last save before the reload.
        HomeWorld?.SetBlockSave();
        CurrentWorld?.SetBlockSave();
        FinishSaving();
        ForgetUploads();

        // A start that failed early has no server client.
        Server?.OnGameReset();
        CleanAllLocalData(keepAside);
        Preferences.DeleteAll();
        Preferences.Set(BeginsAnew, 1);

        // The choice of the full screen is gone with the others.
        if (Engine.Window.IsFullScreen)
            SetFullScreen(false);
        if (beforeReloadAction != null)
            beforeReloadAction();
        else
            _reset = true;
        Reload(true);
    }

    /// <summary>Gives an island back its first state.</summary>
    /// <param name="hard">
    /// Starts the game anew, too. Otherwise a player who stands on the island saves over it again, unless the caller blocks that.
    /// </param>
    public static void ResetIsland(string islandId, bool hard)
    {
        FinishSaving();
        var map = Common.StreamsPool.GetMemoryStream();
        map.Write(ReadMap(islandId));
        KeepForUpload(islandId, map);
        if (!hard)
        {
            WriteSave(islandId, map.Bytes, Settings.Build.GetVersionInt());
            return;
        }
        if (CurrentWorld.Name == islandId)
            CurrentWorld.SetBlockSave();
        SaveFiles.Delete(islandId);
        Server.OnGameReset();
        UploadSave(false);
        Reload(true);
    }
}
