namespace VazuZududuv;

public partial class World
{
    /// <summary>Puts objects where their cells are, and into the drawing order, when something of that has changed.</summary>
    void SortSystem()
    {
        Group<WithAny<PrefabView.Added, Position.Changed, Position.Added>>().ForeachDeprecated<PrefabView, Position, Size>(Sort);
        Group<WithAny<BuildingLevelView.Added, DecorView.Added, RestorableObjectView.Added, StatefulObjectView.Added>>()
            .ForeachDeprecated<PrefabView, Position, Size>(Sort);
    }

    static void Sort(Entity entity, PrefabView view, Position position, Size size)
    {
        if (Game.FieldView is not { } field || !view.Exists())
            return;
        view.Object.DOMoveLocalXY(field.FieldToWorldPosition(position)).Time(0);

        // The last two digits are the template's: they order the parts of one object.
        var order = Field.GetSortingOrder(position, size) + (entity.Match(out SortingOffset offset) ? 100 * offset.Offset : 0);
        view.ForeachRenderer(renderer => renderer.SortingOrder = order + (renderer.SortingOrder % 100 + 100) % 100);
    }
}
