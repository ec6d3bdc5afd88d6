namespace VazuZududuv;

/// <summary>The obstacle is gone at once, in a burst of particles.</summary>
public abstract class CleanEffect : IRemoveEffect
{
    public abstract void StartEffect(Entity entity, Action onDestroyEntity);

    protected static void StartEffect(ParticleEffect? template, Entity entity, Action onDestroyEntity)
    {
        onDestroyEntity();
        if (!entity.Match(out PrefabView view))
            return;
        ParticleEffect.PlayAt(template, entity);

        // It shrinks into the dust while its picture fades.
        Tween.StopAll(view.Object);
        view.Object.ScaleTo(view.Object.LocalScale * 0.4f).Ease(EaseKind.BackIn);
    }
}

/// <summary>How every obstacle goes whose settings name nothing else.</summary>
public sealed class DustRemoveEffect : CleanEffect
{
    public override void StartEffect(Entity entity, Action onDestroyEntity) => StartEffect(Game.Settings.Assets.ObstacleDust, entity, onDestroyEntity);
}

/// <summary>With particles of its own.</summary>
public sealed class CyclopeRemoveEffect : CleanEffect
{
    [Field] ParticleEffect? _particleEffect;

    public override void StartEffect(Entity entity, Action onDestroyEntity) => StartEffect(_particleEffect, entity, onDestroyEntity);
}
