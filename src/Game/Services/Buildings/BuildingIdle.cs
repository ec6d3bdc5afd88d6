namespace VazuZududuv;

/// <summary>Something that is to be seen only while the building rests: smoke, a cat on the step.</summary>
public class BuildingIdle : Behaviour, IMultiViewComponent
{
    SpriteRenderer? _picture;
    ParticleSystem? _particles;

    protected override void OnCreated()
    {
        _picture = Object.Get<SpriteRenderer>();
        _particles = Object.Get<ParticleSystem>();
        _picture?.SortingLayerId = SortingLayers.Buildings;
    }

    /// <param name="forceFast">Without fading.</param>
    public void Refresh(Entity entity, bool forceFast)
    {
        var rests = !BuildingLevelView.IsAtWork(entity) && !entity.Has<Upgrading>();
        _picture?.Show(rests, forceFast || entity.Has<FastView>());
        if (rests)
            _particles?.Play();
        else
            _particles?.Stop();
    }
}
