namespace VazuZududuv;

/// <summary>The obstacles that wait for a hero, in the order in which the player asked for them.</summary>
public sealed class HeroesActions
{
    readonly Queue<Entity> _obstaclesToRemove = new();
    readonly List<HeroView> _activeHeroes = [];
    int _lastNotifyIndex;

    public IReadOnlyList<HeroView> Heroes => _activeHeroes;

    public bool IsAnyHeroBusy() => _activeHeroes.Exists(static hero => hero.IsBusy());

    public void AddObstacleToRemove(Entity entity) => _obstaclesToRemove.Enqueue(entity);

    /// <summary>Takes the next obstacle out of the queue; the null entity when none waits.</summary>
    public Entity GetEntity() => _obstaclesToRemove.TryDequeue(out var entity) ? entity : default;

    public void SubscribeHero(HeroView hero)
    {
        if (!_activeHeroes.Contains(hero))
            _activeHeroes.Add(hero);
    }

    public void UnsubscribeHero(HeroView hero) => _activeHeroes.Remove(hero);

    /// <summary>The heroes are called in turn. What a busy one doesn't take waits for whoever asks for work next.</summary>
    public void NotifyHero()
    {
        if (_activeHeroes.Count > 0)
            _activeHeroes[_lastNotifyIndex++ % _activeHeroes.Count].UpdateTarget();
    }
}
