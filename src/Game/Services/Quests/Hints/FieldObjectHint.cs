namespace VazuZududuv;

// Not built yet.
/// <summary>Points at the best of the objects that pass a filter. So far it finds only an object that it is given.</summary>
public class FieldObjectHint : Hint
{
    readonly Entity _entity;

    public FieldObjectHint(Guid fieldSettings, Func<Entity, bool>? secondFilter) { }

    public FieldObjectHint(string tag, Func<Entity, bool>? secondFilter) { }

    public FieldObjectHint(Func<Entity, bool> filter) { }

    public FieldObjectHint(Entity entity) => _entity = entity;

    public override void Show() => PointAt(_entity);
}
