using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>Makes an island to look at out of another player's save. Nothing in it is believed before it was checked.</summary>
public static class GuestWorld
{
    /// <summary>Each many times what the fullest island has.</summary>
    const int LongestText = 4 << 20, MostEntities = 20_000, FarthestCell = 1000, HighestLevel = 100;

    /// <summary>Null for a save that this game can't show.</summary>
    public static World? Read(JToken save)
    {
        if (!IsKnown(save) || save.ToString(Formatting.None) is not { Length: <= LongestText } text)
            return Refuse("it is too large, or holds what this game doesn't know");
        var world = new World(Game.HomeIslandName);
        try
        {
            if (Flow.World.Deserialize(Encoding.UTF8.GetBytes(text), world, Collections.Names))
            {
                Game.LoadSettings(world);
                Game.InitializeSingleton(world);
                Strip(world);
                if (IsSound(world))
                    return world;
            }
        }
        catch (Exception exception)
        {
            Log.Warning(exception.Message);
        }
        world.Dispose();
        return Refuse("it makes no sense");
    }

    static World? Refuse(string reason)
    {
        Log.Warning($"A member's island isn't shown: {reason}.");
        return null;
    }

    static bool IsKnown(JToken save)
    {
        if ((save as JObject)?["objects"] is not JObject collections || !collections.PropertyValues().All(static entities => entities is JArray))
            return false;
        var entities = collections.PropertyValues().SelectMany(static entities => entities).ToList();
        return entities.Count <= MostEntities && entities.TrueForAll(static entity => entity is JObject components
            && components.Properties().All(static member => Flow.World.IsSavedMember(member.Name)));
    }

    /// <summary>What the host owns, has to do or is being taught is not the visitor's.</summary>
    static void Strip(World world)
    {
        foreach (var entity in world.Group<WithAny<Resource, Quest, Pet, TutorialComponent>>().Enumerate().ToList())
            entity.Destroy(imidiatly: true);

        // The visit begins where the host has last looked, unless that is nowhere.
        if (world.Singleton.Match(out CameraPosition camera) && !(camera.Position.Length() < FarthestCell))
            world.Singleton.Remove<CameraPosition>();
    }

    static bool IsSound(World world) =>
        Game.Settings.Assets.NecessaryBuildings.All(building => world.Buildings.TryGet(building.Guid, out Entity _))
        && world.Group().Enumerate<Position>().All(static found => found.Component1 is { x: > -FarthestCell and < FarthestCell, y: > -FarthestCell and < FarthestCell })
        && world.Group<Position>().Enumerate<Settings>().All(static found => Game.Settings.TryGet(found.Component1, out Entity _))
        && world.Group<Position>().Enumerate<Level>().All(static found => (int)found.Component1 is >= 0 and <= HighestLevel);
}
