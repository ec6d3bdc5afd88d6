namespace VazuZududuv;

/// <summary>A bubble that puts itself on its entity, as a component of its own type, for as long as it is shown.</summary>
public abstract class Bubble : Behaviour, IGuiBehaviour, IViewComponent, IFieldGui
{
    protected CanvasGroup canvas = null!;
    protected CanvasTarget target = null!;

    public Entity Entity { get; private set; }

    Flow.World.EntityManager Manager => Flow.World.EntityManager.Managers[Entity.WorldIndex]!;

    public virtual void Show(Entity entity)
    {
        canvas = Object.GetOrAdd<CanvasGroup>();
        target = Object.GetOrAdd<CanvasTarget>();
        canvas.BlocksRaycasts = true;
        canvas.Alpha = 0;
        if (entity.Match(out PetView pet))
            target.SetTarget(new TargetTransform(pet.GuiPosition));
        Entity = entity;
        Manager.AddComponent(entity, ComponentType.Get(GetType()), this);
        Init();
    }

    public virtual void Hide()
    {
        if (Entity.Exists())
            Manager.RemoveComponent(Entity, ComponentType.Get(GetType()));
        canvas.BlocksRaycasts = false;
    }

    /// <summary>Fills the bubble for <see cref="Entity"/>.</summary>
    protected abstract void Init();

    protected override void OnFrame()
    {
        if (canvas.StepFade(isShown: canvas.BlocksRaycasts))
            Pool.RecycleInstance(this);
    }
}
