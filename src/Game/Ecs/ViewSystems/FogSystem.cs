namespace VazuZududuv;

public partial class World
{
    /// <summary>The state of the field's reachable cells for which the clouds were last looked at.</summary>
    int _fogReachability;

    /// <summary>The clouds follow whatever opens a way.</summary>
    void FogSystem()
    {
        if (Group<Obstacle, Destroy>().HasEntities() || Game.FieldView!.Reachability != _fogReachability)
            UpdateFog();
        HideNewViewsUnderFog();
    }

    void FogViewSystem() => Group<PrefabView.Added>().ForeachDeprecated<FogView>(static (entity, view) => view.Initialize(entity));

    /// <summary>Lifts the clouds that can be reached.</summary>
    public void UpdateFog()
    {
        if (Game.FieldView is not { } field)
            return;
        _fogReachability = field.Reachability;
        var changed = false;
        foreach (var fog in Group<Fog, Without<Destroy>>().Enumerate())
            if (field.IsReachable(fog))
            {
                field.RemoveFog(fog);
                changed = true;
            }
        if (changed)
            UpdateObjectsVisibility();
    }

    /// <summary>Views are bound later than the clouds are counted, and anew after every trip.</summary>
    void HideNewViewsUnderFog() =>
        Group<PrefabView.Added, Without<Fog, VisibleUnderFog>>().ForeachDeprecated<PrefabView>(static (entity, view) =>
        {
            if (view.Exists() && Game.FieldView is { } field && field.IsUnderFogFull(entity))
                view.SetActive(false);
        });

    /// <summary>Hides what lies under cloud with all of its cells.</summary>
    public void UpdateObjectsVisibility()
    {
        if (Game.FieldView is not { } field)
            return;
        foreach (var (entity, view) in Group<Without<Fog, VisibleUnderFog>>().Enumerate<PrefabView>())
            if (view.Exists())
                view.SetActive(!field.IsUnderFogFull(entity));
            else
                Engine.Log.Error("Fog without view " + entity.GetId());
    }
}
