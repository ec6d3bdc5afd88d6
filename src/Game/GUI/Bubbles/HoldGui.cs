using System.Numerics;

namespace VazuZududuv;

/// <summary>The ring that fills while the player holds an object.</summary>
public class HoldGui : Behaviour, IViewComponent
{
    const float FadeTime = 0.2f;

    [Field] Image ring = null!;

    Entity _entity;

    /// <param name="duration">Seconds until the ring is full.</param>
    public void Show(Entity entity, float duration)
    {
        _entity = entity;
        Object.GetOrAdd<CanvasGroup>().Alpha = 1;
        ring.FillAmount = 0;
        ring.To(() => ring.FillAmount, value => ring.FillAmount = value, 1, duration).Ease(EaseKind.Linear);
        Follow();
    }

    public void Hide() => Object.GetOrAdd<CanvasGroup>().FadeTo(0, FadeTime).WhenDone(() => Pool.RecycleInstance(this));

    protected override void OnFrameEnd() => Follow();

    /// <summary>Stands over the middle of the footprint, at the height of its far corner.</summary>
    void Follow()
    {
        if (Game.FieldView is { } field && _entity.Match(out Position position, out Size size))
            Object.Position = new Vector3(
                field.FieldToWorldPosition(position.Value, size.x * 0.5f, size.y * 0.5f).X, field.FieldToWorldPosition(position.Value, size.x, size.y).Y, 0);
    }
}
