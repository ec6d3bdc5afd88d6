namespace VazuZududuv;

/// <summary>Tells whose shape was hit, for everything below its object.</summary>
public interface IColliderEntity
{
    Entity GetEntity();
}
