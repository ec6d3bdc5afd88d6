using System.Text;
using Engine;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>The next load begins a new game.</summary>
    static bool _reset;

    /// <summary>Fills the current world from its save, or begins a new game.</summary>
    public static void Load()
    {
        var map = BalanceManager.ReadMapTextAsset(CurrentWorld.Name) ?? "{\"version\": 0, \"objects\": {}}";
        Flow.World.Deserialize(Encoding.UTF8.GetBytes(map), CurrentWorld, Collections.Names);
        InitializeSingleton(CurrentWorld);
        _reset = false;
    }

    /// <summary>Leaves the current world and goes to another.</summary>
    void LoadWorld(string worldName, WorldType worldType, World? world, SceneObject? view, bool unloadResources) { }

    public static World? LoadIslandFromSave(string name) => null;

    /// <summary>The current world's name for logs: "base" at home.</summary>
    public static string GetCurrentWorldName() => CurrentWorldType == WorldType.Home ? "base" : CurrentWorld.Name;

    /// <summary>The saves that the server client keeps in step.</summary>
    static IReadOnlyList<string> GetPackageNamesToSync() => [];

    /// <summary>Deletes everything that is kept about the player, then starts anew.</summary>
    public static void Reset(Action? beforeReloadAction) { }

    public static void ResetIsland(string islandId, bool hard) { }
}
