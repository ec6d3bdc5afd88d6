/*
 * Plays the bomb's fuse and then clears its area. StartEffect shows animation and sound and
 * schedules Explode, which marks the targets as Removing, plays the blast and hands the bomb's own
 * removal to the caller's callback.
 */
namespace VazuZududuv;

/// <summary>The bomb draws breath for a second; then everything in its area is cleared, and it is gone itself.</summary>
public sealed class BombRemoveEffect : IRemoveEffect
{
    const float FuseSeconds = 1;

    [Field] ParticleEffect? _blast;

    /// <summary>Begins with the fuse.</summary>
    [Field] SoundSettings _sound;

    public void StartEffect(Entity entity, Action onDestroyEntity)
    {
        // Without a view there is no fuse to show, so it explodes within this call.
        if (!entity.Match(out PrefabView view))
        {
            Explode(entity, onDestroyEntity);
            return;
        }
        view.Object.GetInChildren<Animator>()?.Play("explosion");
        _sound.Play();
        Game.CurrentWorld.CallAfter(FuseSeconds, () => Explode(entity, onDestroyEntity));
    }

    void Explode(Entity entity, Action onDestroyEntity)
    {
        if (!entity.Match(out Position position))
            return;
        BombBehaviour bomb = default;
        if (entity.Match(out BombWithRadius withRadius))
        {
            // The area is computed when the fuse has burnt down, not when it was lit, and before
            // Behaviour is read for its targets.
            withRadius.UpdateExplosionArea(entity, position);
            bomb = withRadius.Behaviour;
        }
        else if (entity.Match(out BombWithCost withCost))
        {
            withCost.UpdateExplosionArea(entity, position);
            bomb = withCost.Behaviour;
        }
        bomb.ResetHighlight();
        foreach (var obstacle in bomb.EntitiesToExplosion)
            obstacle.Set(new Removing());
        ParticleEffect.PlayAt(_blast, entity, keepLayer: true);
        onDestroyEntity();
    }
}
