/*
 * Maps names used in code to field objects chosen in the content data. Most getters pass a
 * reference through GuidOf and return only its Guid, while GetFieldResource first picks the
 * reference that matches a resource. The references are only read here, so a change of object is a
 * change of data, not of code.
 */
namespace VazuZududuv;

/// <summary>The objects on the field that code names: special buildings, and what resources look like when they lie about.</summary>
public class FieldEntitiesSettings : ObjectsSettings<ObstacleBalance>
{
    [Field] SettingsObject<IFieldObjectSettings>? _woodFieldResource;
    [Field] SettingsObject<IFieldObjectSettings>? _stoneFieldResource;
    [Field] SettingsObject<IFieldObjectSettings>? _clayFieldResource;
    [Field] SettingsObject<IFieldObjectSettings>? _sticksFieldResource;
    [Field] SettingsObject<IFieldObjectSettings>? _grassFieldResource;
    [Field] SettingsObject<IFieldObjectSettings>? _foodFieldResource;
    [Field] SettingsObject<IFieldObjectSettings>? _bagFieldResource;
    [Field] SettingsObject<IFieldObjectSettings>? _experienceFieldResource;
    [Field] SettingsObject<IFieldObjectSettings>? _altar;
    [Field] SettingsObject<IFieldObjectSettings>? _kitchen;
    [Field] SettingsObject<IFieldObjectSettings>? _gardenField;
    [Field] SettingsObject<IFieldObjectSettings>? _pandoraBox;
    [Field] SettingsObject<IFieldObjectSettings>? _match3;
    [Field] SettingsObject<IFieldObjectSettings>? _port;

    public Guid Altar => GuidOf(_altar);
    /// <summary>
    /// Unlike its neighbours this returns the settings themselves, so an unset reference shows as
    /// null.
    /// </summary>
    public SettingsObject<IFieldObjectSettings>? Kitchen => _kitchen;
    public Guid GardenField => GuidOf(_gardenField);
    public Guid PandoraBox => GuidOf(_pandoraBox);
    public Guid Match3 => GuidOf(_match3);
    public Guid Port => GuidOf(_port);
    public Guid WoodFieldResource => GuidOf(_woodFieldResource);

    /// <summary>The object that stands for a resource on the field.</summary>
    public Guid GetFieldResource(Guid resource)
    {
        // The first match wins: a resource equal to one of the six known Guids never reaches the
        // food test, even if it carries a food tag. Anything that matches nothing becomes the bag.
        // A matching kind whose own field is unset gives the default Guid and doesn't fall back to
        // the bag.
        var known = Game.Settings.Resources;
        return GuidOf(
            resource == known.Clay ? _clayFieldResource
            : resource == known.Wood ? _woodFieldResource
            : resource == known.Grass ? _grassFieldResource
            : resource == known.Sticks ? _sticksFieldResource
            : resource == known.Stones ? _stoneFieldResource
            : resource == known.Experience ? _experienceFieldResource
            : IsFood(resource) ? _foodFieldResource
            : _bagFieldResource);
    }

    /// <summary>
    /// Either tag is enough, so raw food and finished dishes look the same on the field.
    /// </summary>
    static bool IsFood(Guid resource) =>
        Resource.GetEntity(resource) is var entity && (entity.Has<FoodResourceTag>() || entity.Has<DishesResourceTag>());

    static Guid GuidOf(SettingsObject<IFieldObjectSettings>? settings) => settings?.Guid ?? default;
}
