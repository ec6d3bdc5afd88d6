namespace VazuZududuv;

// Not built yet.
/// <summary>Work that waits for a hero.</summary>
public sealed class HeroesActions
{
    readonly Queue<Entity> _entities = new();
    readonly List<HeroView> _heroes = [];
    int _next;

    public IReadOnlyList<HeroView> Heroes => _heroes;

    /// <summary>The next obstacle; the null entity when none waits.</summary>
    public Entity GetEntity() => _entities.TryDequeue(out var entity) ? entity : default;

    public void AddObstacleToRemove(Entity entity)
    {
        _entities.Enqueue(entity);
        NotifyHero();
    }

    public void SubscribeHero(HeroView hero)
    {
        if (!_heroes.Contains(hero))
            _heroes.Add(hero);
    }

    public void UnsubscribeHero(HeroView hero) => _heroes.Remove(hero);

    /// <summary>Calls one of the heroes who have nothing to do; they take turns.</summary>
    public void NotifyHero()
    {
        var free = _heroes.FindAll(hero => !hero.IsBusy());
        if (free.Count > 0)
            free[_next++ % free.Count].UpdateTarget();
    }
}
