namespace VazuZududuv;

/// <summary>A part of a field object that looks at its entity once, when the object is bound to it.</summary>
public interface IEntityPart
{
    void OnBound(Entity entity);
}
