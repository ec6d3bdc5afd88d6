using System.Runtime.CompilerServices;

namespace VazuZududuv;

public static class EntityExtension
{
    public static string? GetId(this Entity entity) => entity.Match(out ID id) ? id.Value : null;

    /// <summary>Destroys the entity, unless it is one of the buildings without which no game can go on: then false.</summary>
    public static bool SafeDestroy(
        this Entity entity, bool immediately,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
    {
        if (entity.Match(out Settings settings))
            foreach (var building in Game.Settings.Assets.NecessaryBuildings)
                if (building.Guid == settings.Value)
                    return false;
        entity.Destroy(immediately, member, file, line);
        return true;
    }
}
