/*
 * Turns the settings of each kind of field object into components on its entity. In most IDesigned
 * classes OnCreate fetches the description stored under the settings' own Guid, wraps it in a
 * balance component and adds markers such as NotMovable. Action, ground and static objects set
 * fixed components without reading a description, and the classes without OnCreate only give their
 * kind a type of its own.
 */
namespace VazuZududuv;

// The kinds of things on the field. Each takes the rest of its components from the design record of its Guid.

public class ActionObjectSettings : SettingsObject<IFieldObjectSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance) => entity.Add(new ActionObject());
}

public class AnimalObjectSettings : SettingsObject<IFieldObjectSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance)
    {
        var description = balance.GetDescription<AnimalDescription>(Guid);
        entity.Set(new AnimalBalance(description));
        // An animal without counts gets no CountOnPlayerLevel at all, whereas a building without
        // them gets a default one.
        if (description.CountOnLevel.Count > 0)
            entity.Set(new CountOnPlayerLevel(new SortedDictionary<int, int>(description.CountOnLevel), ignoreMegaCheat: true));
        entity.Set(new QuestCondition(description.Quest));
        entity.Set(new Serializable("Animals"));
        entity.Set(new Walk());
    }
}

/// <summary>
/// Also the base of field objects and roads, so a change to OnCreate or to the folder reaches those
/// as well.
/// </summary>
public class BuildingSettings : SettingsObject<IFieldObjectSettings>, IDesigned
{
    public override string GetAssetFolder() => "Buildings";

    public void OnCreate(Entity entity, BalanceManager balance)
    {
        var description = balance.GetDescription<BuildingDescription>(Guid);
        entity.Set(new BuildingBalance(description));
        // The counts are copied into a dictionary sorted by key, so the component doesn't share
        // the description's collection: entries 5 and 2 are walked as 2, then 5. With no entries
        // the building gets a count of 1 from level 1.
        entity.Set(description.CountOnLevel.Count > 0
            ? new CountOnPlayerLevel(new SortedDictionary<int, int>(description.CountOnLevel))
            : new CountOnPlayerLevel(level: 1, count: 1));
    }
}

/// <summary>
/// Inherits OnCreate, so its Guid needs a BuildingDescription like that of any building.
/// </summary>
public class FieldObjectSettings : BuildingSettings;

public class RoadObjectSettings : BuildingSettings;

public class DecorSettings : SettingsObject<IFieldObjectSettings>, IDesigned
{
    public override string GetAssetFolder() => "Decor";

    public void OnCreate(Entity entity, BalanceManager balance)
    {
        var description = balance.GetDescription<DecorDescription>(Guid);
        entity.Set(new DecorBalance(description));
        // Without counts the component is left out, and there is no fallback of one as for
        // buildings.
        if (description.CountsOnLevel.Count > 0)
            entity.Set(new CountOnPlayerLevel(new SortedDictionary<int, int>(description.CountsOnLevel)));
    }
}

public class EmptyObjectSetting : SettingsObject<IFieldObjectSettings>;

public class FogObjectSettings : SettingsObject<IFieldObjectSettings>;

public class NpcObjectSettings : SettingsObject<IFieldObjectSettings>;

public class UtilityObjectSettings : SettingsObject<IFieldObjectSettings>;

public class GroundObjectSettings : SettingsObject<IFieldObjectSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance) => entity.Set(new NotMovable());
}

public class ObstacleObjectSettings : SettingsObject<IFieldObjectSettings>, IDesigned
{
    public override string GetAssetFolder() => "Obstacles";

    public void OnCreate(Entity entity, BalanceManager balance)
    {
        var description = balance.GetDescription<ObstacleDescription>(Guid);
        entity.Set(new ObstacleBalance(description, balance));
        entity.Set(new NotMovable());
        // A return present implies the plain bubble: with only ShowBubbleReturnPresent true, both
        // components are set. With only ShowBubble true, just the first is.
        if (description.ShowBubble || description.ShowBubbleReturnPresent)
            entity.Set(new ShowBubble());
        if (description.ShowBubbleReturnPresent)
            entity.Set(new ShowBubbleReturnPresent());
    }
}

public class PetObjectSettings : SettingsObject<IFieldObjectSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance)
    {
        // The description itself serves as the component here, with no balance object around it.
        entity.Set(balance.GetDescription<PetDescription>(Guid));
        // The same name that AnimalObjectSettings passes, so a change to one has to be weighed
        // against the other.
        entity.Set(new Serializable("Animals"));
    }
}

public class RestorableObjectSettings : SettingsObject<IFieldObjectSettings>, IDesigned
{
    public override string GetAssetFolder() => "RestorableObjects";

    public void OnCreate(Entity entity, BalanceManager balance)
    {
        var description = balance.GetDescription<RestorableDescription>(Guid);
        entity.Set(new RestorableObjectBalance(description.Levels, description.ShowArrow, description.FreeToRestore));
        entity.Set(new NotMovable());
        // A level that the entity already has is kept. Setting it without this check would put an
        // object that has moved on back to 1.
        if (!entity.Has<Level>())
            entity.Add(new Level(1));
        if (description.ShowBubbleIfReady)
            entity.Set(new ShowBubble());
    }
}

public class StatefulObjectSettings : SettingsObject<IFieldObjectSettings>, IDesigned
{
    public override string GetAssetFolder() => "StatefulObjects";

    public void OnCreate(Entity entity, BalanceManager balance)
    {
        entity.Set(new StatefulObjectBalance(balance.GetDescription<StatefulDescription>(Guid).Levels));
        entity.Set(new NotMovable());
        // Only an entity without a level starts at 1, as with restorable objects.
        if (!entity.Has<Level>())
            entity.Add(new Level(1));
    }
}

public class StaticObjectSettings : SettingsObject<IFieldObjectSettings>, IDesigned
{
    public override string GetAssetFolder() => "StaticMapObjects";

    public void OnCreate(Entity entity, BalanceManager balance)
    {
        // Needs no design record: both components are the same for every static object.
        entity.Set(new NotMovable());
        entity.Set(new StaticMapObject());
    }
}
