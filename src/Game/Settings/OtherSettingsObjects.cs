/*
 * Declares kinds of settings objects, each bound to the component family it may list. Those that
 * are IDesigned get OnCreate called by SettingsWorld once their entity exists, and add components
 * there, mostly from the balance record with their own Guid.
 */
using Flow;

namespace VazuZududuv;

// People, places and what the player collects.

/// <summary>An avatar or a frame, of a player or of a clan. Its record says which, and is its component.</summary>
public abstract class LookSettings : SettingsObject<IAvatarSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance)
    {
        // A look without a record keeps its entity as it is. The component type comes from the
        // record's runtime class, because the variable is typed only as the base
        // BalanceDescription.
        if (balance.TryGetDescription<BalanceDescription>(Guid, out var description))
            Flow.World.EntityManager.Managers[entity.WorldIndex]!.SetComponent(entity, ComponentType.Get(description.GetType()), description);
    }
}

public class AvatarSettings : LookSettings;

public class AvatarFrameSettings : LookSettings;

public class CharacterSettings : SettingsObject<ICharacterSettings>, IDesigned
{
    /// <summary>
    /// Needs nothing from the balance data; each character simply gets a fresh Character component.
    /// </summary>
    public void OnCreate(Entity entity, BalanceManager balance) => entity.Set(new Character());
}

public class FriendSettings : SettingsObject<IFriendSettings>;

public class IslandSettings : SettingsObject<IIslandSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance) =>
        entity.Set(new IslandBalance(balance.GetDescription<IslandDescription>(Guid)));
}

public class LibraryItemSettings : SettingsObject<ILibraryItemSettings>;

public class PuzzleObjectSettings : SettingsObject<IPuzzleSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance)
    {
        entity.Set(balance.GetDescription<PuzzleDescription>(Guid));
        entity.Set(new Serializable("Puzzles"));
    }
}
