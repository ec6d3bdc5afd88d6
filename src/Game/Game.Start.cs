using Engine;
using Flow;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>
    /// Builds worlds, design data, sound and server client in the loading scene. False when all but the worlds was there
    /// already.
    /// </summary>
    public static bool Init()
    {
        if (_isLoaded)
        {
            InitWorlds();
            return false;
        }
        InitGameSettings(loadBalanceJson: true);
        InitWorlds();
        Sound?.Stop();
        Sound = new Sound();
        CreareServer();
        _isLoaded = true;
        return true;
    }

    public static void InitWorlds()
    {
        _log = new Flow.Log();
        Flow.World.DisposeAllWorlds();
        EntityListener.UnregisterAll();
        HomeWorld = new World(HomeIslandName) { Log = _log };
        CurrentWorld = HomeWorld;
        CurrentWorldType = WorldType.Home;
        Settings = new SettingsWorld(BalanceManager);
    }

    public static void InitGameSettings(bool loadBalanceJson)
    {
        if (BalanceManager != null)
            return;
        BalanceManager = new BalanceManager(loadBalanceFromAppData: false, loadBalanceJson, GetAbGroup(), withGlobalContainer: true);
    }

    public static AbGroupType GetAbGroup() =>
        Analytics.TryGetForceAbGroup(out var forced) ? forced
        : HomeWorld != null && HomeWorld.Singleton.Match(out AbGroup group) ? group.Group
        : AbGroupType.A;

    static void CreareServer() => Server = new Server(ProjectServerName, GetPackageNamesToSync());

    /// <summary>The world has changed or was loaded, and its view is up.</summary>
    public void OnWorldLoaded() { }
}
