using System.Numerics;

namespace VazuZududuv.Tutorial;

/// <summary>A step about one object of the field. No other takes taps meanwhile.</summary>
public abstract class FieldObjectAction : Tutorial
{
    const float PanSeconds = 0.5f;

    /// <summary>The camera looks this far up the footprint, because the picture stands above it.</summary>
    const float LookUp = 0.8f;

    protected Entity Target { get; private set; }

    /// <summary>A tap counts too that only collects, or is refused with a message.</summary>
    protected bool IsTouched => !Target.IsValid() || Target.Has<Select>() || Target.Has<ToRemove>() || Target.Has<Removing>()
        || Game.Tutorial!.TappedEntity == Target;

    protected override void OnBegin()
    {
        // The quest's own hint may have chosen something already.
        Game.Gui!.PrepareForHint();
        Game.Gui.Hints.Clear();
        Game.Gui.HideQuestTooltips();
        Game.FieldView!.ResetSelect();
        Target = FindTarget();
        if (Target.IsNull || Game.FieldView.IsUnderFog(Target) || !TryGetViewpoint(out var viewpoint))
        {
            Complete();
            return;
        }
        (Game.Tutorial!.FieldEntity, Game.Tutorial.TappedEntity) = (Target, Entity.Null);
        Game.FieldView.Gui!.MakeWayForLesson(true);
        Game.Camera!.MoveTo(new Vector3(viewpoint, 0), PanSeconds, null);
        Game.Camera.SetDefaultSize();
        OnFound();
    }

    bool TryGetViewpoint(out Vector2 point)
    {
        var field = Game.FieldView!;
        if (Target.Match(out Position position, out Size size))
        {
            point = field.FieldToWorldPosition(position.Value) + new Vector2(0, LookUp * field.FieldToWorldPosition(new Vector2(size.x, size.y)).Y);
            return true;
        }
        point = Body?.Bounds.Center ?? default;
        return Body != null;
    }

    /// <summary>An animal stands on no cell, so it is found by what takes its taps.</summary>
    Collider? Body => Target.Match(out PrefabView view) && view.Exists() ? view.Object.GetInChildren<Collider>() : null;

    protected void Highlight(TutorialArrowState arrow, float radius)
    {
        if (Target.Match(out Position position, out Size size))
            Overlay.BeginAction(position, size, showLight: true, arrow, radius, offsetFromCenter: 1);
        // Its panel hangs over an animal, and has to lie in the light, too.
        else if (Body is { Bounds: var bounds })
            Overlay.BeginAction(bounds.Center with { Y = bounds.Top }, radius > 0 ? new Vector2(radius) : bounds.Size, showLight: true, arrow, offsetFromCenter: 1);
    }

    /// <summary>The object with this tag; the last, if several have it.</summary>
    protected static Entity FindTagged(string tag)
    {
        var found = Entity.Null;
        foreach (var (entity, other) in Game.CurrentWorld.Group<With<Position, Size>>().Enumerate<ObjectTag>())
            if (tag.Length > 0 && other.Tag == tag)
                found = entity;
        return found;
    }

    protected override void OnEnd()
    {
        Game.Tutorial!.FieldEntity = Target = Entity.Null;
        Game.FieldView?.Gui?.MakeWayForLesson(false);
    }

    protected abstract Entity FindTarget();

    protected abstract void OnFound();
}
