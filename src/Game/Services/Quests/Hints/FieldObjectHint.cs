namespace VazuZududuv;

// Not built yet.
/// <summary>Points at the best of the objects that pass a filter. So far it places nothing.</summary>
public class FieldObjectHint : Hint
{
    public FieldObjectHint(Guid fieldSettings, Func<Entity, bool>? secondFilter) { }

    public FieldObjectHint(string tag, Func<Entity, bool>? secondFilter) { }

    public FieldObjectHint(Entity entity) { }
}
