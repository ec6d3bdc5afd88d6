namespace VazuZududuv;

// Old saves don't hold what belongs to the map. It is laid out in the scene, and becomes part of the world from there.
public partial class Field
{
    [Field] SceneObject? fieldObjectsContainer;
    [Field] SceneObject? _fogContainer;

    /// <summary>Brings both containers, in place of the scene's own.</summary>
    [Field] FieldPrefab? prefab;

    FieldPrefab? _layout;

    /// <summary>Neither is there for a save that holds everything itself.</summary>
    (SceneObject? Objects, SceneObject? Fog) FindLayout(World world)
    {
        if (world.IsFullJsonSupport())
            return default;
        if (prefab == null)
            return (fieldObjectsContainer, _fogContainer);
        _layout ??= SceneObject.Copy(prefab.Object, Object).Get<FieldPrefab>()!;
        return (_layout.ObjectsContainer, _layout.FogContainer);
    }

    /// <summary>What later versions of the map laid out lies beside the container.</summary>
    void ApplyVersionContainers(SceneObject? container)
    {
        if (container?.Parent is not { } parent)
            return;
        foreach (var version in parent.GetAllInChildren<VersionContainer>())
        {
            // The grid is filled afterwards, with these as with all others.
            UpdateObjectsContainer(version.NewObjects, intoGrid: false);
            if (version.DestroyObjects.Exists())
                version.DestroyObjects.Destroy();
        }
    }

    void UpdateObjectsContainer(SceneObject? container, bool intoGrid = true)
    {
        if (!container.Exists())
            return;
        foreach (var view in container.GetAllInChildren<PrefabView>())
        {
            if (!Game.Settings.TryGet(view.Object.Name, out Entity kind))
                view.Object.Destroy();
            else if (TakeOver(view, kind) is { IsNull: false } entity)
            {
                if (intoGrid)
                    AddEntity(entity);
                if (Game.CurrentWorldType == WorldType.Island && kind.Has<RemoveOnHomeIsland>())
                    entity.Remove<Serializable>();
                if (view.Object.Get<EditorSortingOffset>() is { } sorting)
                    entity.Set(new SortingOffset { Offset = sorting.Offset });
            }
        }
    }

    void UpdateFogContainer(SceneObject? container)
    {
        if (!container.Exists())
            return;
        foreach (var view in container.GetAllInChildren<PrefabView>())
            if (Game.Settings.TryGet(view.Object.Name, out Entity kind) && TakeOver(view, kind) is { IsNull: false } fog)
                fog.Set(new Serializable(nameof(Collections.Types.Fog)));
    }

    /// <summary>
    /// The new object on the cell under the view. The null entity for a view that has its object from an earlier visit, and
    /// for what doesn't belong to the map: that comes from the save, and its view goes.
    /// </summary>
    Entity TakeOver(PrefabView view, Entity kind)
    {
        if (!view.Exists() || view.GetEntity() is { IsNull: false } bound && bound.Exists())
            return default;
        if (!kind.Has<StaticMapObject>())
        {
            view.Object.Destroy();
            return default;
        }
        if (!kind.Match(out Settings settings) || ApplyBuildingEntity(view, settings) is not { IsNull: false } entity)
            return default;
        view.Object.Position = view.Object.Position with { Z = 0 };
        entity.Set(new Position(WorldToFieldPosition(view.Object.LocalPosition.XY())));
        return entity;
    }

    /// <summary>A new object of the kind, shown by a view that is there already.</summary>
    Entity ApplyBuildingEntity(PrefabView view, Settings settings)
    {
        if (!Game.Settings.TryGet(settings, out Entity kind) || _world!.CreateEntity(kind) is not { IsNull: false } entity)
            return default;
        view.Initialize(entity);
        entity.Set(view);
        entity.Set(new PrefabLazyLoad(view));
        return entity;
    }
}
