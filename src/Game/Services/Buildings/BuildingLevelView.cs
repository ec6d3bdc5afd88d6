namespace VazuZududuv;

/// <summary>The picture of a building at its stage of construction or its level, with what moves on it while it works.</summary>
public class BuildingLevelView : LevelView, IViewComponent, IPoolRecycleHandler
{
    public struct Added : IEventAdded<BuildingLevelView>;

    /// <summary>Places for what lies about at the building.</summary>
    [Field] SpriteRenderer[] spriteDropRenderers = [];

    Entity _entity;

    /// <summary>What came with the picture of the level.</summary>
    BuildingSessionView? _pictureWork;

    /// <summary>What was put on it.</summary>
    BuildingSessionView? _session;

    /// <summary>The work counts as shown, also when nothing moves.</summary>
    public bool IsWorkAnimationPlay { get; private set; }

    /// <summary>Where its picture stands in the drawing order.</summary>
    public int SortingLayerId => Picture?.SortingLayerId ?? 0;
    public int SortingOrder => Picture?.Order ?? 0;

    /// <summary>Old saves mark a working building themselves.</summary>
    public static bool IsAtWork(Entity entity) => entity.Has<Dealing>() || entity.Match(out BuildingLevelView view) && view.IsWorkAnimationPlay;

    /// <summary>The new picture begins at rest, whatever it did on its last building.</summary>
    public override void UpdateView(Entity entity)
    {
        base.UpdateView(entity);
        _entity = entity;
        _pictureWork = Picture?.Object.GetInChildren<BuildingSessionView>(includeInactive: true);
        ShowWork(false, forceFast: true);
        if (entity.Match(out CanUpgradeView mark))
            CanUpgradeSystem.HideMark(entity, mark);
    }

    protected override void OnUpgrade(Entity entity)
    {
        UpdateView(entity);
        ShowUpgradeEffect(entity);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        ResetDropSpriteRenderers();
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

    // StartSession and StopSession are called in every frame, so they act only on a change.

    public void StartSession()
    {
        if (!IsWorkAnimationPlay)
            ShowWork(true, forceFast: false);
    }

    public void StopSession()
    {
        if (IsWorkAnimationPlay)
            ShowWork(false, forceFast: false);
    }

    void ShowWork(bool isAtWork, bool forceFast)
    {
        IsWorkAnimationPlay = isAtWork;
        var session = _session ?? _pictureWork;
        if (isAtWork)
            session?.StartSession(SortingOrder);
        else
            session?.StopSession();

        // The entity doesn't know the parts that are switched off.
        foreach (var idle in Object.GetAllInChildren<BuildingIdle>(includeInactive: true))
            idle.Refresh(_entity, forceFast);
        foreach (var work in Object.GetAllInChildren<BuildingWork>(includeInactive: true))
            work.Refresh(_entity, forceFast);
        foreach (var sails in Object.GetAllInChildren<MillVint>(includeInactive: true))
            sails.Refresh(_entity);
    }

    /// <summary>The pool takes the crop back by itself, and may give it to another field.</summary>
    void IPoolRecycleHandler.OnPoolRecycled() => (_entity, _session, _pictureWork, IsWorkAnimationPlay) = (default, null, null, false);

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
