namespace VazuZududuv;

/// <summary>Lies on the player's own row of the board, and stays at the edge when that is scrolled out of sight.</summary>
public class PlayerRatingSlot : Behaviour, IGuiBehaviour
{
    [Field] EventRatingItem _rowTemplate = null!;

    EventRatingItem? _item;
    SceneObject? _followTarget;

    public void Initialize(BoardEntry boardEntry, SceneObject followTarget, Competition competition)
    {
        (Object.Active, _followTarget) = (true, followTarget);
        _item ??= SceneObject.Copy(_rowTemplate, Object);
        _item.Object.Gui!.Stretch();
        _item.Initialize(boardEntry, competition);
    }

    protected override void OnFrameEnd()
    {
        if (!_followTarget.Exists())
            return;
        var (own, container) = (Object.Gui!, Object.Parent!);
        var view = container.Gui!.Rect;
        var height = container.WorldToLocal(_followTarget.Gui!.WorldRect.Center).Y - view.Y;
        var half = own.Size.Y / 2;
        own.AnchoredPosition = own.AnchoredPosition with { Y = Math.Max(Math.Min(height, view.Height - half), half) };
    }
}
