namespace VazuZududuv.Tutorial;

/// <summary>Points at an object of a kind until it is tapped.</summary>
public class SelectObjectAction : FieldObjectAction
{
    [Field] public TutorialArrowState ArrowState;
    [Field] Flow.Settings _obj;
    [Field] float _radius;

    protected override Entity FindTarget() => Game.CurrentWorld.MultipleObjects.TryGet(_obj, out Entity entity) ? entity : Entity.Null;

    protected override void OnFound() => Highlight(ArrowState, _radius);

    protected override void OnUpdate()
    {
        if (IsTouched || !Overlay.IsOpen)
        {
            FeedIfTapped();
            Complete();
        }
        // The light follows what walks about.
        else if (!Target.Has<Position>())
            OnFound();
    }

    /// <summary>An animal's food hangs over it and walks about with it. Whoever clicks just beside it means it all the same.</summary>
    void FeedIfTapped()
    {
        if (Game.Tutorial!.TappedEntity == Target && Target.Match(out AnimalView animal) && Feeding.GetFood(Target) is { } food && Resource.GetValue(food.Guid) >= food.Count)
            Feeding.Feed(Target, animal.GuiPosition.Position);
    }
}
