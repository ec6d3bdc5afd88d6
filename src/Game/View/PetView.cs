namespace VazuZududuv;

// Not built yet.
/// <summary>A pet on the field.</summary>
public class PetView : AnimalView
{
    public new struct Added : IEventAdded<PetView>;

    /// <summary>Holds the pet's state, which outlasts its object on the field.</summary>
    public Entity PetEntity { get; private set; }

    /// <summary>It starts and walks as any animal does, whatever its state.</summary>
    public void Initialize(Entity entity, Entity petEntity)
    {
        PetEntity = petEntity;
        Initialize(entity);
    }

    public void Refresh() { }
}
