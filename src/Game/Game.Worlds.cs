using System.Text;
using Engine;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>The next load begins a new game.</summary>
    static bool _reset;

    /// <summary>The last load found no save.</summary>
    static bool _isNew;

    /// <summary>Fills the current world from its save, or begins a new game.</summary>
    public static void Load()
    {
        LastInputTime = Time.LocalNow;
        _isNew = true;
        Take(LoadIslandFromBalance(CurrentWorld.Name));
        _reset = false;
        _log?.Clear();
    }

    /// <summary>Puts a world that was read whole in the current one's place.</summary>
    static void Take(World world)
    {
        var old = CurrentWorld;
        if (CurrentWorldType == WorldType.Home)
            HomeWorld = world;
        else
            IslandWorld = world;
        CurrentWorld = world;
        world.Log = _log;
        old.Dispose();
    }

    /// <summary>Leaves the current world and goes to another.</summary>
    void LoadWorld(string worldName, WorldType worldType, World? world, SceneObject? view, bool unloadResources) { }

    public static World? LoadIslandFromSave(string name) => null;

    /// <summary>The island as nobody has touched it yet.</summary>
    public static World LoadIslandFromBalance(string name)
    {
        var text = BalanceManager.ReadMapTextAsset(name) ?? throw new InvalidDataException($"There is no map of \"{name}\".");
        var world = new World(name);
        Flow.World.Deserialize(Encoding.UTF8.GetBytes(text), world, Collections.Names);
        return world;
    }

    /// <summary>The current world's name for logs: "base" at home.</summary>
    public static string GetCurrentWorldName() => CurrentWorldType == WorldType.Home ? "base" : CurrentWorld.Name;

    /// <summary>The saves that the server client keeps in step.</summary>
    static IReadOnlyList<string> GetPackageNamesToSync() => [];

    /// <summary>Deletes everything that is kept about the player, then starts anew.</summary>
    public static void Reset(Action? beforeReloadAction) { }

    public static void ResetIsland(string islandId, bool hard) { }
}
