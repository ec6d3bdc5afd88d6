namespace VazuZududuv;

/// <summary>An avatar or a frame, of a player or of a clan. Its record says which, and is its component.</summary>
public abstract class LookSettings : SettingsObject<IAvatarSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance)
    {
        if (balance.TryGetDescription<BalanceDescription>(Guid, out var description))
            Flow.World.EntityManager.Managers[entity.WorldIndex]!.SetComponent(entity, ComponentType.Get(description.GetType()), description);
    }
}

public class AvatarSettings : LookSettings;

public class AvatarFrameSettings : LookSettings;
