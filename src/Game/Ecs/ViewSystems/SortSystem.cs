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
        view.SortAt(entity, position, size);

        // What gets a new picture while it is lifted stays in the player's hand.
        var isLifted = entity.Match(out Move move);
        view.Object.DOMoveLocalXY(field.FieldToWorldPosition(isLifted ? move.Position : position.Value)).Time(0);
        if (isLifted)
            MoveSystem.BringToFront(view);
    }
}
