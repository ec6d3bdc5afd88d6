namespace VazuZududuv;

/// <summary>The picture of a building at its stage of construction or its level, with what moves on it while it works.</summary>
public class BuildingLevelView : LevelView, IViewComponent
{
    public struct Added : IEventAdded<BuildingLevelView>;

    /// <summary>Places for what lies about at the building.</summary>
    [Field] SpriteRenderer[] spriteDropRenderers = [];

    BuildingSessionView? _session;

    /// <summary>The work counts as shown, also when nothing moves.</summary>
    public bool IsWorkAnimationPlay { get; private set; }

    /// <summary>Where its picture stands in the drawing order.</summary>
    public int SortingLayerId => Picture?.SortingLayerId ?? 0;
    public int SortingOrder => Picture?.Order ?? 0;

    protected override void Initialize()
    {
        base.Initialize();
        StopSession();
    }

    public override void UpdateView(Entity entity)
    {
        base.UpdateView(entity);
        _session = Object.GetInChildren<BuildingSessionView>(includeInactive: true);
        entity.Remove<CanUpgradeView>();
    }

    protected override void OnUpgrade(Entity entity)
    {
        UpdateView(entity);
        ShowUpgradeEffect(entity);
    }

    // ---- work

    /// <summary>Puts something else to be seen at work, such as a crop, or takes it away.</summary>
    public void SetSession(Entity entity, SceneObject? template)
    {
        Pool.RecycleInstance(_session);
        _session = template == null ? null : Pool.GetInstance(template, Object).Get<BuildingSessionView>();
        if (_session?.Object.GetInChildren<SpriteRenderer>() is { } picture)
            (picture.SortingLayerId, picture.Order) = (SortingLayerId, SortingOrder + 1);
        IsWorkAnimationPlay = template != null;
        if (entity.Match(out PrefabView view))
            view.RefreshRenderers();
    }

    public void StartSession()
    {
        _session?.StartSession(SortingOrder);
        IsWorkAnimationPlay = true;
    }

    public void StopSession()
    {
        _session?.StopSession();
        IsWorkAnimationPlay = false;
    }

    /// <summary>Shows the picture in the next free place, if there is one.</summary>
    public void DropSprite(Sprite? sprite)
    {
        if (sprite == null || Array.Find(spriteDropRenderers, static place => !place.Object.Active) is not { } place)
            return;
        place.Sprite = sprite;
        place.Object.Active = true;
    }

    public int DropPlaces => spriteDropRenderers.Length;

    /// <summary>These pictures lie about, and no others.</summary>
    public bool ShowsDrops(List<Sprite> sprites)
    {
        for (var i = 0; i < spriteDropRenderers.Length; i++)
            if ((spriteDropRenderers[i].Object.Active ? spriteDropRenderers[i].Sprite : null) != (i < sprites.Count ? sprites[i] : null))
                return false;
        return true;
    }

    public void ResetDropSpriteRenderers()
    {
        foreach (var place in spriteDropRenderers)
            place.Object.Active = false;
    }
}
