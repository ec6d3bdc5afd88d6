using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Shows an object at its level: the picture of the level stands among the object's own parts and is changed for another
/// when the level changes.
/// </summary>
public abstract class LevelView : Behaviour
{
    SceneObject? _part;
    bool _isInitialized;

    /// <summary>The picture of the level; null while it has none.</summary>
    protected SpriteRenderer? Picture => _part.Exists() ? _part.GetInChildren<SpriteRenderer>() : null;

    /// <summary>Shows the entity's present level. Without pictures for it everything stays as it is.</summary>
    public virtual void UpdateView(Entity entity)
    {
        if (!entity.Match(out Level level, out PrefabView view) || !entity.Match(out BuildingPrefabLazyLoad look) || look.Settings is not { } settings)
            return;
        Initialize();
        if (GetTemplates(entity, level, settings) is { Length: > 0 } templates
            && templates[Math.Clamp(level.LevelIndex, 0, templates.Length - 1)].GetInstance(view.Object) is { } part)
        {
            Pool.RecycleInstance(_part);
            _part = part;
            part.MoveToBack();
        }
        view.Release();
        view.Initialize(entity);
    }

    static GameObjectLazyLoad[] GetTemplates(Entity entity, Level level, SpriteLevelSettings settings) =>
        !entity.Has<BuildStage>() ? settings.UpgradePrefabs
        : entity.Match(out BuildingBalance balance) && balance.BuildLevelsCount > 0 && level.LevelIndex < settings.BuildPrefabs.Length ? settings.BuildPrefabs
        : [];

    /// <summary>Changes the picture in the middle of a bounce.</summary>
    public void RefreshWithAnimation(Entity entity)
    {
        Animation.DoBounceSwap(Object, Upgrade, entity);
        Game.Settings.Sounds.Game.FinishBuilding.Play(secondsDelay: 0.9f, fadeIn: true);
    }

    /// <summary>The new picture has a moment to itself before the level that it has brought is celebrated.</summary>
    void Upgrade(Entity entity)
    {
        OnUpgrade(entity);
        if (LevelUpDialog.IsAboutToOpen)
            LevelUpDialog.Schedule();
    }

    protected virtual void OnUpgrade(Entity entity) => UpdateView(entity);

    /// <summary>The template brings a picture along, so that the object is never without one.</summary>
    protected virtual void Initialize()
    {
        if (_isInitialized)
            return;
        _isInitialized = true;
        _part = null;
        foreach (var child in Object.Children)
            if (_part == null && child.GetInChildren<SpriteRenderer>() != null)
                _part = child;
    }

    // Back in the pool the object may lose its parts.
    protected override void OnDisabled() => _isInitialized = false;

    /// <summary>Sparks at the upper part of the footprint.</summary>
    protected static void ShowUpgradeEffect(Entity entity)
    {
        if (Game.FieldView is not { } field || Game.Settings.Assets.UpgradeEffect is not { } template || !entity.Match(out Position position, out Size size))
            return;
        var left = field.FieldToWorldPosition(position, 0, size.y);
        var right = field.FieldToWorldPosition(position, size.x, 0);
        var back = field.FieldToWorldPosition(position, size.x, size.y);
        var front = field.FieldToWorldPosition(position);
        var effect = Pool.GetInstance(template, field.Container);
        effect.Object.LocalPosition = new Vector3((left.X + right.X) / 2, Utils.Lerp(back.Y, front.Y, 0.2f), 0);
        effect.Play(() => Pool.RecycleInstance(effect));
    }
}
