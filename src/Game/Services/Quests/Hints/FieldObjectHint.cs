/*
 * Each constructor picks one filter: by settings, by tag, by one exact entity, or the caller's
 * own. Show passes it to the shared field search and hands the single result to the base class,
 * which moves the camera and places the arrow.
 */
namespace VazuZududuv;

/// <summary>Points at the best of the objects that pass a filter. When none does, it shows nothing.</summary>
public class FieldObjectHint : Hint
{
    /// <summary>
    /// Set only by the constructor whose filter reads it, as are the next three.
    /// </summary>
    readonly Guid _fieldSettings;
    readonly string? _tag;
    readonly Entity _entity;
    readonly Func<Entity, bool>? _secondFilter;
    readonly Func<Entity, bool> _filter;

    public FieldObjectHint(Guid fieldSettings, Func<Entity, bool>? secondFilter) => (_fieldSettings, _secondFilter, _filter) = (fieldSettings, secondFilter, SettingsObjectFilter);

    public FieldObjectHint(string tag, Func<Entity, bool>? secondFilter) => (_tag, _secondFilter, _filter) = (tag, secondFilter, TagObjectFilter);

    public FieldObjectHint(Entity entity) => (_entity, _filter) = (entity, EntityFilter);

    public FieldObjectHint(Func<Entity, bool> filter) => _filter = filter;

    public override void Show()
    {
        Game.Gui!.PrepareForHint();
        if (HintsHelper.GetClosestFieldObject(_filter, reachable: false, Guid.Empty) is { IsExists: true } found)
            AddHintNavigation(found, showHint: true);
    }

    /// <summary>
    /// Without a second filter the call yields null, and null != false holds, so the object passes.
    /// </summary>
    bool SettingsObjectFilter(Entity entity) => entity.Match(out Settings settings) && settings.Value == _fieldSettings && _secondFilter?.Invoke(entity) != false;

    /// <summary>
    /// An empty tag matches nothing, not even an object whose own tag is empty.
    /// </summary>
    bool TagObjectFilter(Entity entity) => !string.IsNullOrEmpty(_tag) && entity.Match(out ObjectTag tag) && tag.Tag == _tag && _secondFilter?.Invoke(entity) != false;

    bool EntityFilter(Entity entity) => entity == _entity;
}
